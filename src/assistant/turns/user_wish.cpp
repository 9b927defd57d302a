#include "assistant/turns/user_wish.h"

#include "assistant/turns/held_answer.h"
#include "brains/tools/tool_words.h"
#include "language/own_words.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : kind(DeedWish::none)
    , said(hints.said()) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    if (hints.ownWord.isEmpty())                             // else it is a thank-you
        kind = DeedWish::of(offer.isEmpty() ? said : offer);
}

bool UserWish::isServedBy(const TurnResult &answer) const {
    return !answer.actions.isEmpty() ||
           (!answer.hasLostActions && (!mayBeDeed() || !answer.written.isEmpty() ||
                                       answer.text.size() > HeldAnswer::longestAnnouncement ||
                                       DeedWish::isAskedBackOrRefused(answer.text)));
}

bool UserWish::isOnlyClaimedBy(const QString &answer) const {
    const QStringList telling = OwnWords({}).addedBy(answer);
    QStringList news = OwnWords(said).addedBy(answer);
    news.removeIf(ToolWords::isKnown);
    const bool isAboutDeed = std::ranges::any_of(telling, ToolWords::isKnown) ||
                             telling.size() > news.size() + 2; // "printing three copies"
    return kind == DeedWish::order  ? true
           : kind == DeedWish::deed ? news.size() < 3
                                    : isAboutDeed && news.size() < 2;
}

} // namespace vebo
