#include "brains/online/upper_backend.h"

#include "brains/online/provider_http.h"
#include "testing/fake_provider.h"
#include "testing/run_task.h"

using namespace vebo;
using Kind = UpperError::Kind;

namespace {

struct Asked {
    UpperResult result;
    QString heard;
};

Asked ask(FakeProvider &provider, const QString &id = "x", const QString &token = "k") {
    ProviderHttp http(provider.address());
    const UpperBackend backend = openAIBackend(http, id, "m", {"https://example.com/v1", token});
    Asked asked;
    asked.result = runTask(backend("rules", {{.content = "hi"}}, 100,
                                   [&](const QString &text) { asked.heard += text; }));
    return asked;
}

} // namespace

TEST(OpenAIBackend, StreamsWhateverArrives) {
    const struct {
        QString manner, text;
    } cases[] = {
        {"answer", "All good. Perché no?"},
        {"text+done+rest", "All good. Perché no?"},
        {"text+rest+done+cut", "All good. Perché no?"},
        {"text+bytes", "All good. Perché no?"},
        {"usage", ""},
    };
    for (const auto &[manner, text] : cases) {
        FakeProvider provider;
        provider.setManners("example.com", {manner});
        const Asked asked = ask(provider);
        ASSERT_TRUE(asked.result) << qPrintable(manner);
        EXPECT_EQ(asked.result->text, text) << qPrintable(manner);
        EXPECT_EQ(asked.heard, text) << qPrintable(manner);
        EXPECT_EQ(asked.result->usage.has_value(), manner.contains("usage") || manner == "answer");
    }
}

TEST(OpenAIBackend, SaysWhyThereIsNoAnswer) {
    const struct {
        QString manner;
        UpperError error;
    } cases[] = {
        {"429:30", {Kind::http, "refused as asked", 429, 30s}},
        {"201", {Kind::http, "refused as asked", 201}},
        {"text+error", {Kind::http, "overloaded", 500}},
        {"text+cut", {Kind::failed, "no connection"}},
        {"redirect", {Kind::silent, "the server redirects to another host"}},
    };
    for (const auto &[manner, error] : cases) {
        FakeProvider provider;
        provider.setManners("example.com", {manner});
        const Asked asked = ask(provider);
        ASSERT_FALSE(asked.result) << qPrintable(manner);
        EXPECT_EQ(asked.result.error(), error) << qPrintable(manner);
    }
}

TEST(OpenAIBackend, SendsEachProviderItsOwnHeaders) {
    FakeProvider provider;
    ask(provider);
    EXPECT_TRUE(provider.requests[0].head.contains("Authorization: Bearer k\r\n"));
    EXPECT_FALSE(provider.requests[0].head.contains("X-Title"));
    ask(provider, "openrouter", "");
    EXPECT_FALSE(provider.requests[1].head.contains("Authorization"));
    EXPECT_TRUE(provider.requests[1].head.contains("X-Title: Vebo"));
    EXPECT_EQ(provider.requests[1].path, "/v1/chat/completions");
}

TEST(ProviderHttp, GoesToStandInsOnThisMachineAlone) {
    FakeProvider provider;
    const QString elsewhere = provider.address().replace("127.0.0.1", "example.com");
    ProviderHttp http(elsewhere);
    HttpReply reply = http.send({.url = QUrl(provider.address() + "/path/x")});
    EXPECT_EQ(runTask(reply.status()), 200);
    EXPECT_EQ(provider.requests[0].host, "path"); // the address was left as it is
}
