/*
 * Remembers how targets failed and judges from that whether one may be asked at a given time.
 * Outcomes come in through succeeded() and failed(), which set or clear rests per model, per
 * provider and for silence. Silence is kept apart: isUsable() ignores it, so whoever cares must
 * ask isSilent() as well. Everything lives in memory, and the caller passes in the current time
 * and the token ledger.
 */
#include "brains/online/brain_resilience.h"

#include "brains/online/key_recognition.h"
#include "brains/online/openai_protocol.h"
#include "brains/online/token_ledger.h"
#include "model/providers/provider_catalog.h"

namespace vebo {

namespace {

constexpr milliseconds refusedModelRests = 10min;
constexpr milliseconds failingProviderRests = 1min;
constexpr int toleratedFailures = 4;

/// 15 seconds, then 30, 60, and 2 minutes from then on.
milliseconds silentRest(int silences) {
    // The count is that of earlier silences: 0 gives 15 s, 1 gives 30 s, 3 gives 120 s. Capping
    // the shift at 4 keeps it from overflowing, and the 240 s it would give are cut to 2 minutes.
    return std::min<milliseconds>(15s * (1 << std::min(silences, 4)), 2min);
}

/// 3 seconds, then 6, 12, … 384, and 10 minutes from then on.
milliseconds backOff(int strikes) {
    return strikes > 7 ? milliseconds(10min) : milliseconds(3s) * (1 << strikes);
}

bool isWithinQuota(const ProviderEntry &entry, const BrainTarget &target, QDate today,
                   const TokenLedger &ledger) {
    // An answer's tokens are known only afterwards, so the last few are left alone.
    const auto isNear = [](qint64 used, std::optional<int> limit) {
        // With a limit of 100,000 tokens a target is left alone from 97,000 on. Without a limit it
        // is never near.
        return limit && double(used) >= 0.97 * *limit;
    };
    const auto [tokens, requests] = ledger.usedOf(entry.id, today);
    // Requests, unlike tokens, are known beforehand, so their limit may be used up to the last
    // one.
    return !isNear(ledger.tokens(target, today), entry.quota.tokensPerModelPerDay) &&
           !isNear(tokens, entry.quota.tokensPerDay) &&
           !(entry.quota.requestsPerDay && requests >= *entry.quota.requestsPerDay);
}

} // namespace

void BrainResilience::succeeded(const BrainTarget &target, Lane lane) {
    noteAnswer(target.providerKey());
    models_.remove(target.key());
    refused_.remove(target.key());
    providers_.remove(target.providerKey());
    if (target.kind == BrainTarget::Kind::free)
        lastGood_[lane] = target.provider;
}

void BrainResilience::failed(const BrainTarget &target, const UpperError &error,
                             const QString &question, const QDateTime &now) {
    const QString model = target.key(), provider = target.providerKey();
    const auto rest = [&](milliseconds time) { models_[model].until = now.addMSecs(time.count()); };
    // Silence returns before noteAnswer(), because every other failure proves that something was
    // heard.
    if (error.kind == UpperError::Kind::silent) { // by its own fault or that of the whole network
        silent_.insert(provider);
        // The count is raised after use, so the first silence rests for 15 seconds.
        silences_[provider].until =
            now.addMSecs(silentRest(silences_[provider].failures++).count());
        return;
    }
    noteAnswer(provider);
    // A rejected key bars a free provider until keyChanged(). Other kinds have no key here that
    // could be replaced, so they rest for a minute.
    if (OpenAIProtocol::isKeyRejected(error.status, error.message)) {
        if (target.kind != BrainTarget::Kind::free)
            letProviderRest(provider, now);
        else if (ProviderCatalog::isKeyless(provider)) // this model is no longer free
            rest(refusedModelRests);
        else
            badKeys_.insert(provider);
        return;
    }
    switch (error.status) {
    case 400:
    case 403: // what it says against, or that it is no longer free
    case 413:
    case 422: // the model may well answer another question
        // The default makes a first refusal look like a repeated one, so it brings no rest.
        // Refusing A and then B rests the model for 10 minutes; refusing A twice does not.
        if (refused_.value(model, question) != question)
            rest(refusedModelRests);
        refused_[model] = question;
        break;
    case 404: // it's gone
        rest(refusedModelRests);
        break;
    case 429:
    case 529: // too many ask it
        // The server's own wish is followed for up to an hour. Without one the first strike rests
        // for 3 seconds, and strikes are counted in both cases.
        rest(error.retryAfter ? std::min(*error.retryAfter, milliseconds(1h))
                              : backOff(models_[model].failures));
        ++models_[model].failures;
        break;
    default:
        // The fifth failure without a success in between rests the whole provider, and its count
        // starts again from 0.
        if (++providers_[provider].failures > toleratedFailures)
            letProviderRest(provider, now);
    }
}

void BrainResilience::noteAnswer(const QString &provider) {
    // Several silent providers point to the network, so one sign of life frees them all. A single
    // one is freed only by its own answer.
    if (silent_.size() > 1) // the network is back
        silences_.clear();
    silent_.clear();
    silences_.remove(provider);
}

bool BrainResilience::isSilent(const BrainTarget &target, const QDateTime &now) const {
    return silences_.value(target.providerKey()).until > now;
}

QDateTime BrainResilience::restsUntil(const BrainTarget &target) const {
    const QString provider = target.providerKey();
    // Missing entries yield 1970, so a target without any rest comes out as long past. Bad keys
    // and daily quotas are not considered here.
    return std::max({providers_.value(provider).until, models_.value(target.key()).until,
                     silences_.value(provider).until});
}

void BrainResilience::letProviderRest(const QString &provider, const QDateTime &now) {
    providers_[provider] = {0, now.addMSecs(failingProviderRests.count())};
}

void BrainResilience::keyChanged(const QString &provider) {
    badKeys_.remove(provider);
    providers_.remove(provider);
    silences_.remove(provider);
    // The prefix must match what BrainTarget::key() builds. The closing slash keeps a provider
    // from matching another whose name merely starts the same.
    const QString prefix = "free/" + provider + '/';
    models_.removeIf([&](const std::pair<const QString &, Rest &> &model) {
        return model.first.startsWith(prefix);
    });
}

bool BrainResilience::isUsable(const BrainTarget &target, const QDateTime &now,
                               const TokenLedger &ledger) const {
    const QString provider = target.providerKey();
    if (hasBadKey(target) || providers_.value(provider).until > now ||
        models_.value(target.key()).until > now)
        return false;
    if (target.kind != BrainTarget::Kind::free)
        return true;
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    // A provider that the catalogue doesn't know has no quota to exceed.
    return !entry || isWithinQuota(*entry, target, now.date(), ledger);
}

} // namespace vebo
