/*
 * Finds the text a user asked for in a model's free answer and passes it on as a write_text call.
 * The constructor walks the history to learn whether a text is awaited, which one was last written
 * and whether the request continues or changes it; noteMarked() may then put a marked text in its
 * place. take() splits the answer into introduction, text and offer, and decides by these flags if
 * it is a text at all. complete() serves calls the model has made itself, and alone() works
 * without a conversation.
 */
#include "brains/text_in_answer.h"

#include <QRegularExpression>

#include "base/enum_names.h"
#include "base/json.h"
#include "brains/model_answer.h"
#include "brains/tools/brain_tools.h"
#include "language/deed_wish.h"
#include "language/text_request.h"
#include "language/words_of_text.h"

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
    // The closing marker has to be the same as the opening one (\2). A block with another
    // language, such as bash, doesn't match and so isn't taken for the text.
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
    // The first form is a first line that ends in a colon, unless it begins like a greeting. The
    // second starts with a word like "certo" and may end within the line, so `Certo! Ecco: "Il
    // tetto perde."` leaves just the quoted part. Both are anchored at the start, so the caller
    // can cut off the length that was found.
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
    // Just the last paragraph is looked at, and it stays if it is the whole answer. A bare "let me
    // know" counts only after an introduction, as it may otherwise be the end of a letter.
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
    // The offer is the end of the text, so cutting its length is enough; the blank line before it
    // is left for the callers to trim.
    parts.text.chop(parts.after.size());
    return parts;
}

/// A question or a word about the text, such as "To whom?"
bool isSaid(const Parts &parts) {
    constexpr qsizetype shortest = 80;
    return parts.before.isEmpty() && !parts.text.contains('\n') &&
           (parts.text.size() < shortest || parts.text.endsWith('?'));
}

/// Of “…”, whatever the marks
QString unquoted(const QString &text) {
    // Quotation marks inside prevent a match, so `"A" and "B"` keeps its outer ones.
    static const QRegularExpression form(R"(\A["“«']([^"“”«»]+)["”»']\z)");
    const auto match = form.match(text);
    return match.hasMatch() ? match.captured(1).trimmed() : text;
}

// No value means that there was no such call; a call without a text gives an empty string.
std::optional<QString> writtenBy(const QList<ToolCall> &calls) {
    for (const ToolCall &call : calls)
        if (BrainTools::toolCalled(call.name) == "write_text")
            return Json::object(call.argumentsJSON)["text"].toString();
    return std::nullopt;
}

/// Without the situation that a brain is told before them
QString usersWords(const ChatMessage &message) {
    static const QRegularExpression before(R"(\A.*\n\n(?:RICHIESTA|REQUEST): )",
                                           Option::DotMatchesEverythingOption);
    return QString(message.content).remove(before);
}

} // namespace

TextInAnswer::TextInAnswer(const QString &request, const QList<ChatMessage> &earlier)
    : request_(request) {
    const auto isWantedBy = [this](const QString &words) { // also by the answer to "to whom?"
        return TextRequest::asksForText(words) || (isWanted_ && !WordsOfText(words).onlyAsk());
    };
    // After "write a letter" and "To whom?", the wish is still there for "to Bo", but not for "who
    // was Plato", which only asks. Each message of the user clears the earlier text, so just a
    // text written since the last one can be continued or changed.
    for (const ChatMessage &message : earlier) {
        if (message.role == ChatMessage::Role::user) {
            isWanted_ = isWantedBy(usersWords(message));
            earlier_.clear();
        } else if (const auto text = writtenBy(message.toolCalls)) {
            earlier_ = *text;
            isWanted_ = false;
        } else if (message.role == ChatMessage::Role::assistant) {
            isWanted_ = isWanted_ && message.content.trimmed().endsWith('?');
        }
    }
    goesOn_ = !earlier_.isEmpty() && TextRequest::goesOn(request);
    mayBeVersion_ = !earlier_.isEmpty() && !WordsOfText(request).onlyAsk();
    isWanted_ = isWantedBy(request);
}

QString TextInAnswer::alone(const QString &answer, const QString &about) {
    const ModelAnswer read = ModelAnswer::of(answer, {}, about);
    // If the model has called tools, its words are not searched: the text is the one in
    // write_text, or empty if it called something else.
    if (!read.calls.isEmpty())
        return writtenBy(read.calls).value_or(QString());
    // What the user's own text has around it, another version has as well.
    const Parts own = partsOf(about.trimmed()), parts = partsOf(read.words.trimmed());
    // For "Buy:\n- milk", the answer "Compra:\n- latte" is kept whole, as its first line belongs
    // to the text. With "Here it is:" above it, "Compra:" is still there after the cut, so the cut
    // stands.
    const bool isOwn = !own.before.isEmpty() && partsOf(parts.text).before.isEmpty();
    const QString text = isOwn || parts.text.trimmed().isEmpty() ? read.words : parts.text;
    return unquoted(about.trimmed()) == about.trimmed() ? unquoted(text.trimmed()) : text.trimmed();
}

void TextInAnswer::noteMarked(const QString &text) {
    earlier_ = text;
    isMarked_ = mayBeVersion_ = !WordsOfText(request_).onlyAsk();
}

/// It is written like the text that is known, or shares most of its words. Whoever has marked a
/// text and wants something done gets it done by a tool, or else has it in another version.
bool TextInAnswer::isVersion(const QString &text) const {
    if (!mayBeVersion_ || DeedWish::isAskedBackOrRefused(text))
        return false;
    // This comes before the test for line breaks, since a marked sentence may have a version of
    // one line.
    if (isMarked_)
        return WordsOfText(request_).addedBy(text).size() > 1; // unlike "I've sent it to Anna!"
    return text.contains('\n') &&
           (earlier_.contains('\n') || WordsOfText(earlier_).shareOf(text) >= 0.5);
}

/// With what was there before
QString TextInAnswer::whole(const QString &rest) const {
    constexpr qsizetype beginning = 40;
    // The model may have repeated the text from its start; the first 40 characters are enough to
    // tell.
    if (rest.startsWith(earlier_.first(std::min(beginning, earlier_.size()))))
        return rest;
    const bool isInSentence = !QStringView(u".!?…:").contains(earlier_.back());
    return earlier_ + (isInSentence ? " " : "\n\n") + rest;
}

void TextInAnswer::complete(QList<ToolCall> &calls) const {
    for (ToolCall &call : calls)
        if (const auto rest = goesOn_ ? writtenBy({call}) : std::nullopt) {
            QJsonObject arguments = Json::object(call.argumentsJSON);
            arguments["text"] = whole(*rest);
            call.argumentsJSON = Json::compact(arguments);
        }
}

QString TextInAnswer::take(const QString &answer, QList<ToolCall> &calls) const {
    const Parts parts = partsOf(answer.trimmed());
    const QString text = QString(parts.text).remove("**").trimmed();
    const bool isRest = goesOn_ && !DeedWish::isAskedBackOrRefused(text);
    const bool isText = isRest || isVersion(text) || (isWanted_ && !isSaid(parts));
    // Nothing has been appended to the calls up to here, so the caller gets the answer as it came.
    // Code that is left in the text, such as a bash block, ends here too.
    if (!isText || text.isEmpty() || text.contains("```"))
        return answer;
    QJsonObject arguments{{"text", isRest ? whole(text) : text}};
    if (isMarked_)
        arguments["place"] = enumName(WritePlace::marked);
    calls.append({"write_text", Json::compact(arguments)});
    return (parts.before.trimmed() + ' ' + parts.after.trimmed()).trimmed();
}

} // namespace vebo
