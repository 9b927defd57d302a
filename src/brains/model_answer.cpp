#include "brains/model_answer.h"

#include <QRegularExpression>

#include "brains/tools/written_calls.h"
#include "language/speech_filter.h"
#include "language/spoken_text.h"

namespace vebo {

ModelAnswer ModelAnswer::of(const QString &text, const QList<ToolCall> &calls) {
    if (!calls.isEmpty())
        return {text.trimmed(), calls};
    const WrittenCalls found = WrittenCalls::of(text);
    return {found.words.trimmed(), found.calls, found.hasLost};
}

QString ModelAnswer::spoken() const {
    const QString text = SpokenText::clean(words);
    const auto isInWord = [](QChar sign) { return sign.isLetterOrNumber(); };
    return std::ranges::any_of(text, isInWord) ? text : QString();
}

QString ModelAnswer::written() const {
    static const QRegularExpression listOrAddress(
        R"(^[ \t]*([-*+•]|\d+[.)])[ \t]+\S.*\n\s*([-*+•]|\d+[.)])[ \t]+\S|\bhttps?://\w)",
        QRegularExpression::MultilineOption);
    SpeechFilter speech;
    speech.feed(words);
    return speech.hasLeftOut() || words.contains(listOrAddress) ? words : QString();
}

bool ModelAnswer::isEmpty() const {
    return calls.isEmpty() && written().isEmpty() && (hasLostCalls || spoken().isEmpty());
}

} // namespace vebo
