#include "assistant/turns/user_wish.h"

#include "assistant/turns/held_answer.h"
#include "language/own_words.h"
#include "language/pointing.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : kind(DeedWish::none)
    , said(hints.said()) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    if (hints.ownWord.isEmpty())                             // else it is a thank-you
        kind = DeedWish::of(offer.isEmpty() ? said : offer);
}

bool UserWish::mayNeedTool() const {
    const Pointing pointing(said);
    return mayBeDeed() || pointing.isAtPlans() || pointing.isAtTheScreen() ||
           OwnWords(said).say("lista, nota, list, note");
}

bool UserWish::isServedBy(const TurnResult &answer) const {
    return !answer.actions.isEmpty() ||
           (!answer.hasLostActions && (!mayBeDeed() || !answer.written.isEmpty() ||
                                       answer.text.size() > HeldAnswer::longestAnnouncement ||
                                       DeedWish::isAskedBackOrRefused(answer.text)));
}

bool UserWish::isOnlyClaimedBy(const QString &answer, bool isInsistedOn) const {
    const qsizetype news = OwnWords(said).addedBy(answer).size();
    const bool isEcho = news == 0 && !OwnWords({}).addedBy(answer).isEmpty();
    return kind == DeedWish::order  ? !isInsistedOn || news == 0
           : kind == DeedWish::deed ? !isInsistedOn && news < 3
                                    : !isInsistedOn && isEcho;
}

} // namespace vebo
