#include "assistant/turns/user_wish.h"

#include <functional>

#include <QRegularExpression>

#include "language/correction.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/sentence_splitter.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"
#include "model/history.h"

namespace vebo {

/// What it keeps for the user
static const QStringList kept = [] {
    QStringList kinds;
    for (const V::Phrase kind : V::kindsOfThings)
        if (!isOneOf(kind, V::functionWords))
            kinds += QString::fromLatin1(kind);
    return kinds;
}();

/// "Done!", "Sure, I'll do that", "the alarm is set"
static bool tellsNothing(const QString &sentence, const OwnWords &said) {
    static const QRegularExpression number(R"(\d+)");
    const auto isCommon = [](const QString &word) {
        return isOneOf(QStringView(word), V::yes) || isOneOf(QStringView(word), V::joints) ||
               std::ranges::any_of(
                   V::aims, [&](const auto &aim) { return Clause{word, {word}}.tells(aim.first); });
    };
    for (const auto &one : number.globalMatch(sentence))
        if (!said.contain(one.captured()))
            return false;
    return std::ranges::all_of(said.addedBy(sentence), isCommon);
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
    parts = Clause::of(latest.said());
    parts.removeIf([this](const Clause &clause) { // "…, put that down"
        return parts.size() > 1 && !clause.asks && clause.pointsBack() &&
               clause.telling().size() < 2;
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

QString UserWish::toldBeside(const QString &answer) const {
    const bool doWordsHelp = kind != DeedWish::order || asks() || mayAnswer;
    const OwnWords own(said);
    QStringList ordered; // and whatever Vebo keeps
    for (const Clause &part : mayAnswer ? Clause::of(said) : parts)
        if (DeedWish::of(part) >= DeedWish::deed)
            ordered += part.telling() + kept;
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    sentences.removeIf([&](const QString &one) {
        return !DeedWish::isAskedBackOrRefused(one) &&
               (!doWordsHelp || tellsNothing(one, own) ||
                std::ranges::any_of(ordered, std::bind_front(&OwnWords::contain, OwnWords(one))));
    });
    return sentences.join(' ').trimmed();
}

bool UserWish::mayNeedTool(const History &history) const {
    const Pointing pointing(said);
    return kind != DeedWish::none || holdsForeignText || pointing.isAtPlans() ||
           pointing.isAtTheScreen() || OwnWords(said).say("lista, nota, list, note") ||
           history.newest({History::Kind::deed}, 2min);
}

} // namespace vebo
