/*
 * Turns a copied key into a working provider. Both ways in, the guide's connect() and the user's
 * paste(), end in testAndStore(), which tests the key online, saves it in the keyring and then
 * marks the provider ready. Each step leaves a note that the user can read, and explain() turns a
 * failed test into such a note and an Outcome. remove() goes the opposite way: first the keyring,
 * then settings and status. Models and status change together in enable(), so that the two agree.
 */
#include "brains/setup/provider_connections.h"

#include "base/characters.h"
#include "base/log.h"
#include "base/text.h"
#include "brains/online/brain_health.h"
#include "brains/online/chain_runner.h"
#include "brains/online/key_recognition.h"
#include "brains/online/openai_protocol.h"
#include "brains/online/provider_credential.h"
#include "brains/online/provider_keys.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "model/state/brains_state.h"
#include "platform/desktop.h"
#include "platform/keychain_store.h"

namespace vebo {

Task<> SetupTools::openPage(QString address) const {
    if (!co_await desktop.applications->open(QUrl(address)))
        showError(localized("Non riesco ad aprire il browser: vai su %1",
                            "I can't open the browser: go to %1")
                      .arg(address),
                  10s);
}

void SetupTools::showError(const QString &text, milliseconds duration) const {
    io.model().notch().showError(text, "xmark", duration);
}

namespace {

using Outcome = ProviderConnections::Outcome;

constexpr milliseconds testLimit = 45s;
constexpr milliseconds retryPause = 15s;
// The pauses alone add up to 40 × 15 s = 600 s; the time of the tests comes on top.
constexpr int mostRetries = 40;

// Of a key joined from account and token only the token counts, both for comparing keys and for
// masking them. A plain key is returned whole.
QString tokenOf(const QString &key) {
    const auto halves = ProviderCredential::split(key);
    return halves ? halves->token : key;
}

/// What a failed test means, and the note that says so.
std::pair<Outcome, QString> explain(const UpperError &error, const ProviderEntry &provider,
                                    const QString &key) {
    // Some providers repeat the key in their answer.
    const QString reason = QString(error.message).replace(tokenOf(key), "…");
    // Asked first, so that an answer naming a requirement isn't taken for a rejected key. Only
    // this outcome leads callers to try the same key again.
    const QString requirement = OpenAIProtocol::accountRequirement(error.status, reason);
    if (!requirement.isEmpty())
        return {Outcome::needsAction,
                localized("La chiave va bene, ma %1 chiede: «%2». Fallo e la collego da solo.",
                          "The key is fine, but %1 asks: “%2”. Do it and I'll connect it myself.")
                    .arg(provider.name, firstCharacters(requirement, 300))};
    // This and the next reason are fixed texts compared as a whole, and they are handled before
    // the status is judged.
    if (reason == "missing-account")
        return {
            Outcome::needsAccountID,
            localized(
                "Ho il token ✓ Ora copia l'«Account ID» (32 caratteri) dalla stessa pagina.",
                "Got the token ✓ Now copy the “Account ID” (32 characters) from the same page.")};
    if (reason == "bad key")
        return {Outcome::failed, ProviderConnections::notAKeyLine(provider)};
    if (OpenAIProtocol::isKeyRejected(error.status, reason))
        return {Outcome::failed,
                localized("%1 dice che la chiave non è valida: copiane un'altra o premi Salta.",
                          "%1 says the key isn't valid: copy another or press Skip.")
                    .arg(provider.name)};
    // All that is left, such as a timeout or a server error, says nothing certain about the key.
    // The reason is cut to 80 characters to fit the note.
    return {Outcome::failed,
            localized("Non riesco a verificarla (%1): riprova a copiarla o premi Salta.",
                      "I can't check it (%1): copy it again or press Skip.")
                .arg(reason.isEmpty() ? localized("nessuna risposta", "no answer")
                                      : firstCharacters(reason, 80))};
}

} // namespace

Task<Outcome> ProviderConnections::connect(ProviderEntry provider, QString key) {
    // The test runs in attempts_ and the caller waits only for its completion. If the caller is
    // stopped, say because the card was skipped, the test still runs to its end and a working key
    // is stored.
    const Completion<Outcome> end;
    attempts_.start(complete(end, testAndStore(provider, key)));
    co_return co_await end;
}

Task<Outcome> ProviderConnections::connectWhenReady(ProviderEntry provider, QString key) {
    Outcome outcome = Outcome::needsAction;
    // Meant to follow a connect() that gave needsAction, hence the pause before the first test.
    // Any other outcome ends the loop at once, a passing network failure too. After the last retry
    // needsAction is returned, and the caller must cope with it.
    for (int retry = 0; retry < mostRetries && outcome == Outcome::needsAction; ++retry) {
        co_await tools_.online.clock.pause(retryPause);
        outcome = co_await connect(provider, key);
    }
    co_return outcome;
}

Task<Outcome> ProviderConnections::testAndStore(ProviderEntry provider, QString key) {
    setNote(provider.id, localized("Provo la chiave…", "Testing the key…"));
    // Running out of time gives an empty optional, which becomes an error here, so that a timeout
    // and a refusal take the same path below.
    const auto tested =
        (co_await withTimeLimit(tools_.online.clock, testLimit,
                                ProviderKeys::test(tools_.online.http, provider, key)))
            .value_or(upperFailure(UpperError::Kind::silent, {}));
    if (!tested) {
        qCInfo(upperLog) << "setup:" << provider.id << "key test →" << enumName(tested.error().kind)
                         << tested.error().status;
        const auto [outcome, note] = explain(tested.error(), provider, key);
        setNote(provider.id, note);
        co_return outcome;
    }
    const qsizetype models = tested->models.size();
    qCInfo(upperLog) << "setup:" << provider.id << "key test →" << models << "models";

    // What is saved is the form that the test returned, not the copied text. Saving comes before
    // everything that announces the key: if the keyring refuses, models and status stay as they
    // were and no provider counts as ready without a stored key.
    if (const Result<> stored = co_await tools_.keys.setKey(tested->stored, provider.id); !stored) {
        qCWarning(upperLog) << "setup: the key isn't stored:" << stored.error().detail;
        setNote(provider.id,
                localized("Non riesco a salvare la chiave: il portachiavi è bloccato o manca.",
                          "Can't save the key: the keyring is locked or missing."));
        co_return Outcome::failed;
    }
    // Told only now, when the new key is already in the keyring.
    tools_.runner.keyChanged(provider.id);
    // An empty list of models still makes the provider ready. Only a missing list means that there
    // is no key.
    enable(provider.id, tested->models);
    setNote(provider.id, models == 0 ? localized("Funziona", "Works")
                         : models == 1
                             ? localized("Funziona · 1 modello", "Works · 1 model")
                             : localized("Funziona · %1 modelli", "Works · %1 models").arg(models));
    co_return Outcome::connected;
}

void ProviderConnections::paste(const ProviderEntry &provider) {
    // Pasting and removing share one slot per provider, so the newest wish replaces an older one
    // that may still be waiting between retries. Other providers aren't disturbed.
    wishes_[provider.id].start(connectCopied(provider));
}

Task<> ProviderConnections::connectCopied(ProviderEntry provider) {
    const TextBridge::Content copy = co_await tools_.desktop.text->snapshot();
    const QString key = QString::fromUtf8(copy.value("text/plain")).trimmed();
    constexpr qsizetype shortest = 20; // of all providers' keys
    const QString token = tokenOf(key);
    // The checks run from cheap to costly, and nothing is sent before all have passed. The length
    // is that of the whole trimmed text: 19 characters count as nothing copied, 20 go on to the
    // checks of form and owner.
    if (characterCount(key) < shortest)
        setNote(provider.id, localized("Copia prima la chiave, poi premi Incolla",
                                       "Copy the key first, then press Paste"));
    else if (!ProviderCredential::isToken(token) ||
             !ProviderCatalog::beginsLikeKey(token, provider) || belongsToAnother(key, provider))
        setNote(provider.id, notAKeyLine(provider));
    else if (co_await connect(provider, key) == Outcome::needsAction)
        co_await connectWhenReady(provider, key);
}

void ProviderConnections::remove(const QString &provider) {
    wishes_[provider].start(forget(provider));
}

Task<> ProviderConnections::forget(QString provider) {
    // The keyring comes first: if it fails, the key is still there, so the provider keeps its
    // models and its status, and only the note changes.
    if (!co_await tools_.keys.setKey(std::nullopt, provider)) {
        setNote(provider,
                localized("Non riesco a rimuovere la chiave: il portachiavi è bloccato o manca.",
                          "Can't remove the key: the keyring is locked or missing."));
        co_return;
    }
    enable(provider, std::nullopt);
    setNote(provider, {});
}

bool ProviderConnections::belongsToAnother(const QString &text,
                                           const ProviderEntry &provider) const {
    const QString token = tokenOf(text);
    // Tokens are compared instead of whole texts, so a bare token is recognised even where it is
    // stored together with an account.
    return ProviderCatalog::isForAnother(token, provider) ||
           std::ranges::any_of(ProviderCatalog::all(), [&](const ProviderEntry &other) {
               // The provider's own stored key doesn't count, so the user can paste it again to
               // have it tested.
               return other.id != provider.id &&
                      tokenOf(tools_.online.storedKey(other.id)) == token;
           });
}

QString ProviderConnections::notAKeyLine(const ProviderEntry &provider) {
    return localized("Hai copiato qualcosa che non sembra una chiave: copia la chiave di %1 (%2).",
                     "That doesn't look like a key: copy the %1 key (%2).")
        .arg(provider.name, provider.keyHint);
}

void ProviderConnections::enable(const QString &provider,
                                 const std::optional<QStringList> &models) {
    // The settings hold one map for all providers. It is read, changed in one entry and written
    // back whole, so the others keep their models.
    StringLists all = tools_.online.settings.freeModels();
    if (models)
        all[provider] = *models;
    else
        all.remove(provider);
    tools_.online.settings.setFreeModels(all);
    // GuidedSetup reads this status to decide which providers still need a card.
    tools_.health.setStatus({BrainTarget::Kind::free, provider},
                            {models ? BrainStatus::State::ready : BrainStatus::State::missing});
}

void ProviderConnections::setNote(const QString &provider, const QString &note) {
    BrainsState::Notes notes = tools_.io.model().brains().providerNotes();
    // An empty note is removed, not stored, so that readers with a default text get their default.
    if (note.isEmpty())
        notes.remove(provider);
    else
        notes[provider] = note;
    tools_.io.model().brains().setProviderNotes(notes);
}

} // namespace vebo
