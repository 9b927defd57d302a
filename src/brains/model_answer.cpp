/*
 * Makes sense of what a model has written. of() unwraps the answer, takes the calls given beside
 * it or searches the words for written ones, and saves a long text whose call was cut off.
 * spoken(), written() and isEmpty() then judge what is left for the user.
 */
#include "brains/model_answer.h"

#include <QRegularExpression>

#include "base/json.h"
#include "brains/tools/written_calls.h"
#include "language/speech_filter.h"
#include "language/spoken_text.h"

namespace vebo {

/// Of `{"tool": "write_text", "args": {"text": "Whales are`
static QString textWithoutEnd(const QString &answer) {
    static const QRegularExpression form(
        R"("write_text".*"text"\s*:\s*"((?:[^"\\]|\\[^u]|\\u[0-9a-fA-F]{4})*)[^"]{0,5}\z)",
        QRegularExpression::DotMatchesEverythingOption);
    const QString text = form.match(answer).captured(1);
    // Put back into a whole object, the text has its escapes undone by the JSON parser.
    return Json::object("{\"text\": \"" + text + "\"}")["text"].toString();
}

/// Of `{"answer": "At noon."}`, which some models write instead of words
static QString unwrapped(const QString &answer) {
    static const QRegularExpression form(
        R"(\A\s*(?:```\w*\s*)?(\{\s*"(?:answer|reply|response|risposta)["]\s*:.*\})\s*(?:```\s*)?\z)",
        QRegularExpression::DotMatchesEverythingOption);
    const QJsonObject object = Json::object(form.match(answer).captured(1));
    // An object with a second member, or with a value that isn't text such as {"answer": 12},
    // stays as it was written.
    return object.size() == 1 ? object.begin()->toString(answer) : answer;
}

ModelAnswer ModelAnswer::of(const QString &answer, const QList<ToolCall> &calls,
                            const QString &read) {
    const QString text = unwrapped(answer);
    if (!calls.isEmpty())
        return {text.trimmed(), calls};
    const WrittenCalls found = WrittenCalls::of(text, read);
    // A saved part of 200 characters becomes the only call, and nothing counts as lost. At 199 the
    // loss is reported instead.
    if (const QString part = found.hasLost ? textWithoutEnd(text) : QString();
        part.size() >= shortestPart)
        return {found.words.trimmed(), {{"write_text", Json::compact({{"text", part}})}}};
    return {found.words.trimmed(), found.calls, found.hasLost};
}

QString ModelAnswer::spoken() const {
    const QString text = SpokenText::clean(words);
    const auto isInWord = [](QChar sign) { return sign.isLetterOrNumber(); };
    // Signs alone, such as "...", are nothing to say.
    return std::ranges::any_of(text, isInWord) ? text : QString();
}

QString ModelAnswer::written() const {
    // A list needs two items: "- milk" alone doesn't match, "- milk" followed by "- eggs" does.
    static const QRegularExpression listOrAddress(
        R"(^[ \t]*([-*+•]|\d+[.)])[ \t]+\S.*\n\s*([-*+•]|\d+[.)])[ \t]+\S|\bhttps?://\w)",
        QRegularExpression::MultilineOption);
    SpeechFilter speech;
    speech.feed(words);
    return speech.hasLeftOut() || words.contains(listOrAddress) ? words : QString();
}

bool ModelAnswer::isEmpty() const {
    // Beside lost calls, spoken words don't count, as they may announce something that won't
    // happen.
    return calls.isEmpty() && written().isEmpty() && (hasLostCalls || spoken().isEmpty());
}

} // namespace vebo
