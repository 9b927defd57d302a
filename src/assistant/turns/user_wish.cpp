#include "assistant/turns/user_wish.h"

#include "assistant/turns/held_answer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"
#include "model/history.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : kind(DeedWish::none)
    , said(hints.said()) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    if (hints.ownWord.isEmpty())                             // else it is a thank-you
        kind = DeedWish::of(offer.isEmpty() ? said : offer);
}

bool UserWish::mayNeedTool(const History &history) const {
    const Pointing pointing(said);
    return mayBeDeed() || pointing.isAtPlans() || pointing.isAtTheScreen() ||
           OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

bool UserWish::isServedBy(const TurnResult &answer) const {
    return !answer.actions.isEmpty() ||
           (!answer.hasLostActions && (!mayBeDeed() || !answer.written.isEmpty() ||
                                       answer.text.size() > HeldAnswer::longestAnnouncement ||
                                       DeedWish::isAskedBackOrRefused(answer.text)));
}

QString UserWish::restAfter(const QList<DeedOutcome> &outcomes) const {
    QStringList told;
    for (const DeedOutcome &outcome : outcomes)
        if (outcome.kind == DeedOutcome::Kind::done)
            told += outcome.text;
    QList<Clause> orders = Clause::of(said);
    orders.removeIf([](const Clause &clause) { return clause.asks || !clause.orders(); });
    if (told.size() < outcomes.size() || orders.size() <= outcomes.size())
        return {};
    const auto rest = std::ranges::find_if(orders, [&](const Clause &clause) {
        const QString thing = clause.telling().join(' ');
        return !thing.isEmpty() && !OwnWords(told.join(' ')).tellOf(thing);
    });
    return rest != orders.end() ? rest->text : QString();
}

bool UserWish::isOnlyClaimedBy(const QString &answer, bool isInsistedOn) const {
    const qsizetype news = OwnWords(said).addedBy(answer).size();
    const Request request(said);
    const Words wish = request.wish(V::joints); // "the kitchen light is still on"
    const bool isAboutThing = wish.first(1).containsAnyOf(V::definiteArticles);
    const bool isEcho = news == 0 && (isAboutThing || !OwnWords({}).addedBy(answer).isEmpty());
    constexpr qsizetype ofText = 8; // nobody tells so much of a deed
    return kind == DeedWish::order  ? news < (isInsistedOn ? 1 : ofText)
           : kind == DeedWish::deed ? !isInsistedOn && news < 3
                                    : !isInsistedOn && isEcho;
}

} // namespace vebo
