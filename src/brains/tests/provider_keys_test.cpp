/*
 * Runs ProviderKeys::test on a table of providers and pasted keys against a FakeProvider, and
 * checks both the outcome and the exact list of requests that led to it. Each case builds its own
 * fake and client, so no scripted reply or logged request carries over to the next. The catalog
 * entry gives the host under which the replies are scripted, and asked() turns the fake's log into
 * short lines that are compared in order.
 */
#include "brains/online/provider_keys.h"

#include "brains/online/provider_http.h"
#include "model/providers/provider_catalog.h"
#include "testing/fake_provider.h"
#include "testing/run_task.h"

using namespace vebo;
using Kind = UpperError::Kind;

namespace {

// With a bare key, cloudflare is expected to find this account through /accounts and put it before
// the key with a colon. Pasted together with a key, it comes back unchanged and /accounts isn't
// asked.
const QString account = "0123456789abcdef0123456789abcdef";

/// What the provider was asked: "GET /models with key".
QStringList asked(const FakeProvider &provider) {
    QStringList lines;
    for (const FakeProvider::Request &request : provider.requests) {
        // The last segment is enough to tell the requests apart and keeps its slash: a path ending
        // in "/v1/models" gives "/models". The path needs at least one slash, as sliced() can't
        // take the -1 of a failed search.
        const QString path = request.path.sliced(request.path.lastIndexOf('/'));
        lines.append(QString::fromUtf8(request.head.split(' ')[0]) + ' ' + path +
                     (request.head.contains("Authorization: Bearer ") ? " with key" : ""));
    }
    return lines;
}

} // namespace

TEST(ProviderKeys, ProvesAKeyWithTheFewestRequests) {
    using Result = std::expected<ProviderKeys::Tested, UpperError>;
    const auto refused = [](int status) {
        return std::unexpected(UpperError{Kind::http, "refused as asked", status});
    };
    const auto invalid = [](const char *message) { return upperFailure(Kind::failed, message); };
    const QStringList models{"model-a"};
    const QString post = "POST /completions with key";
    const struct {
        const char *provider, *manners; ///< "models=404 completions=answer"
        QString pasted;
        Result result;
        QStringList asked;
    } cases[] = {
        {"groq", "", " k\n", {{"k", models}}, {"GET /models with key"}},
        {"groq", "models=401", "k", refused(401), {"GET /models with key"}},
        {"groq", "models=404", "k", {{"k"}}, {"GET /models with key", post}},
        {"groq",
         "models=404 completions=429,500",
         "k",
         refused(500),
         {"GET /models with key", post, post}},
        {"groq", "models=404 completions=401", "k", refused(401), {"GET /models with key", post}},
        {"groq", "models=404 completions=402", "k", refused(402), {"GET /models with key", post}},
        {"groq",
         "models=redirect",
         "k",
         invalid("the server redirects to another host"),
         {"GET /models with key"}},
        {"groq", "", "k\r\nX-Other: 1", invalid("bad key"), {}},
        {"ovh", "", "", {{"", models}}, {"GET /models"}},
        {"openrouter", "models=500", "k", {{"k"}}, {"GET /key with key", "GET /models with key"}},
        {"openrouter", "key=403", "k", refused(403), {"GET /key with key"}},
        {"zai", "", "k", {{"k", models}}, {"GET /models", post, "GET /models with key"}},
        {"zai", "completions=401", "k", refused(401), {"GET /models", post}},
        {"cloudflare",
         "",
         "k",
         {{account + ":k", models}},
         {"GET /accounts with key", "GET /models with key"}},
        {"cloudflare", "", account + " k", {{account + " k", models}}, {"GET /models with key"}},
        {"cloudflare", "accounts=403", "k", invalid("missing-account"), {"GET /accounts with key"}},
        {"cloudflare", "", "k k", invalid("bad key"), {}},
    };
    for (const auto &[id, manners, pasted, result, requests] : cases) {
        const ProviderEntry &entry = *ProviderCatalog::entry(id);
        FakeProvider provider;
        // "models=404 completions=429,500" becomes two scripts for the entry's host: models gets
        // 404, completions gets 429 and then 500, which is why that case expects two posts. An
        // empty string sets no script.
        for (const QString &manner : QString(manners).split(' ', Qt::SkipEmptyParts))
            provider.setManners(QUrl(entry.baseURL).host() + '/' + manner.section('=', 0, 0),
                                manner.section('=', 1).split(','));
        ProviderHttp http(provider.address());
        const Result tested = runTask(ProviderKeys::test(http, entry, pasted));
        EXPECT_TRUE(tested == result) << id << ' ' << manners << ' ' << qPrintable(pasted);
        EXPECT_EQ(asked(provider), requests) << id << ' ' << manners;
    }
}
