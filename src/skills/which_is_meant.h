#pragma once

#include <expected>

#include "base/prefer.h"
#include "base/text.h"
#include "language/spoken_moments.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"
#include "language/which.h"
#include "language/words_of_text.h"
#include "model/questions/which_question.h"

/// Which of several things a request is about: those that fit what it calls them, of these the ones
/// that the user's own words tell, and then the one spoken of last.
namespace vebo {

/// Those that the words tell best: by their name, then by day and hour, then by their place, as in
/// "the second", or all but those: "everything except the eggs". All where they tell none.
template <typename Thing>
QList<Thing> toldIn(const QString &words, QList<Thing> things, const QDateTime &now,
                    KnownThing knownAs(const Thing &)) {
    if (things.size() < 2)
        return things;
    const Request request(words);
    const int end = request.words().indexOf(V::exceptions);
    const Words meant = request.words().first(end), kept = request.words().from(end + 1);
    if (kept && (isOneOf(request.words()[end], V::clearExceptions) ||
                 meant.containsAnyOf(V::everything))) { // unlike "I'm late, but cancel the eggs"
        const QList<Thing> others = toldIn(kept.written(), things, now, knownAs);
        things = toldIn(meant.written(), things, now, knownAs);
        prefer(things, [&](const Thing &one) { return !others.contains(one); });
        return things;
    }
    const WordsOfText said(words);
    const auto share = [&](const Thing &one) { return said.shareOf(knownAs(one).name); };
    const double most = share(std::ranges::max(things, {}, share));
    prefer(things, [&](const Thing &one) { return share(one) == most; });
    things = SpokenMoments(words, now, knownAs(things.first()).name)
                 .toldOf(things, [&](const Thing &one) { return *knownAs(one).when; });
    const auto *const place = ordinalIn(words);
    return place && place->value <= things.size()
               ? things.mid(place->value < 0 ? things.size() - 1 : place->value - 1, 1)
               : things;
}

/// The last one, or else the user is asked: "which one shall I cancel".
template <typename Thing>
std::expected<QList<Thing>, DeedOutcome> oneOf(QList<Thing> things, const auto &isLast,
                                               const auto &textOf, const auto &candidateOf,
                                               const QString &which, WhichQuestion &question) {
    constexpr qsizetype most = 4; // that one can choose from
    prefer(things, isLast);
    if (things.size() == 1)
        return things;
    QStringList names = textsOf(things.mid(0, most), textOf);
    if (things.size() > most)
        names += localized("un altro", "another one");
    QList<Candidate> candidates;
    std::ranges::transform(things, std::back_inserter(candidates), candidateOf);
    return std::unexpected(
        question.ask(which + ": " + names.join(localized("; o ", "; or ")) + '?', candidates));
}

} // namespace vebo
