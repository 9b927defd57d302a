#include "assistant/turns/user_wish.h"

#include <QRegularExpression>

#include "assistant/turns/told_times.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/second_thought.h"
#include "language/text_normalizer.h"
#include "language/time_shift.h"
#include "language/vocabulary/durations.h"
#include "language/vocabulary/everyday.h"
#include "model/history.h"

namespace vebo {

/// "6 minutes for the egg, do I put it in cold water", "it's off, so I can sleep in": few type that
/// comma.
static QString withPauses(QString said) {
    static const QRegularExpression question(
        R"((?<=\w) (?=(?:so(?! that| much)|can i|do i|how (?:far|long|many|much)|should i|what['’]?s|(?:a )?che ora|quant[aeio])\b))",
        QRegularExpression::CaseInsensitiveOption);
    const qsizetype place = said.indexOf(question, said.indexOf(' ', said.indexOf(' ') + 1));
    return place < 0 ? said : said.insert(place, ',');
}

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
    parts = Clause::of(withPauses(latest.said()));
    if (SecondThought::correctsLast(hints.utterance) ||
        !SecondThought::correctionsIn(hints.utterance).isEmpty())
        parts = parts.last(std::min<qsizetype>(parts.size(), 1));
}

bool UserWish::asks() const {
    return std::ranges::any_of(parts, &Clause::asks);
}

/// "Garlic bread 12", and neither "not 3" nor "3 timers"
static QStringList lostTimesIn(const Clause &part, const OwnWords &done, const ToldTimes &told) {
    const QStringList telling = part.telling();
    const auto isTime = [&](qsizetype place) {
        const QString next = part.words.value(place + 1);
        return !part.denies(place) && std::ranges::none_of(V::kindsOfThings, [&](V::Phrase kind) {
            return areAlike(next, QString::fromLatin1(kind));
        });
    };
    QStringList lost, last;
    bool isLost = false;
    for (qsizetype place = 0; place < part.words.size(); ++place) {
        const QString &word = part.words[place];
        if (!told.hold(word) && isTime(place)) {
            isLost = true;
        } else if (!telling.contains(word)) {
            continue;
        } else if (done.contain(word)) {
            lost += std::exchange(isLost, false) ? last : QStringList();
            last.clear();
            continue;
        }
        last += word;
    }
    return isLost ? lost + last : lost;
}

QList<Clause> UserWish::lostIn(const QString &served, qsizetype deeds, const QDateTime &now) const {
    static const QRegularExpression several(
        R"(\b(?:all of (?:it|them)|both|entramb[ie]|tutt[ei] e due)\b)",
        QRegularExpression::CaseInsensitiveOption);
    const OwnWords done(served);
    const ToldTimes told(served, now);
    const bool isPlain = parts.size() < 2 && !asks();
    QList<Clause> lost;
    for (const Clause &part : parts) {
        const QStringList telling = part.telling();
        const auto known =
            std::ranges::count_if(telling, [&](const QString &word) { return done.contain(word); });
        const bool isBeyond = telling.isEmpty()
                                  ? DeedWish::of(part) == DeedWish::order // "…, friday"
                                  : 2 * known < telling.size();
        const QStringList times = part.asks || TimeShift::of(part.text)
                                      ? QStringList() // "ten more"
                                  : told.holdLengthOf(part.text) ? lostTimesIn(part, done, told)
                                                                 : part.words;
        const bool wantsMore = // "fonts done, sitter too"
            known < telling.size() && SecondThought::wantsOneMore(Request(part.text).words());
        if (wantsMore ||
            (isBeyond && (!isPlain || telling.size() - known > 2))) // "… also iron the blue shirt"
            lost += part;
        else if (!times.isEmpty())
            lost += Clause{times.join(' '), times};
    }
    const QStringList words = TextNormalizer::words(said);
    const auto partsOfDay = std::ranges::count_if(words, [](const QString &word) {
        return meaningOf(QStringView(word), V::hoursOfParts) != nullptr;
    });
    if (const QStringList missing = told.missingPartsIn(words);
        partsOfDay > 1 && !missing.isEmpty()) // "… tomorrow morning and evening"
        lost += Clause{missing.join(' '), missing};
    if (const QString all = several.match(said).captured(); deeds == 1 && !all.isEmpty())
        lost += Clause{all, {all}};
    return lost;
}

bool UserWish::mayNeedTool(const History &history) const {
    const Pointing pointing(said);
    return kind != DeedWish::none || holdsForeignText || pointing.isAtPlans() ||
           pointing.isAtTheScreen() || namesTime(Request(said).words()) ||
           OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

} // namespace vebo
