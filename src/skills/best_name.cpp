/*
 * Finds which of the user's names was meant by spoken words. bestName scores every name and, when
 * none is good enough, tries again without words such as "timer". nameWithin looks the other way
 * round, for a name whose words are all in a longer sentence.
 */
#include "skills/best_name.h"

#include <algorithm>

#include "language/fuzzy_matcher.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

QString withoutKind(const QString &spoken) {
    const Request said(spoken);
    // Linking words are trimmed twice, because taking off the kind uncovers more: "my reminder
    // about Sue" loses "my", then "reminder", then "about".
    const Words name = said.words().trim(V::linking).trim(V::kindsOfThings).trim(V::linking);
    return name.count() < said.words().count() ? name.normalized() : spoken;
}

std::optional<qsizetype> bestName(const QString &spoken, const QStringList &names,
                                  double threshold) {
    if (const qsizetype same = names.indexOf(spoken); same >= 0 && !spoken.isEmpty())
        return same;
    const FuzzyMatcher::Query query(spoken);
    std::optional<qsizetype> best;
    double bestScore = threshold;
    for (qsizetype i = 0; i < names.size(); ++i) {
        const double score = query.score(names[i]);
        // A first score exactly at the threshold counts, though it isn't above bestScore.
        const bool isFirst = !best && score >= threshold;
        const bool isShorter = best && score == bestScore && names[i].size() < names[*best].size();
        if (isFirst || isShorter || score > bestScore) {
            best = i;
            bestScore = score;
        }
    }
    const QString name = withoutKind(spoken);
    // The second try has fewer words than the first, so the recursion comes to an end.
    return !best && !name.isEmpty() && name != spoken ? bestName(name, names, threshold) : best;
}

std::optional<qsizetype> nameWithin(const QString &spoken, const QStringList &names) {
    const WordsOfText said(spoken);
    const auto isSaid = [&](const QString &name) { return said.hold(name); };
    const auto first = std::ranges::find_if(names, isSaid);
    // Names that are equal count as two, and then nothing is chosen.
    return std::ranges::count_if(names, isSaid) == 1 ? std::optional(first - names.begin())
                                                     : std::nullopt;
}

} // namespace vebo
