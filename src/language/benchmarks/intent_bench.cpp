/*
 * Measures IntentParser::parse on two kinds of input: requests from the test cases, with more and
 * more project names in the context, and one short unit repeated to about a million characters.
 */
#include <benchmark/benchmark.h>

#include "language/intent_parser.h"
#include "language/tests/intent_cases.h"

using namespace Qt::StringLiterals;

namespace vebo {
namespace {

/// The time for one request out of about 200 in both languages.
void parseRequest(benchmark::State &state) {
    QStringList requests;
    // A line holds a request, an arrow and more; only what stands before the arrow is kept.
    for (const QString &line : QString::fromUtf8(intentCases).split(u'\n', Qt::SkipEmptyParts))
        if (!line.startsWith(u'#'))
            requests.append(line.section(u" → "_s, 0, 0));
    ParseContext context;
    for (int i = 0; i < state.range(0); ++i)
        context.projectNames.append(u"GardenProject"_s + QString::number(i));
    qsizetype next = 0;
    // Goes round the requests in turn, so that the time is a mean over them. The % needs at least
    // one request.
    for (auto _ : state)
        benchmark::DoNotOptimize(IntentParser::parse(requests[next++ % requests.size()], context));
}
BENCHMARK(parseRequest)->ArgName("projects")->Arg(0)->Arg(10)->Arg(200);

/// Nothing that people say, but what they may paste: must stay below 50 ms.
void parseMegabyte(benchmark::State &state, const QString &unit) {
    // "grazie " has 7 characters and is repeated 142857 times, which makes 999999.
    const QString text = unit.repeated(1'000'000 / unit.size());
    for (auto _ : state)
        benchmark::DoNotOptimize(IntentParser::parse(text));
}
BENCHMARK_CAPTURE(parseMegabyte, letters, u"a "_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(parseMegabyte, brackets, u"("_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(parseMegabyte, numbers, u"timer 9 ore per un "_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(parseMegabyte, words, u"metti perché "_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(parseMegabyte, fillers, u"grazie "_s)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(parseMegabyte, oneWord, u"x"_s)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vebo

BENCHMARK_MAIN();
