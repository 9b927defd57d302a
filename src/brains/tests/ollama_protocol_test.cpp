#include "brains/local/ollama_protocol.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

#include "brains/local/pull_progress.h"

using namespace vebo;

TEST(OllamaProtocol, ReadsWhateverTheServerWrites) {
    const QString sorted = R"({"a":"x/y","b":1})";
    const std::pair<const char *, OllamaChunk> cases[] = {
        {R"({"message": {"content": "Hi"}, "done": false})", {.text = "Hi"}},
        {R"({"message": {"content": ""}, "done": true, "eval_count": 3})", {.isLast = true}},
        {R"({"error": "too big", "message": {"content": "Hi"}})", {.error = "too big"}},
        {R"({"message": {"content": "Hi", "tool_calls": [
              {"function": {"name": "t", "arguments": {"b": 1, "a": "x/y"}}},
              {"function": {"name": "t", "arguments": "{\"b\": 1, \"a\": \"x/y\"}"}},
              {"function": {"name": "t", "arguments": "what?"}},
              {"function": {"name": "t", "arguments": 7}},
              {"function": {"name": "t"}},
              {"function": {"arguments": {}}}, {"function": 3}, 4]}})",
         {.text = "Hi", .calls = {{"t", sorted}, {"t", sorted}, {"t"}, {"t"}, {"t"}}}},
        {R"({"message": "Hi", "done": "yes"})", {}},
        {R"({"message": {"content": "H)", {}},
        {"[]", {}},
        {"", {}},
    };
    for (const auto &[line, chunk] : cases)
        EXPECT_EQ(OllamaProtocol::parse(line), chunk) << line;
}

TEST(OllamaProtocol, WritesTheWholeConversation) {
    using Role = ChatMessage::Role;
    const OllamaRequest request{
        .model = "m",
        .messages = {{Role::user, "What's this?", {}, {"anBlZw=="}},
                     {Role::assistant, "", {{"look", R"({"a":1})"}, {"x", "?"}}},
                     {Role::tool, "a cat"}},
        .tools = {{{"type", "function"}}},
        .keepAlive = "30m"};
    const auto expected = QJsonDocument::fromJson(R"({
        "model": "m", "stream": true, "think": false, "keep_alive": "30m",
        "options": {"temperature": 0.3, "num_ctx": 8192},
        "tools": [{"type": "function"}],
        "messages": [
            {"role": "user", "content": "What's this?", "images": ["anBlZw=="]},
            {"role": "assistant", "content": "", "tool_calls": [
                {"function": {"name": "look", "arguments": {"a": 1}}},
                {"function": {"name": "x", "arguments": {}}}]},
            {"role": "tool", "content": "a cat"}]})");
    EXPECT_EQ(QJsonDocument::fromJson(OllamaProtocol::chatRequest(request)), expected);
}

TEST(PullProgress, AddsUpTheLayers) {
    PullProgress progress;
    EXPECT_EQ(progress.fraction(), 0);
    for (const char *line :
         {R"({"status": "pulling", "digest": "a", "total": 100, "completed": 50})",
          R"({"status": "pulling", "digest": "b", "total": 300})", "no JSON",
          R"({"status": "pulling", "digest": "b", "completed": 150})"})
        progress.feed(line);
    EXPECT_EQ(progress.fraction(), 0.5);
    EXPECT_FALSE(progress.hasSucceeded());
    progress.feed(R"({"status": "success"})");
    EXPECT_TRUE(progress.hasSucceeded());
    progress.feed(R"({"error": "no space left", "status": "sad"})");
    EXPECT_FALSE(progress.hasSucceeded());
    EXPECT_EQ(progress.status(), "success");
}
