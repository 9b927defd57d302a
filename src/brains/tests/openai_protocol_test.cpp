#include "brains/online/openai_protocol.h"

#include <gtest/gtest.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace vebo;
using namespace vebo::OpenAIProtocol;

TEST(OpenAIProtocol, WritesRequests) {
    using Role = ChatMessage::Role;
    const auto json = [](const QString &model) {
        return QJsonDocument::fromJson(request(model,
                                               {{Role::system, "rules"},
                                                {Role::tool, "result"},
                                                {Role::user, "look", {}, {"AA", "BB"}}},
                                               350, 0.5))
            .object();
    };
    const QJsonObject expected =
        QJsonDocument::fromJson(R"({"model": "m", "stream": true, "max_tokens": 350,
            "temperature": 0.5, "stream_options": {"include_usage": true}, "messages": [
            {"role": "system", "content": "rules"}, {"role": "user", "content": "result"},
            {"role": "user", "content": [{"type": "text", "text": "look"},
                {"type": "image_url", "image_url": {"url": "data:image/jpeg;base64,AA"}},
                {"type": "image_url", "image_url": {"url": "data:image/jpeg;base64,BB"}}]}]})")
            .object();
    EXPECT_EQ(json("m"), expected);
    EXPECT_EQ(json("openai/GPT-OSS-20b")["reasoning_effort"], "low");
}

TEST(OpenAIProtocol, ReadsStreamedLines) {
    const struct {
        QByteArray line;
        Chunk chunk;
    } cases[] = {
        {"data:[DONE]", {.isLast = true}},
        {" data: [DONE] ", {.isLast = true}},
        {"data: [done]", {}},
        {"", {}},
        {": keep-alive", {}},
        {"event: x", {}},
        {"data: no json", {}},
        {R"(data: {"choices": [{"delta": {"content": "Hi"}}, {"delta": {"content": "Ho"}}],
            "usage": {"prompt_tokens": 7, "completion_tokens": 1e300}})",
         {.text = "Hi", .usage = {{7, 0}}}},
        {R"(data: {"choices": [{"delta": {"role": "assistant", "content": ""}}], "usage": null})",
         {}},
        {R"(data: {"choices": [], "usage": {"prompt_tokens": -7}})", {.usage = TokenUsage()}},
        {R"(data: {"error": {"code": 1}, "choices": [{"delta": {"content": "Hi"}}]})",
         {.error = "error"}},
        {R"(data: {"error": "x", "choices": [{"delta": {"content": "Hi"}}]})", {.error = "x"}},
        {R"(data: {"error": null, "choices": [{"delta": {"content": 753}, "finish_reason": null}]})",
         {.text = "753"}},
        {R"(data: {"choices": [{"delta": {"content": null}, "finish_reason": "stop"}]})",
         {.isLast = true}},
        {R"(data: {"choices": [{"delta": {"content": "Hi"}, "finish_reason": "length"}]})",
         {.text = "Hi", .isLast = true, .isCutOff = true}},
    };
    for (const auto &[line, chunk] : cases)
        EXPECT_TRUE(parse(line) == chunk) << line.constData();
}

TEST(OpenAIProtocol, ReadsModelLists) {
    EXPECT_EQ(modelIDs(R"({"data": [{"id": "models/a"}, {"id": 3}, {"id": "b"}, {"id": "b"}]})"),
              QStringList({"a", "b", "b"}));
    EXPECT_EQ(modelIDs("<html>"), QStringList());
}

TEST(OpenAIProtocol, FindsTheReasonOfARefusal) {
    const struct {
        QByteArray body;
        QString message;
    } cases[] = {
        {R"({"error": {"message": "no credit"}})", "no credit"},
        {R"([{"error": {"message": "no credit"}}])", "no credit"},
        {R"({"errors": [{"message": "no credit"}], "message": "other"})", "no credit"},
        {R"({"error": "x", "message": "no credit"})", "no credit"},
        {"[]", "[]"},
        {"\n<html>" + QByteArray(300, 'x'), "<html>" + QString(194, 'x')},
    };
    for (const auto &[body, message] : cases)
        EXPECT_EQ(errorMessage(body), message);
}

TEST(OpenAIProtocol, TellsABadKeyFromAnAccountWithSomethingToDo) {
    const struct {
        int status;
        QString message;
        bool isKeyRejected;
        QString requirement;
    } cases[] = {
        {401, "anything", true, ""},
        {400, "API key not found", true, ""},
        {400, "bad request", false, ""},
        {403, "", true, ""},
        {403, "Forbidden", true, ""},
        {403, "Add credits first", false, "Add credits first"},
        {402, "payment_required: Add a card ", false, "Add a card"},
        {402, "Error 7: add a card", false, "Error 7: add a card"},
        {429, "Slow down", false, ""},
    };
    for (const auto &[status, message, rejected, requirement] : cases) {
        EXPECT_EQ(isKeyRejected(status, message), rejected) << qPrintable(message);
        EXPECT_EQ(accountRequirement(status, message), requirement) << qPrintable(message);
    }
}

TEST(OpenAIProtocol, ReadsHowLongToWait) {
    const QDateTime now(QDate(2026, 3, 5), QTime(12, 0), Qt::UTC);
    const struct {
        const char *header;
        std::optional<milliseconds> wait;
    } cases[] = {
        {"", {}},
        {" 12 ", 12s},
        {"0.5", 500ms},
        {"-3", 0s},
        {"nan", {}},
        {"soon", {}},
        {"Thu, 05 Mar 2026 12:01:00 GMT", 60s},
        {"Thu, 05 Mar 2026 11:00:00 GMT", 0s},
    };
    for (const auto &[header, wait] : cases)
        EXPECT_EQ(retryAfter(header, now), wait) << header;
}
