/*
 * Times the language readers with the benchmark library: normalising, tokenising, reading
 * durations and clock times, and fuzzy matching against a long list of names. The short readers go
 * through one shared loop, to which a lambda adapts each of them. Matching has a loop of its own,
 * because its names must be built before the timing starts.
 */
#include <benchmark/benchmark.h>

#include "language/duration_parser.h"
#include "language/fuzzy_matcher.h"
#include "language/text_normalizer.h"
#include "language/utterance.h"

using namespace Qt::StringLiterals;

namespace vebo {
namespace {

void read(benchmark::State &state, auto reader, const QString &text) {
    // DoNotOptimize keeps the result alive; without it the compiler could drop a call whose value
    // nobody uses.
    for (auto _ : state)
        benchmark::DoNotOptimize(reader(text));
}
const QString plain = u"Metti un timer di 10 minuti per la pasta, e poi chiama Marco"_s;
const auto normalized = [](const QString &text) { return TextNormalizer::normalize(text); };
BENCHMARK_CAPTURE(read, normalizeAscii, normalized, plain);
BENCHMARK_CAPTURE(read, normalizeAccents, normalized,
                  u"Perché non c’è più caffè? Metti la sveglia alle 7 così… può andare"_s);
BENCHMARK_CAPTURE(read, tokenizeUtterance, [](auto &text) { return Utterance(text); }, plain);
BENCHMARK_CAPTURE(
    read, duration, [](auto &text) { return DurationParser::seconds(text); },
    u"metti un timer di un'ora e venticinque minuti per la pasta"_s);
BENCHMARK_CAPTURE(
    read, clockTime, [](auto &text) { return DurationParser::clockTime(text); },
    u"svegliami domani mattina alle sette e un quarto"_s);

/// 4,913 names of three words, like those of a music library.
QStringList manyNames() {
    const QStringList words =
        u"Vento Nord Visual Note Café Calendar Luna Studio Sera Music Orto Photo "
        "Terminal Disk Mare Blue Estate"_s.split(u' ');
    // 17 words in each of three places give 17 × 17 × 17 = 4,913 names, from "Vento Vento Vento"
    // on.
    QStringList names;
    for (const QString &first : words)
        for (const QString &second : words)
            for (const QString &third : words)
                names += first + u' ' + second + u' ' + third;
    return names;
}

void matchAgainstManyNames(benchmark::State &state, const QString &spoken) {
    // Built outside the timed loop, while the query is built inside it: one iteration costs what
    // one spoken phrase costs, its preparation and a score for each name.
    const QStringList names = manyNames();
    for (auto _ : state) {
        const FuzzyMatcher::Query query(spoken);
        double best = 0;
        for (const QString &name : names)
            best = std::max(best, query.score(name));
        benchmark::DoNotOptimize(best);
    }
}
BENCHMARK_CAPTURE(matchAgainstManyNames, oneWord, u"calendrio"_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(matchAgainstManyNames, phrase, u"vento del nord"_s)
    ->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vebo

BENCHMARK_MAIN();
