#include "skills/best_name.h"

#include "language/fuzzy_matcher.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

// clang-format off

/// What a thing is, and not how it is called
constexpr V::Phrase kinds[] = {
    "appuntamento", "evento", "lista", "nota", "promemoria", "quella", "quello", "sveglia",
    "alarm", "appointment", "event", "list", "note", "one", "reminder", "timer",
};

// clang-format on

std::optional<qsizetype> bestName(const QString &spoken, const QStringList &names,
                                  double threshold) {
    const FuzzyMatcher::Query query(spoken);
    std::optional<qsizetype> best;
    double bestScore = threshold;
    for (qsizetype i = 0; i < names.size(); ++i) {
        const double score = query.score(names[i]);
        const bool isFirst = !best && score >= threshold;
        const bool isShorter = best && score == bestScore && names[i].size() < names[*best].size();
        if (isFirst || isShorter || score > bestScore) {
            best = i;
            bestScore = score;
        }
    }
    const Request said(spoken);
    const Words name = said.words().trim(V::linking).trim(kinds).trim(V::linking);
    return !best && name && name.count() < said.words().count()
               ? bestName(name.normalized(), names, threshold)
               : best;
}

} // namespace vebo
