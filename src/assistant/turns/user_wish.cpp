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
    return std::ranges::any_of(parts, &Clause::asks);
}

QList<Clause> UserWish::partsBeyond(const QString &deeds) const {
    const OwnWords done(deeds);
    QList<Clause> others = parts;
    others.removeIf([&](const Clause &part) {
        const QStringList telling = part.telling();
        const auto known =
            std::ranges::count_if(telling, [&](const QString &word) { return done.contain(word); });
        return telling.isEmpty() ? DeedWish::of(part) < DeedWish::order // "…, friday"
                                 : 2 * known >= telling.size();
    });
    return others;
}

bool UserWish::mayNeedTool(const History &history) const {
    const Pointing pointing(said);
    return kind != DeedWish::none || holdsForeignText || pointing.isAtPlans() ||
           pointing.isAtTheScreen() || OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

} // namespace vebo
