#include <benchmark/benchmark.h>

#include <QJsonDocument>

#include "agents/providers/claude/claude_code_provider.h"
#include "model/jobs/run_view_model.h"
#include "system/agent_programs/claude_stream.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// What an agent writes for a long answer, from its first line to what the views show.
void tenThousandStreamedPieces(benchmark::State &state) {
    const QJsonObject delta{{"type", "text_delta"}, {"text", "a few words "}};
    const QJsonObject message{
        {"type", "stream_event"},
        {"event", QJsonObject{{"type", "content_block_delta"}, {"delta", delta}}}};
    const QString line = QJsonDocument(message).toJson(QJsonDocument::Compact);
    for (auto _ : state) {
        RunViewModel run(AITarget::claudeCode, "fix it", "shop");
        for (int piece = 0; piece < 10'000; ++piece)
            for (const ClaudeStreamEvent &event : ClaudeStreamParser::parse(line))
                run.apply(ai::TextDelta{std::get<claude::TextDelta>(event).text});
    }
}
BENCHMARK(tenThousandStreamedPieces)->Unit(benchmark::kMillisecond);

} // namespace
