#include "brains/tools/brain_loop.h"

#include <algorithm>

#include "base/fenced_text.h"
#include "brains/tools/brain_tools.h"

namespace vebo::BrainLoop {

bool needsFollowUp(const QList<DeedOutcome> &outcomes, int round) {
    return round <= 2 && std::ranges::any_of(outcomes, &DeedOutcome::hasAnswer);
}

Reads mostForeign(const QList<BrainAction> &actions) {
    Reads most = Reads::nothing;
    for (const BrainAction &action : actions)
        if (action.deed)
            most = std::max(most, readsOf(*action.deed));
    return most;
}

QStringList followUpTools(const QList<BrainAction> &actions, bool writes) {
    if (mostForeign(actions) != Reads::foreignTexts)
        return BrainTools::names();
    QStringList tools{"files", "calculate"};
    const auto isNote = [](const BrainAction &action) {
        return action.deed && std::holds_alternative<deed::ReadNote>(*action.deed);
    };
    const bool hasNote = std::ranges::any_of(actions, isNote);
    if (hasNote)
        tools.prepend("change_note"); // "is there rice on it? If not, add it"
    const auto isToBeRewritten = [](const BrainAction &action) {
        return action.deed == Deed(deed::Look{LookSource::selection}) ||
               action.deed == Deed(deed::Look{LookSource::clipboard});
    };
    if (writes || hasNote || std::ranges::any_of(actions, isToBeRewritten))
        tools.prepend("write_text");
    return tools;
}

QString observation(const DeedOutcome &outcome, const BrainAction &action, Language language) {
    const Reads reads = action.deed ? readsOf(*action.deed) : Reads::nothing;
    if (reads == Reads::nothing || outcome.kind != DeedOutcome::Kind::done)
        return outcome.text;
    static constexpr Text tools{"Ti restano solo questi strumenti: %1.\n",
                                "You have only these tools left: %1.\n"};
    static constexpr Text onlySeen{"Lo vedi solo tu: di' all'utente ciò che ne vuole sapere.\n",
                                   "Only you see this: tell the user what they want of it.\n"};
    const bool hasLostTools = reads == Reads::foreignTexts && outcome.hasAnswer();
    return (hasLostTools ? tools.in(language).arg(followUpTools({action}, true).join(", "))
                         : QString()) +
           (outcome.hasAnswer() ? onlySeen.in(language) : QString()) +
           fenced(outcome.text, language);
}

QString fallbackSpeech(const QList<DeedOutcome> &outcomes) {
    QStringList sentences;
    for (const DeedOutcome &outcome : outcomes)
        if (outcome.answer && !outcome.answer->isEmpty())
            sentences.append(*outcome.answer);
    sentences.removeDuplicates();
    return sentences.join(' ');
}

} // namespace vebo::BrainLoop
