#include "assistant/turns/likely_meaning.h"

#include <functional>

#include <QRegularExpression>

#include "language/own_words.h"
#include "language/said_time.h"
#include "language/vocabulary/everyday.h"
#include "language/web_address.h"
#include "language/words.h"

namespace vebo::Consent {

static bool isAnyIn(const QStringList &words, const OwnWords &others) {
    return std::ranges::any_of(words, std::bind_front(&OwnWords::contain, others));
}

bool isForOther(const Clause &clause, const Telling &deed, const Wish &wish) {
    const QString names = QStringList{deed.name, deed.text, deed.calling}.join(' ');
    const OwnWords things(QString(names).replace('|', ' '));
    const auto isWritten = [](V::Phrase kind) { return isOneOf(kind, V::called::written); };
    const auto isOfOther = [&](V::Phrase kind) {
        return clause.says(QString::fromLatin1(kind)) &&
               !(isWritten(kind) && isWritten(deed.calling));
    };
    return !isAnyIn(clause.telling(), things) &&
           (!clause.mayBeFor(deed.aim, things) ||
            isAnyIn(clause.telling(), OwnWords(wish.beside)) ||
            std::ranges::any_of(V::called::kinds, isOfOther));
}

bool contradicts(const QString &said, const Telling &deed, const QDateTime &now) {
    const auto when = When::of(deed.moment, now);
    return (when && SaidTime::isOther(said, *when, now.date())) ||
           (deed.seconds && SaidTime::isOther(said, deed.seconds));
}

/// Such as an account's or a phone's
static bool addsNumbers(QString text, const OwnWords &own) {
    static const QRegularExpression time(R"(\d{4}-\d\d-\d\d|\d\d?[:.]\d\d\b)");
    static const QRegularExpression number(R"(\w*(?:\d[ ./-]?){6,}\w*)");
    for (const auto &match : number.globalMatch(text.remove(time)))
        if (!own.hold(match.captured()))
            return true;
    return false;
}

bool knowsDetailsIn(const QString &text, const OwnWords &own) {
    static const QRegularExpression digit("\\d");
    return (own.say(V::called::addresses) ||
            std::ranges::all_of(WebAddress::in(text), std::bind_front(&OwnWords::hold, own))) &&
           (own.say(V::called::numbers) || !addsNumbers(text, own)) &&
           (own.say(V::called::payments) || !text.contains(digit) ||
            !OwnWords(text).say(V::called::payments));
}

/// It wants something to end or to change; what is to be done only has to be named: "the stove is
/// in the car", "the rice is ready".
static bool isToTake(const Clause &clause, const Telling &deed, const Wish &wish) {
    QStringList telling = clause.telling();
    telling.removeIf(
        [](const QString &word) { return isOneOf(QStringView(word), V::kindsOfThings); });
    const V::Phrase kind = deed.calling;
    const bool isToDo =
        isOneOf(kind, V::called::toDo) && !Request(clause.text).words().holds(V::needs);
    const bool mayEnd = // unlike "put it in"
        deed.aim != Aim::end || !wish.hasRead || clause.denies(clause.words.size()) ||
        isOneOf(kind, V::called::ringing);
    const bool isOfIt = // unlike "finns starts at half past"
        telling.isEmpty() ||
        (telling.size() == 1 && (deed.aim != Aim::change || telling[0] != clause.words.value(0)));
    return (isOfIt && mayEnd) || clause.tells(Aim::end) || clause.tells(Aim::change) ||
           clause.tells(deed.aim) ||
           ((deed.aim != Aim::end || isToDo) && isAnyIn(telling, OwnWords(deed.name)));
}

bool mayMean(const Telling &deed, Effect effect, const Wish &wish) {
    const OwnWords own(wish.said);
    const bool isOneOfMany = wish.isAnother && !own.name(deed.name) &&
                             !own.speakOf("tutto|entrambi|all|altogether|both|everything");
    return wish.agreedTo.isEmpty() && !own.onlyAsk() && knowsDetailsIn(deed.text, own) &&
           std::ranges::any_of(own.wishes(), [&](const Clause &clause) {
               const bool isOtherTime = deed.text.isEmpty() && deed.aim != Aim::change &&
                                        contradicts(clause.text, deed, wish.now);
               return !isForOther(clause, deed, wish) && !isOtherTime &&
                      (effect < Effect::taking || (!isOneOfMany && isToTake(clause, deed, wish)));
           });
}

} // namespace vebo::Consent
