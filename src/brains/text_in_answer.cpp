#include "brains/text_in_answer.h"

#include <QRegularExpression>

#include "base/json.h"
#include "brains/model_answer.h"
#include "brains/tools/brain_tools.h"

namespace vebo::TextInAnswer {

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

QString alone(const QString &answer, const QString &about) {
    const ModelAnswer read = ModelAnswer::of(answer, {}, about);
    if (!read.calls.isEmpty())
        return writtenBy(read.calls).value_or(QString());
    // What the user's own text has around it, another version has as well.
    const Parts own = partsOf(about.trimmed()), parts = partsOf(read.words.trimmed());
    const bool isOwn = !own.before.isEmpty() && partsOf(parts.text).before.isEmpty();
    const QString text = isOwn || parts.text.trimmed().isEmpty() ? read.words : parts.text;
    return unquoted(about.trimmed()) == about.trimmed() ? unquoted(text.trimmed()) : text.trimmed();
}

QString take(const QString &answer, QList<ToolCall> &calls) {
    const Parts parts = partsOf(answer.trimmed());
    const QString text = isSaid(parts) ? QString() : QString(parts.text).remove("**").trimmed();
    if (text.isEmpty() || text.contains("```"))
        return answer;
    calls.append({"write_text", Json::compact({{"text", text}})});
    return (parts.before.trimmed() + ' ' + parts.after.trimmed()).trimmed();
}

} // namespace vebo::TextInAnswer
