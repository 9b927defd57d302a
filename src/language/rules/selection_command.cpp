/*
 * Recognises requests about text that the user has at hand: a briefing, a drafted reply, a
 * summary, or a task for the selection. For the last of these, the verb gives the kind of task,
 * and the words left after dropping those for "the selected text" give its detail. Detail that
 * can't be understood means that the request is about something else, and no intent results.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/selection.h"

namespace vebo::rules {
namespace {

using Kind = SelectionTask::Kind;

/// "riassumi", "summarize this page", but not "riassumi quello che ho copiato"
bool asksForSummary(const Words &core) {
    if (core.prefix(V::summaryPrefixes))
        return true;
    const int verb = core.prefix(V::summarizeVerbs);
    if (verb == 0)
        return false;
    const Words what = core.from(verb);
    // With nothing behind the verb the loop doesn't run, and the verb alone asks for a summary.
    // One word outside these lists is enough to refuse.
    for (int i = 0; i < what.count(); ++i)
        if (!isOneOf(what[i], V::referenceWords) && !isOneOf(what[i], V::textWords) &&
            !isOneOf(what[i], V::documentWords))
            return false;
    return true;
}

/// What is said besides the verb and "the selected text": "in inglese".
QStringList detailWords(const Words &words) {
    QStringList detail;
    // Words for a document are kept, unlike in asksForSummary, so they count as detail.
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::referenceWords) && !isOneOf(words[i], V::textWords))
            detail.append(words.word(i).toString());
    return detail;
}

// "in inglese" is a marker and one word, and gives "inglese" as the language. Without detail the
// language stays open; any other length gives nothing.
std::optional<SelectionTask> translation(const QStringList &detail) {
    if (detail.isEmpty())
        return SelectionTask{Kind::translate, std::nullopt};
    if (detail.size() == 2 && isOneOf(detail[0].toStdString(), V::languageMarkers))
        return SelectionTask{Kind::translate, detail[1]};
    return std::nullopt;
}

/// "riscrivi questo in modo più formale"; "riscrivi questa funzione" is about something else.
std::optional<SelectionTask> withInstruction(Kind kind, const QStringList &detail) {
    if (detail.isEmpty())
        return SelectionTask{kind, std::nullopt};
    // Safe to read the first word, as an empty detail has returned above. The starter stays part
    // of the instruction.
    if (isOneOf(detail[0].toStdString(), V::instructionStarters))
        return SelectionTask{kind, detail.join(u' ')};
    return std::nullopt;
}

// The first verb that fits decides, even when its detail gives no task. Only a correcting verb
// with detail lets the checks go on.
std::optional<SelectionTask> selectionTask(const Words &core) {
    if (const int verb = core.prefix(V::explainVerbs)) {
        const QStringList detail = detailWords(core.from(verb));
        // "mean" may be left over from a question that closes with it, and adds nothing to the
        // task.
        const bool isWhole = detail.isEmpty() || detail == QStringList{QStringLiteral("mean")};
        return isWhole ? std::optional(SelectionTask{Kind::explain, std::nullopt}) : std::nullopt;
    }
    if (const int verb = core.prefix(V::translateVerbs))
        return translation(detailWords(core.from(verb)));
    if (const int verb = core.prefix(V::rewriteVerbs))
        return withInstruction(Kind::rewrite, detailWords(core.from(verb)));
    // The verb itself becomes the instruction, since a plain rewrite wouldn't say that correcting
    // is wanted.
    if (const int verb = core.prefix(V::correctVerbs);
        verb && detailWords(core.from(verb)).isEmpty())
        return SelectionTask{Kind::rewrite, core.first(verb).normalized()};
    if (const int verb = core.prefix(V::replyVerbs))
        return withInstruction(Kind::reply, detailWords(core.from(verb)));
    return std::nullopt;
}

} // namespace

Match selectionCommand(const Words &core, const ParseContext & /*context*/) {
    if (core.isOneOf(V::briefing))
        return intent::Briefing{};
    if (const int count = core.prefix(V::draftReply))
        return intent::DraftReply{unlessEmpty(core.from(count).normalized())};
    if (asksForSummary(core))
        return intent::Summarize{};
    // The words that refer to the selection were dropped from the detail, so they are looked for
    // in the whole request. A bare verb makes a task but no intent.
    if (auto task = selectionTask(core); task && core.containsAnyOf(V::referenceWords))
        return intent::Selection{*std::move(task)};
    return std::nullopt;
}

} // namespace vebo::rules
