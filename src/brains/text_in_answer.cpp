#include "brains/text_in_answer.h"

#include <QRegularExpression>

#include "base/json.h"
#include "base/text.h"
#include "brains/model_answer.h"
#include "brains/tools/brain_tools.h"
#include "language/deed_wish.h"
#include "language/own_words.h"
#include "language/text_request.h"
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
        R"(|\A(?:ecco|certo|volentieri|here|sure|certainly|of course)\b)"
        R"((?:[^\n:]{0,80}:[ \t]+(?=\S)|[^\n]*(?=\n)))",
        Option::CaseInsensitiveOption);
    return form.match(answer).captured();
}

/// "Would you like it to be shorter?"
QString offer(const QString &answer, bool isIntroduced) {
    static const QRegularExpression form(
        R"(\A(?:fammi sapere|dimmi se|se vuoi|se preferisci|vuoi che|let me know|if you'd|)"
        R"(if you would|would you|do you want|want me|feel free)\b.*\b(?:modific|cambi|adatt|)"
        R"(accorc|formale|version|tono|changes?|adjust|edit|tweak|shorter|longer|formal|tone))",
        Option::CaseInsensitiveOption);
    static const QRegularExpression alone(R"(\A(?:fammi sapere|let me know)[.!]*\z)",
                                          Option::CaseInsensitiveOption);
    const QString last = answer.section(gap, -1);
    const bool isOffer = last.contains(form) || (isIntroduced && last.contains(alone));
    return answer.contains(gap) && isOffer ? last : QString();
}

Parts partsOf(const QString &answer) {
    if (const auto parts = marked(answer))
        return *parts;
    Parts parts{.before = introduction(answer)};
    parts.text = answer.sliced(parts.before.size()).trimmed();
    parts.after = offer(parts.text, !parts.before.isEmpty());
    parts.text.chop(parts.after.size());
    return parts;
}

/// A question or a word about the text, such as "To whom?"
bool isSaid(const Parts &parts) {
    constexpr qsizetype shortest = 80;
    return parts.before.isEmpty() && !parts.text.contains('\n') &&
           (parts.text.size() < shortest || parts.text.endsWith('?'));
}

constexpr V::Phrase goingOn[] = {"continua", "vai avanti", "prosegui", "continue",
                                 "go on",    "keep going", "carry on"};

/// Of “…”, whatever the marks
QString unquoted(const QString &text) {
    static const QRegularExpression form(R"(\A["“«']([^"“”«»]+)["”»']\z)");
    const auto match = form.match(text);
    return match.hasMatch() ? match.captured(1).trimmed() : text;
}

std::optional<QString> writtenBy(const QList<ToolCall> &calls) {
    for (const ToolCall &call : calls)
        if (BrainTools::toolCalled(call.name) == "write_text")
            return Json::object(call.argumentsJSON)["text"].toString();
    return std::nullopt;
}

} // namespace

TextInAnswer::TextInAnswer(const QString &request, const QList<ChatMessage> &earlier)
    : request_(request)
    , isWanted_(TextRequest::asksForText(request))
    , goesOn_(Request(request).wish(V::joints).isOneOf(goingOn)) {
    bool wasWanted = false;
    for (const ChatMessage &message : earlier) {
        if (message.role == ChatMessage::Role::user) {
            wasWanted = TextRequest::asksForText(message.content.section(": ", -1));
            earlier_.clear();
        }
        earlier_ = writtenBy(message.toolCalls).value_or(earlier_);
    }
    isWanted_ = isWanted_ || (wasWanted && earlier_.isEmpty()) || // "To whom?" came first
                (!earlier_.isEmpty() && TextRequest::asksForAnother(request));
}

QString TextInAnswer::alone(const QString &answer, const QString &about) {
    const ModelAnswer read = ModelAnswer::of(answer, {}, about);
    if (!read.calls.isEmpty())
        return writtenBy(read.calls).value_or(QString());
    // What the user's own text has around it, another version has as well.
    const Parts own = partsOf(about.trimmed()), parts = partsOf(read.words.trimmed());
    const bool isOwn = !own.before.isEmpty() && partsOf(parts.text).before.isEmpty();
    const QString text = isOwn || parts.text.trimmed().isEmpty() ? read.words : parts.text;
    return unquoted(about.trimmed()) == about.trimmed() ? unquoted(text.trimmed()) : text.trimmed();
}

void TextInAnswer::noteRead(const QString &text) {
    isRead_ = TextRequest::mayBeChange(request_);
    if (isRead_)
        earlier_ = text;
}

/// It shares many of the words, and is written like a text. Of one that the user has marked, all is
/// a version that tells more than what the request says.
bool TextInAnswer::isVersion(const QString &text) const {
    if (isRead_ && TextRequest::change(request_))
        return true;
    const bool isLike = OwnWords(earlier_).tellMostOf(text);
    const bool tellsMore =
        !DeedWish::isAskedBackOrRefused(text) && OwnWords(request_).addedBy(text).size() > 2;
    return isRead_ ? tellsMore || (isLike && !DeedWish::isAskedBackOrRefused(text))
                   : isLike &&
                         (text.contains('\n') || (tellsMore && TextRequest::mayBeChange(request_)));
}

QString TextInAnswer::take(const QString &answer, QList<ToolCall> &calls) const {
    Parts parts = partsOf(answer.trimmed());
    if (!isRead_ && isSaid(parts) && !isVersion(parts.text))
        parts = {.before = answer};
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
    return (parts.before.trimmed() + ' ' + parts.after.trimmed()).trimmed();
}

} // namespace vebo
