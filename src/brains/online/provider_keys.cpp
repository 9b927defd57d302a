/*
 * Proves a pasted key against its provider and collects the models it opens. test first completes
 * the key, looking up the account if one is needed, and makes a credential of it. prove then
 * follows the provider's kind of check: a GET of a certain path, a short chat, or the list of
 * models itself. Connection failures and refusals both travel up as UpperError.
 */
#include "brains/online/provider_keys.h"

#include <QJsonArray>
#include <QJsonDocument>

#include "base/log.h"
#include "brains/online/model_pick.h"
#include "brains/online/openai_protocol.h"
#include "brains/online/provider_http.h"

namespace vebo::ProviderKeys {

namespace {

using Kind = UpperError::Kind;
using Models = std::expected<QStringList, UpperError>;

struct Answer {
    int status = 0;
    QByteArray body;
};

// Any HTTP status counts as an answer here, and the caller must judge it. An error means that the
// status or the body didn't arrive.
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

/// Asks up to three models for a word. Gives the error that speaks against the key, or nothing.
Task<std::optional<UpperError>> chat(ProviderHttp &http, const ProviderEntry &entry,
                                     const ProviderCredential &credential, QStringList available) {
    std::optional<UpperError> last;
    for (const QString &model : ProviderCatalog::probeModels(entry, available, 3)) {
        // The answer's words don't matter, and one that is cut off at 16 tokens proves the key as
        // well.
        const UpperResult answer = co_await openAIBackend(http, entry.id, model, credential)(
            "Reply with: ok", {{.content = "ok?"}}, 16, [](const QString &) {});
        if (answer)
            co_return std::nullopt;
        last = answer.error();
        // A failure without a status, a rejected key or a demand on the account ends the round.
        // After another refusal, such as 404 for a model that is gone, the next model gets its
        // turn, and if none answers, the last error is returned.
        if (last->kind != Kind::http ||
            OpenAIProtocol::isKeyRejected(last->status, last->message) ||
            !OpenAIProtocol::accountRequirement(last->status, last->message).isEmpty())
            break; // no other model would say anything else
        qCInfo(upperLog) << "key probe:" << entry.id << model << "answers" << last->status;
    }
    co_return last;
}

UpperError refusal(const Answer &answer) {
    return {Kind::http, OpenAIProtocol::errorMessage(answer.body), answer.status};
}

/// Gives the models that the key opens.
Task<Models> prove(ProviderHttp &http, const ProviderEntry &entry,
                   const ProviderCredential &credential) {
    const QString address = credential.baseURL;
    const KeyCheck &check = entry.keyCheck;
    if (check.kind == KeyCheck::Kind::path) {
        const Answer proof = CO_TRY(co_await get(http, address + check.path, credential.token));
        if (proof.status != 200)
            co_return std::unexpected(refusal(proof));
    } else if (check.kind == KeyCheck::Kind::chat) {
        // Asked for without the token, as it serves only to choose models for the chat. The status
        // isn't looked at: a refusal usually holds no list, and the choice is then made from an
        // empty one.
        const Answer open = CO_TRY(co_await get(http, address + "/models", {}));
        if (const auto error =
                co_await chat(http, entry, credential, OpenAIProtocol::modelIDs(open.body)))
            co_return std::unexpected(*error);
    }
    // For the kind `models` this request is itself the proof. For the others the key has passed by
    // now, so a status other than 200 is no error and just tends to leave the list empty.
    const Answer list = CO_TRY(co_await get(http, address + "/models", credential.token));
    if (check.kind == KeyCheck::Kind::models && list.status != 200) {
        const UpperError error = refusal(list);
        if (OpenAIProtocol::isKeyRejected(error.status, error.message))
            co_return std::unexpected(error);
        // The list was refused for a reason that doesn't speak against the key, say with 404 or
        // 500, so a chat has to decide.
        if (const auto chatError = co_await chat(http, entry, credential, {}))
            co_return std::unexpected(*chatError);
    }
    co_return OpenAIProtocol::modelIDs(list.body);
}

/// The first account that a Cloudflare token belongs to, or an empty text.
Task<QString> cloudflareAccount(ProviderHttp &http, QString token) {
    const auto answer =
        co_await get(http, "https://api.cloudflare.com/client/v4/accounts", std::move(token));
    co_return answer ? QJsonDocument::fromJson(answer->body)["result"][0]["id"].toString()
                     : QString();
}

} // namespace

// The entry is taken by value and lives as long as this coroutine, so prove and chat can hold
// references to it while they wait.
Task<std::expected<Tested, UpperError>> test(ProviderHttp &http, ProviderEntry entry,
                                             QString pasted) {
    QString key = pasted.trimmed();
    // For a provider with accounts, a key that doesn't split may be the token alone, and the
    // account is then looked up with it.
    if (entry.needsAccount && !ProviderCredential::split(key)) {
        // Must come before the lookup, which already puts the text into a header.
        if (!ProviderCredential::isToken(key))
            co_return upperFailure(Kind::failed, "bad key");
        const QString account = co_await cloudflareAccount(http, key);
        if (account.isEmpty())
            co_return upperFailure(Kind::failed, "missing-account");
        // Gives the form "account:token" that split reads, and this completed key, not the pasted
        // text, is what the caller gets to store.
        key.prepend(account + ':');
    }
    const auto credential = ProviderCredential::from(entry, key);
    if (!credential)
        co_return upperFailure(Kind::failed, "bad key");
    co_return Tested{key, CO_TRY(co_await prove(http, entry, *credential))};
}

} // namespace vebo::ProviderKeys
