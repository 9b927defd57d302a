#include "brains/upper_speech_filter.h"

#include <QRegularExpression>

namespace vebo {

QString UpperSpeechFilter::feed(const QString &piece) {
    static const QRegularExpression machinePart(R"((\[\s*)?\{|```)");
    static const QRegularExpression mayBecomeOne(R"((`{1,2}|\[\s*)\z)");
    if (done_)
        return {};
    QString text = heldBack_ + piece;
    qsizetype cut = text.indexOf(machinePart);
    done_ = cut >= 0;
    if (!done_)
        cut = text.indexOf(mayBecomeOne);
    if (cut < 0)
        cut = text.size();
    heldBack_ = text.sliced(cut);
    text.truncate(cut);
    return text;
}

} // namespace vebo
