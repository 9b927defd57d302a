#include "system/agent_programs/claude_stream.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(ClaudeStream, ReadsEachKindOfLine) {
    const struct {
        QString line;
        QList<ClaudeStreamEvent> events;
    } cases[] = {
        {"no json", {}},
        {"[1]", {}},
        {R"({"type": 3})", {}},
        {R"({"type":"system","subtype":"init","session_id":"s"})", {claude::SessionStarted{"s"}}},
        {R"({"type":"system","subtype":"other","session_id":"s"})", {}},
        {R"({"type":"stream_event","parent_tool_use_id":null,"event":{"type":"content_block_delta",
             "delta":{"type":"text_delta","text":"Hi"}}})",
         {claude::TextDelta{"Hi"}}},
        {R"({"type":"stream_event","parent_tool_use_id":"t","event":{"type":"content_block_delta",
             "delta":{"type":"text_delta","text":"Hi"}}})",
         {}},
        {R"({"type":"stream_event","event":{"type":"content_block_delta",
             "delta":{"type":"input_json_delta","text":"Hi"}}})",
         {}},
        {R"({"type":"assistant","message":{"content":[{"type":"text","text":""},
             {"type":"text","text":"Hi"},{"type":"thinking"},
             {"type":"tool_use","name":"Read","input":{"file_path":"/a/b/c/d.txt"}}]}})",
         {claude::AssistantText{"Hi"}, claude::ToolUse{"Read", "c/d.txt", "/a/b/c/d.txt"}}},
        {R"({"type":"control_request","request_id":"r","request":{"subtype":"can_use_tool",
             "input":{"a":1},"permission_suggestions":[{"b":2}]}})",
         {claude::ToolRequest{"r", "Tool", {{"a", 1}}, {QJsonObject{{"b", 2}}}}}},
        {R"({"type":"control_request","request_id":"r","request":{"subtype":"other"}})",
         {claude::ControlRequest{"r", "other"}}},
        {R"({"type":"control_request","request":{"subtype":"other"}})", {}},
        {R"({"type":"result","subtype":"success","result":"Done","session_id":"s",
             "usage":{"input_tokens":1,"cache_read_input_tokens":2,
             "cache_creation_input_tokens":4,"output_tokens":8},"total_cost_usd":0.5,
             "permission_denials":[{"tool_name":"Bash","tool_input":{"command":"npm test"}},
             {"tool_name":"Edit"}]})",
         {claude::Result{
              "Done", "s", false, {{"Bash", "npm test", "Bash(npm test)"}, {"Edit", "", {}}}},
          claude::Usage{7, 8, 0.5}}},
        {R"({"type":"result","subtype":"error_max_turns"})", {claude::Result{.isError = true}}},
        {R"({"type":"result","is_error":false,"terminal_reason":"api_error","usage":{}})",
         {claude::Result{.isError = true}}},
        {R"({"type":"result","total_cost_usd":1})", {claude::Result{}}},
        {R"({"type":"result","total_cost_usd":9,"usage":{"input_tokens":1},
             "model_usage_since_last_result":{"a":{"inputTokens":1,"cacheReadInputTokens":2,
             "outputTokens":4,"costUSD":0.25},"b":{"cacheCreationInputTokens":8,"costUSD":0.5}}})",
         {claude::Result{}, claude::Usage{11, 4, 0.75}}},
        {R"({"type":"result","is_error":true,"errors":["No conversation found"]})",
         {claude::Result{.text = "No conversation found", .isError = true}}},
        {R"({"type":"system","subtype":"background_tasks_changed",
             "tasks":[{"task_type":"local_bash"},{"task_type":"local_agent"}]})",
         {claude::BackgroundTasks{1, 1}}},
        {R"({"type":"system","subtype":"api_retry","attempt":2,"max_retries":10,
             "error_status":429,"error":"rate_limit"})",
         {claude::Retry{2, 10, "429 rate limit"}}},
    };
    for (const auto &[line, events] : cases)
        EXPECT_TRUE(ClaudeStreamParser::parse(line) == events) << qPrintable(line);
}

TEST(ClaudeStream, SaysWhatAToolIsUsedOn) {
    const QJsonObject input{{"command", "ls"},
                            {"notebook_path", "/a/b/c.ipynb"},
                            {"pattern", "x*"},
                            {"description", "Lists files"}};
    const struct {
        QString tool, summary;
    } cases[] = {
        {"Bash", "ls"},   {"Edit", "b/c.ipynb"}, {"Glob", "x*"},
        {"WebFetch", ""}, {"mcp__other", "ls"},
    };
    for (const auto &[tool, summary] : cases)
        EXPECT_EQ(ClaudeStreamParser::summarize(tool, input), summary) << qPrintable(tool);
    EXPECT_EQ(ClaudeStreamParser::shortPath("/"), "");
    EXPECT_EQ(ClaudeStreamParser::shortPath("main.c"), "main.c");
}

TEST(ClaudeStream, AllowsAgainOnlyWhatWasRefused) {
    const std::pair<const char *, std::optional<QString>> cases[] = {
        {R"("Bash","tool_input":{"command":"npm test"})", "Bash(npm test)"},
        {R"("Bash","tool_input":{"command":"touch b # ),Bash(*"})", {}},
        {R"("Bash","tool_input":{"command":"ls\nrm a"})", {}},
        {R"("Write","tool_input":{"file_path":"/a/b.txt"})", "Edit(//a/b.txt)"},
        {R"("Edit","tool_input":{"file_path":"/a/**"})", {}},
        {R"("WebFetch","tool_input":{"url":"http://x.y"})", {}},
    };
    for (const auto &[tool, rule] : cases) {
        const auto events = ClaudeStreamParser::parse(
            QString(R"({"type":"result","permission_denials":[{"tool_name":%1}]})").arg(tool));
        EXPECT_EQ(std::get<claude::Result>(events.first()).denials.first().rule, rule) << tool;
    }
}
