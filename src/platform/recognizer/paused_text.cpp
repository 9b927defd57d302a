#include "platform/recognizer/paused_text.h"

#include <numeric>

namespace vebo {

QString PausedText::joined(const QString &last) const {
    QStringList parts = beforePauses_ + QStringList(last);
    parts.removeAll(QString());
    if (speech_ == Speech::commands)
        return parts.join(' ');
    return parts.replaceInStrings(".", "").join(". "); // as in "mr."
}

/// In free speech a change of the text counts as somebody speaking, so what the engine has put
/// right during a pause is told only with the next word.
void PausedText::update(const QString &text) {
    if (speech_ == Speech::commands || !text.isEmpty())
        text_ = joined(text);
}

void PausedText::pause(const QString &text, const QList<double> &confidences) {
    beforePauses_.append(text);
    confidences_.append(confidences);
    update({});
}

void PausedText::end() {
    text_ = joined({});
    hasEnded_ = true;
}

Transcript PausedText::transcript() const {
    Transcript result{text_, hasEnded_};
    if (hasEnded_ && !confidences_.isEmpty())
        result.confidence = std::accumulate(confidences_.begin(), confidences_.end(), 0.0) /
                            double(confidences_.size());
    return result;
}

} // namespace vebo
