/*
 * Ranks a request by the first of several signs that fits: work for an agent or project, an
 * accepted offer, a reply to an offer, a question that goes on, and last its words.
 */
#include "assistant/turns/user_wish.h"

#include "language/offer.h"

namespace vebo {

DeedWish::Kind wishIn(const RouteHints &hints) {
    if (hints.agent || hints.project)
        return DeedWish::deed;
    if (const QString offer = Offer::proposalIn(hints.agreedTo); !offer.isEmpty())
        return std::max(DeedWish::of(offer), DeedWish::talk);
    const DeedWish::Kind own = DeedWish::of(hints.utterance);
    if (!hints.offer.isEmpty() && (own == DeedWish::talk || !hints.ownWord.isEmpty()))
        return DeedWish::talk; // "that would be lovely", "thanks"
    const bool goesOnAsking = !hints.follows.isEmpty() && own <= DeedWish::talk;
    return goesOnAsking || !hints.ownWord.isEmpty() // a thank-you
               ? DeedWish::none
               : DeedWish::of(hints.said());
}

} // namespace vebo
