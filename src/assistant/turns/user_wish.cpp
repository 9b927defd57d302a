#include "assistant/turns/user_wish.h"

#include <QRegularExpression>

#include "assistant/turns/held_answer.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"
#include "model/history.h"

namespace vebo {

UserWish::UserWish(const RouteHints &hints)
    : kind(DeedWish::none)
    , said(hints.said())
    , isForOthers(Clause::isForOthers(said)) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    const bool goesOnAsking =
        !hints.follows.isEmpty() && DeedWish::of(hints.utterance) <= DeedWish::talk;
    if (isForOthers)
        kind = DeedWish::order;
    else if (hints.ownWord.isEmpty() && (!offer.isEmpty() || !goesOnAsking)) // else a thank-you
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

bool UserWish::isAnsweredBy(const TurnResult &answer) const {
    QString known = said;
    for (const BrainAction &action : answer.actions)
        known += '\n' + action.call;
    return !mayBeDeed() && answer.text.size() > HeldAnswer::longestWord &&
           !DeedWish::isAskedBackOrRefused(answer.text) &&
           !OwnWords(known).addedBy(answer.text).isEmpty();
}

/// Of "set two alarms, 6 and 6:20"
static bool namesOtherHour(const QString &part, const QString &done) {
    static const QRegularExpression digit("\\d"), hours(R"(\b(\d\d?)[:.](\d\d)\b)");
    const auto time = DurationParser::clockTime(part);
    if (!time || !part.contains(digit) || DurationParser::seconds(part))
        return false;
    for (const auto &one : hours.globalMatch(done))
        if (one.captured(1).toInt() % 12 == time->hour % 12 &&
            one.captured(2).toInt() == time->minute)
            return false;
    return true;
}

QList<Clause> UserWish::partsWithout(const QString &done, const QString &answer) const {
    const OwnWords touched(done);
    const bool isAnswered = answer.size() > HeldAnswer::longestWord &&
                            !OwnWords(said + ' ' + done).addedBy(answer).isEmpty();
    QList<Clause> parts = Clause::of(said);
    if (parts.size() < 2)
        return {};
    parts.removeIf([&](const Clause &part) {
        const QStringList telling = part.telling();
        return (telling.isEmpty() && !namesOtherHour(part.text, done)) || part.pointsBack() ||
               part.denies(part.words.size()) || (part.asks && isAnswered) ||
               std::ranges::any_of(telling,
                                   [&](const QString &word) { return touched.contain(word); });
    });
    return parts;
}

bool UserWish::isOnlyClaimedBy(const QString &answer, bool isInsistedOn) const {
    constexpr qsizetype ofDeed = 3, ofOrder = 8; // nobody tells so much of one
    const qsizetype news = OwnWords(said).addedBy(answer).size();
    const bool mayBeWords = Request(said).wish(V::joints).prefix(V::giving) > 0; // "a compliment"
    if (isInsistedOn && (mayBeWords || kind < DeedWish::order))
        return kind > DeedWish::talk && (news == 0 || answer.size() <= HeldAnswer::longestWord);
    return news < (kind == DeedWish::order ? ofOrder : ofDeed);
}

} // namespace vebo
