/*
 * Decides what becomes of a deed's outcome: whether it is private, how the brain gets to read it
 * and what is said without a brain. The first two build on reads, which asks the deed itself.
 */
#include "brains/tools/brain_loop.h"

#include "base/fenced_text.h"
#include "base/one_of.h"

namespace vebo::BrainLoop {

bool reads(const BrainAction &action) {
    return action.deed && readsOf(*action.deed) != Reads::nothing;
}

bool tellsPrivate(const BrainAction &action, const DeedOutcome &outcome) {
    // Checks at compile time whether a deed type has a member found, so a new type that has one is
    // covered without a change here.
    const auto looksForIt = []<typename Case>(const Case &deed) {
        return requires { deed.found; };
    };
    const bool mayNameOthers = action.deed && std::visit(looksForIt, *action.deed) &&
                               outcome.kind != DeedOutcome::Kind::done;
    return reads(action) || mayNameOthers || (action.deed && isOneOf<deed::Note>(*action.deed));
}

QString observation(const DeedOutcome &outcome, const BrainAction &action, Language language) {
    // Only a text that was really read gets the fence; a failure is passed on bare.
    if (!reads(action) || outcome.kind != DeedOutcome::Kind::done)
        return outcome.text;
    static constexpr Text onlySeen{"Lo vedi solo tu: di' all'utente ciò che ne vuole sapere.\n",
                                   "Only you see this: tell the user what they want of it.\n"};
    return (outcome.hasAnswer() ? onlySeen.in(language) : QString()) +
           fenced(outcome.text, language);
}

QString fallbackSpeech(const QList<DeedOutcome> &outcomes) {
    QStringList sentences;
    for (const DeedOutcome &outcome : outcomes)
        if (outcome.answer && !outcome.answer->isEmpty())
            sentences.append(*outcome.answer);
    // Two outcomes with the same answer are spoken once, in the first one's place.
    sentences.removeDuplicates();
    return sentences.join(' ');
}

} // namespace vebo::BrainLoop
