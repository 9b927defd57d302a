#include "assistant/turns/user_wish.h"

#include "language/offer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/second_thought.h"
#include "model/history.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : said(hints.said().trimmed())
    , holdsForeignText(!hints.pasted.isEmpty())
    , mayAnswer(!hints.completes.isEmpty() && hints.agreedTo.isEmpty()) {
    const bool goesOnAsking =
        !hints.follows.isEmpty() && DeedWish::of(hints.utterance) <= DeedWish::talk;
    const QString offer = Offer::proposalIn(hints.agreedTo);            // "remind you"
    if (!offer.isEmpty() || (hints.ownWord.isEmpty() && !goesOnAsking)) // else a thank-you
        kind = offer.isEmpty() ? DeedWish::of(said) : std::max(DeedWish::of(offer), DeedWish::talk);
    RouteHints latest = hints;
    latest.completes = offer;
    parts = Clause::of(latest.said());
    if (SecondThought::correctsLast(hints.utterance) ||
        !SecondThought::correctionsIn(hints.utterance).isEmpty())
        parts = parts.last(std::min<qsizetype>(parts.size(), 1));
}

bool UserWish::asks() const {
    constexpr V::Phrase inside[] = {// "6 minutes for the egg do I put it in cold water"
                                    "can i",    "do i",     "how far", "how long", "how many",
                                    "how much", "should i", "what s",  "che ora",  "quanta",
                                    "quante",   "quanti",   "quanto"};
    return std::ranges::any_of(parts, &Clause::asks) || Request(said).words().holds(inside);
}

QString UserWish::deeds() const {
    QString deeds;
    for (const Clause &part : mayAnswer ? Clause::of(said) : parts)
        if (DeedWish::of(part) >= DeedWish::deed)
            deeds += part.text + '\n';
    return deeds;
}

qsizetype UserWish::count() const {
    constexpr V::Phrase further[] = {"anche",    "both",   "cosi", "entrambe",
                                     "entrambi", "quindi", "so",   "too"};
    return std::max<qsizetype>(parts.size(), 1) + Request(said).words().containsAnyOf(further);
}

bool UserWish::mayNeedTool(const History &history) const {
    return kind != DeedWish::none || holdsForeignText || Pointing::isAtPlans(said) ||
           Pointing::isAtWhatIsSeen(said) || Pointing::asksForOpinion(said) ||
           OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

} // namespace vebo
