#include "brains/online/provider_keys.h"

#include <QJsonArray>
#include <QJsonDocument>

#include "base/log.h"
#include "brains/online/model_pick.h"
#include "brains/online/openai_protocol.h"
#include "brains/online/provider_http.h"
#include "brains/online/upper_backend.h"

namespace vebo::ProviderKeys {

namespace {

using Kind = UpperError::Kind;
using Models = std::expected<QStringList, UpperError>;

struct Answer {
    int status = 0;
    QByteArray body;
};

Task<std::expected<Answer, UpperError>> get(ProviderHttp &http, QString url, QString token) {
    HttpRequest request{.url = QUrl(url), .idleLimit = 15s};
    if (!token.isEmpty())
        request.headers.emplaceBack("Authorization", "Bearer " + token.toUtf8());
    HttpReply reply = http.send(request);
    const auto status = co_await reply.status();
    if (!status)
        co_return upperFailure(Kind::failed, status.error().message);
    const auto body = co_await reply.readAll();
    if (!body)
        co_return upperFailure(Kind::failed, body.error().message);
    co_return Answer{*status, *body};
}

/// The three ways to prove a key. Each gives the models that it opens.
class Probe {
public:
    Probe(ProviderHttp &http, const ProviderEntry &entry, ProviderCredential credential)
        : http_(http)
        , entry_(entry)
        , credential_(std::move(credential)) {}

    Task<Models> run() {
        switch (entry_.keyCheck.kind) {
        case KeyCheck::Kind::models:
            co_return co_await byModels();
        case KeyCheck::Kind::path:
            co_return co_await byPath();
        case KeyCheck::Kind::chat:
            co_return co_await byChat();
        }
    }

private:
    auto getWithKey(const QString &path) {
        return get(http_, credential_.baseURL + path, credential_.token);
    }

    static UpperError refusal(const Answer &answer) {
        return {Kind::http, OpenAIProtocol::errorMessage(answer.body), answer.status};
    }

    Task<Models> byModels() {
        const Answer list = CO_TRY(co_await getWithKey("/models"));
        if (list.status == 200)
            co_return OpenAIProtocol::modelIDs(list.body);
        const UpperError error = refusal(list);
        if (OpenAIProtocol::isKeyRejected(error.status, error.message))
            co_return std::unexpected(error);
        if (const auto chatError = co_await chat({}))
            co_return std::unexpected(*chatError);
        co_return QStringList();
    }

    Task<Models> byPath() {
        const Answer proof = CO_TRY(co_await getWithKey(entry_.keyCheck.path));
        if (proof.status != 200)
            co_return std::unexpected(refusal(proof));
        co_return OpenAIProtocol::modelIDs(CO_TRY(co_await getWithKey("/models")).body);
    }

    Task<Models> byChat() {
        const Answer open = CO_TRY(co_await get(http_, credential_.baseURL + "/models", {}));
        if (const auto error = co_await chat(OpenAIProtocol::modelIDs(open.body)))
            co_return std::unexpected(*error);
        co_return OpenAIProtocol::modelIDs(CO_TRY(co_await getWithKey("/models")).body);
    }

    /// Asks up to three models for a word. Gives the error that speaks against the key, or nothing.
    Task<std::optional<UpperError>> chat(QStringList available) {
        std::optional<UpperError> last;
        for (const QString &model : ProviderCatalog::probeModels(entry_, available, 3)) {
            const UpperResult answer = co_await openAIBackend(http_, entry_.id, model, credential_)(
                "Reply with: ok", {{.content = "ok?"}}, 16, [](const QString &) {});
            if (answer)
                co_return std::nullopt;
            last = answer.error();
            if (last->kind != Kind::http ||
                OpenAIProtocol::isKeyRejected(last->status, last->message) ||
                !OpenAIProtocol::accountRequirement(last->status, last->message).isEmpty())
                break; // no other model would say anything else
            qCInfo(upperLog) << "key probe:" << entry_.id << model << "answers" << last->status;
        }
        co_return last;
    }

    ProviderHttp &http_;
    const ProviderEntry &entry_;
    ProviderCredential credential_;
};

/// The first account that a Cloudflare token belongs to, or an empty text.
Task<QString> cloudflareAccount(ProviderHttp &http, QString token) {
    const auto answer =
        co_await get(http, "https://api.cloudflare.com/client/v4/accounts", std::move(token));
    co_return answer ? QJsonDocument::fromJson(answer->body)["result"][0]["id"].toString()
                     : QString();
}

} // namespace

Task<std::expected<Tested, UpperError>> test(ProviderHttp &http, ProviderEntry entry,
                                             QString pasted) {
    QString key = pasted.trimmed();
    if (entry.needsAccount && !ProviderCredential::split(key)) {
        if (!ProviderCredential::isToken(key))
            co_return upperFailure(Kind::failed, "bad key");
        const QString account = co_await cloudflareAccount(http, key);
        if (account.isEmpty())
            co_return upperFailure(Kind::failed, "missing-account");
        key.prepend(account + ':');
    }
    const auto credential = ProviderCredential::from(entry, key);
    if (!credential)
        co_return upperFailure(Kind::failed, "bad key");
    Probe probe(http, entry, *credential);
    co_return Tested{key, CO_TRY(co_await probe.run())};
}

} // namespace vebo::ProviderKeys
