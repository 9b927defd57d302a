#include "assistant/turns/user_wish.h"

#include "language/correction.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "model/history.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : said(hints.said().trimmed())
    , holdsForeignText(!hints.pasted.isEmpty()) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    const bool goesOnAsking =
        !hints.follows.isEmpty() && DeedWish::of(hints.utterance) <= DeedWish::talk;
    if (!offer.isEmpty() || (hints.ownWord.isEmpty() && !goesOnAsking)) // else a thank-you
        kind = DeedWish::of(offer.isEmpty() ? said : offer);
    RouteHints latest = hints;
    latest.completes.clear();
    parts = Clause::of(latest.said());
    parts.removeIf([](const Clause &clause) { // "…, put that down"
        return !clause.asks && clause.pointsBack() && clause.telling().size() < 2;
    });
    if (correctsLast(hints.utterance) || correctsItself(hints.utterance))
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
        return !telling.isEmpty() && std::ranges::all_of(telling, [&](const QString &word) {
            return done.contain(word);
        });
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
