#include "assistant/turns/user_wish.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/turns/held_answer.h"
#include "base/one_of.h"
#include "brains/tools/tool_words.h"
#include "language/agreement.h"
#include "language/correction.h"
#include "language/duration_parser.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"
#include "model/history.h"

namespace vebo {

/// "A timer for … no, never mind"
static bool isWithdrawn(const QString &request) {
    const QList<QStringView> parts = Clause::cut(request);
    return parts.size() > 1 &&
           isOneOf<intent::Deny, intent::Cancel, intent::Dismiss>(
               IntentParser::parse(parts.last().toString(), {.awaitingAnswer = true}));
}

UserWish::UserWish(const RouteHints &hints)
    : kind(DeedWish::none)
    , said(hints.said())
    , latest([latest = hints]() mutable {
        latest.completes.clear();
        return latest.said();
    }())
    , isForOthers(Clause::isForOthers(said)) {
    const QString offer = hints.agreedTo.section('?', 0, 0); // "shall I remind you"
    const bool goesOnAsking =
        !hints.follows.isEmpty() && DeedWish::of(hints.utterance) <= DeedWish::talk;
    if (isForOthers)
        kind = DeedWish::order;
    else if (hints.ownWord.isEmpty() && (!offer.isEmpty() || !goesOnAsking)) // else a thank-you
        kind = DeedWish::of(offer.isEmpty() ? said : offer);
    if (kind == DeedWish::none && hints.ownWord.isEmpty() && !goesOnAsking &&
        !OwnWords(said).onlyAsk()) // "do you know where I parked? well, in the High Street"
        kind = DeedWish::talk;
    constexpr V::Phrase conditions[] = {"if", "unless", "when", "quando", "se"};
    static const QRegularExpression no(R"(^\s*(?:(?:ah|anzi|eh|oh|actually|no|wait)\b\W*)+)",
                                       QRegularExpression::CaseInsensitiveOption);
    const QString own = QString(said).remove(no); // "no, Wednesday" forbids nothing
    const bool isForbidden = // "if it rains, it mustn't ring" wants more than that nothing is done
        OwnWords(own).forbid(own) && !Request(own).words().containsAnyOf(conditions);
    if (offer.isEmpty() && (isForbidden || isWithdrawn(said)))
        kind = std::min(kind, DeedWish::talk);
    else if (said.trimmed().endsWith('?')) // it may be no more than a question
        kind = std::min(kind, DeedWish::deed);
}

bool UserWish::mayNeedTool(const History &history) const {
    const Pointing pointing(said);
    return mayBeDeed() || pointing.isAtPlans() || pointing.isAtTheScreen() ||
           OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

bool UserWish::isServedBy(const TurnResult &answer) const {
    return !answer.actions.isEmpty() ||
           (!answer.hasLostActions &&
            (!mayBeDeed() || !answer.written.isEmpty() ||
             answer.text.size() > HeldAnswer::longestAnnouncement ||
             DeedWish::isAskedBackOrRefused(answer.text) ||
             (kind == DeedWish::talk && !answer.text.isEmpty() && !tellsOfDeed(answer.text))));
}

bool UserWish::isAnsweredBy(const TurnResult &answer) const {
    QString known = said;
    for (const BrainAction &action : answer.actions)
        known += '\n' + action.call;
    return (kind <= DeedWish::talk || OwnWords(said).onlyWantWords()) && !correctsLast(latest) &&
           answer.text.size() > HeldAnswer::longestWord &&
           !DeedWish::isAskedBackOrRefused(answer.text) &&
           (kind == DeedWish::none || !tellsOfDeed(answer.text)) &&
           !OwnWords(known).addedBy(answer.text).isEmpty();
}

/// Whether it says when or how long, and the deed says the same: "three quarters of an hour"
/// for 45.
static std::optional<bool> hasTimeOf(const QString &part, const QString &deed) {
    static const QRegularExpression digit("\\d"), hours(R"(\b(\d\d?)[:.](\d\d)\b)"),
        number(R"((?<![\d:.-])\d+(?![\d:.-]))"); // of no date and no hour
    if (const auto seconds = DurationParser::seconds(part)) {
        for (const auto &one : number.globalMatch(deed))
            for (const int unit : {1, 60, 3600})
                if (one.captured().toInt() == *seconds / unit && *seconds % unit == 0)
                    return true;
        return false;
    }
    const auto time = part.contains(digit) ? DurationParser::clockTime(part) : std::nullopt;
    if (!time)
        return std::nullopt;
    for (const auto &one : hours.globalMatch(deed))
        if (one.captured(1).toInt() % 12 == time->hour % 12 &&
            one.captured(2).toInt() == time->minute)
            return true;
    return false;
}

/// How clearly a deed is what the part wants.
static double likeness(const Clause &part, const QString &deed) {
    const QStringList telling = part.telling();
    static const QRegularExpression choice(R"re("(?:action|change)"\s*:\s*"(\w+)")re");
    const QString tool = deed.section('{', 0, 0) + ' ' + choice.match(deed).captured(1);
    const OwnWords done(deed);
    const auto shared =
        std::ranges::count_if(telling, [&](const QString &word) { return done.contain(word); });
    return double(shared) + hasTimeOf(part.text, deed).value_or(false) +
           ToolWords::likeness(part.words, ToolWords::split(tool));
}

QList<Clause> UserWish::partsWithout(const QStringList &deeds, const QString &answer) const {
    const bool isAnswered = answer.size() > HeldAnswer::longestWord &&
                            !OwnWords(said + ' ' + deeds.join(' ')).addedBy(answer).isEmpty();
    QList<Clause> parts = Clause::of(latest);
    if (parts.size() < 2 || (deeds.isEmpty() && kind == DeedWish::talk))
        return {};
    const bool alsoAsks = std::ranges::any_of(parts, &Clause::asks);
    const auto isKnown = [](const Clause &part) { // "tell me a joke and turn the volume down"
        return !isOneOf<intent::Ask, intent::None, intent::SmallTalk>(
            IntentParser::parse(part.text));
    };
    parts.removeIf([&](const Clause &part) {
        const QStringList telling = part.telling();
        const bool hasTime = hasTimeOf(part.text, {}).has_value();
        const bool isOrder = !part.asks && DeedWish::of(part.text) == DeedWish::order;
        const bool saysNothing = // but its verb: "put him in"
            !hasTime && !isKnown(part) && (telling.isEmpty() || (telling.size() == 1 && isOrder));
        const bool isServed = kind == DeedWish::none ? !isKnown(part)
                              : deeds.isEmpty()      ? !isKnown(part) && !(isOrder && alsoAsks)
                                                     : part.asks && isAnswered;
        const auto isItsDeed = [&](const QString &deed) { return likeness(part, deed) > 0.3; };
        const bool isMore = // "put it in my diary", and not "let them know I'm sick"
            part.pointsBack() && (telling.size() < 2 || std::ranges::any_of(deeds, isItsDeed));
        const bool isDenied = part.denies(telling.isEmpty() ? 0 : part.words.indexOf(telling[0]));
        return saysNothing || isMore || isDenied || isServed;
    });
    for (const QString &deed : deeds) {
        // It may be for several: "milk, eggs". In other words than theirs it is for one.
        const auto likest = [&](auto isMeant) {
            const auto served = std::ranges::max_element(parts, {}, [&](const Clause &part) {
                return part.asks || !isMeant(part) ? -1 : likeness(part, deed);
            });
            return served != parts.end() ? served->text : QString();
        };
        const QString best = likest([](const Clause &) { return true; });
        const bool isItem = DeedWish::of(best) == DeedWish::talk; // "write down: milk, eggs"
        const QString order = isItem ? likest(std::mem_fn(&Clause::orders)) : best;
        parts.removeIf([&](const Clause &part) {
            return part.text == best || part.text == order || likeness(part, deed) >= 1;
        });
    }
    return parts;
}

bool UserWish::isOnlyClaimedBy(const QString &answer, bool isInsistedOn) const {
    constexpr qsizetype ofOrder = 8; // nobody tells so much of one
    const qsizetype news = OwnWords(said).addedBy(answer).size();
    const bool mayBeWords = Request(said).wish(V::joints).prefix(V::giving) > 0; // "a compliment"
    if (kind < DeedWish::order || (isInsistedOn && mayBeWords))
        return kind > DeedWish::talk && (news == 0 || answer.size() <= HeldAnswer::longestWord ||
                                         Agreement::agrees(Request(answer).words()));
    return news < ofOrder;
}

bool tellsOfDeed(const QString &answer) {
    static const QRegularExpression form(
        // "I'll do that", "I've sent it", "Timer set!", "your alarm is all set"
        R"(\bi(?:['’](?:ll|ve)| will| have| just| already)\b|\bi \w+ed\b|)"
        R"(\bi (?:set|sent|put|made|told|took|turned|wrote|bought)\b|)"
        R"((?:^|[.!?,] )(?!(?:he|how|i|it|not|she|so|that|they|too|very|we|who|you)\b)(?:\w+ )?(?:\w+ed|done|gone|sent|set)\b|)"
        R"((?:\b(?:is|are|been|it)|['’]s) (?:all |now |already )?(?:\w+ed|done|gone|off|on|sent|set)\b|)"
        // "ho segnato", "me lo segno", "ricorderò", "Timer avviato!", "è impostata"
        R"(\b(?:ho|è|sono|stat[aeio]) (?:già |ora )?\w+(?:[aiu]t|ess|es|lt|ss|st|rt|tt)[aeio]\b|)"
        R"(\b(?:[mtv]e|glie|ce)? ?(?:l[aeio]|ne) \w+[oò]\b|\b\w+[aei]rò\b|)"
        R"((?:^|[.!?,] )(?!buon|che\b)(?:\w+ )?(?!molt|nott|ott|sett|tutt|volt)\w+(?:[aiu]t|lt|tt)[aeio]\b)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption |
            QRegularExpression::MultilineOption);
    return answer.contains(form);
}

} // namespace vebo
