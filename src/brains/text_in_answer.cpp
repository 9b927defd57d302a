#include "brains/text_in_answer.h"

#include <QRegularExpression>

#include "base/json.h"
#include "base/text.h"
#include "brains/tools/brain_tools.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo {

namespace {

using Option = QRegularExpression::PatternOption;

const QRegularExpression gap(R"(\n\s*\n)");

/// What stands around the text, and the text.
struct Parts {
    QString before, text, after;
};

/// Between two lines, or as a block of code without a language.
std::optional<Parts> marked(const QString &answer) {
    static const QRegularExpression form(
        R"(\A(.*?)^[ \t]*(```|-{3,}|\*{3,}|_{3,})(?:text|txt|markdown|md)?[ \t]*\n)"
        R"((.+?)\n[ \t]*(?:\2[ \t]*$(.*)|\z)\z)",
        Option::DotMatchesEverythingOption | Option::MultilineOption);
    const auto match = form.match(answer);
    if (!match.hasMatch())
        return std::nullopt;
    return Parts{match.captured(1), match.captured(3), match.captured(4)};
}

/// "Here is your letter:", but not "Dear Mr Smith:"
QString introduction(const QString &answer) {
    static const QRegularExpression form(
        R"(\A(?!dear|hello|hi\b|gentil|car[oaie]\b|egregi|spett|ciao)[^\n]*:\**[ \t]*(?=\n))"
        R"(|\A(?:ecco|certo|volentieri|here|sure|certainly|of course)\b[^\n]*(?=\n))",
        Option::CaseInsensitiveOption);
    return form.match(answer).captured();
}

/// "Would you like it to be shorter?"
QString offer(const QString &answer) {
    static const QRegularExpression form(
        R"(\A(?:fammi sapere|dimmi se|se vuoi|se preferisci|vuoi che|let me know|if you'd|)"
        R"(if you would|would you|do you want|want me|feel free)\b.*\b(?:modific|cambi|adatt|)"
        R"(accorc|formale|version|tono|changes?|adjust|edit|tweak|shorter|longer|formal|tone))",
        Option::CaseInsensitiveOption);
    const QString last = answer.section(gap, -1);
    return answer.contains(gap) && last.contains(form) ? last : QString();
}

Parts partsOf(const QString &answer) {
    if (const auto parts = marked(answer))
        return *parts;
    Parts parts{.before = introduction(answer)};
    parts.text = answer.sliced(parts.before.size()).trimmed();
    parts.after = offer(parts.text);
    parts.text.chop(parts.after.size());
    // A question or a word about it, such as "To whom?"
    constexpr qsizetype shortest = 80;
    const bool isSaid =
        !parts.text.contains('\n') && (parts.text.size() < shortest || parts.text.endsWith('?'));
    return parts.before.isEmpty() && isSaid ? Parts{.before = answer} : parts;
}

} // namespace

TextInAnswer::TextInAnswer(const QString &request, const QList<ChatMessage> &earlier)
    : isWanted_(TextRequest::asksForText(request))
    , goesOn_(Request(request).wish(V::joints).isOneOf(V::continueWords)) {
    bool wasWanted = false;
    for (const ChatMessage &message : earlier) {
        if (message.role == ChatMessage::Role::user) {
            wasWanted = TextRequest::asksForText(message.content.section(": ", -1));
            earlier_.clear();
        }
        for (const ToolCall &call : message.toolCalls)
            if (BrainTools::toolCalled(call.name) == "write_text")
                earlier_ = Json::object(call.argumentsJSON)["text"].toString();
    }
    isWanted_ = isWanted_ || (wasWanted && earlier_.isEmpty()); // "To whom?" came first
}

/// It shares many of the words, and is written like a text.
bool TextInAnswer::isVersion(const QString &text) const {
    const QStringList before = TextNormalizer::words(earlier_);
    QStringList words = TextNormalizer::words(text);
    words.removeIf([](const QString &word) { return word.size() < 4; });
    const auto known =
        std::ranges::count_if(words, [&](const QString &word) { return before.contains(word); });
    return text.contains('\n') && known * 5 >= words.size() * 2;
}

QString TextInAnswer::take(const QString &answer, QList<ToolCall> &calls) const {
    const Parts parts = partsOf(answer.trimmed());
    QString text = QString(parts.text).remove("**").trimmed();
    if (goesOn_ && !earlier_.isEmpty() && !text.startsWith(earlier_.left(40))) {
        const bool isInSentence = !QStringView(u".!?…:").contains(earlier_.back());
        text =
            earlier_ + (isInSentence ? " " : "\n\n") + (text.isEmpty() ? answer.trimmed() : text);
        calls.append({"write_text", Json::compact({{"text", text}})});
        return localized("Ecco il seguito.", "Here is the rest.");
    }
    if (text.isEmpty() || text.contains("```") || !(isWanted_ || isVersion(text)))
        return answer;
    calls.append({"write_text", Json::compact({{"text", text}})});
    const QString said = (parts.before.trimmed() + ' ' + parts.after.trimmed()).trimmed();
    return said.isEmpty() ? localized("Ecco qui.", "Here it is.") : said;
}

} // namespace vebo
