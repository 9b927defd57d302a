#include "brains/online/brain_resilience.h"

#include "brains/online/token_ledger.h"
#include "model/providers/provider_catalog.h"

namespace vebo {

namespace {

constexpr milliseconds refusedModelRests = 10min;
constexpr milliseconds failingProviderRests = 1min;
constexpr int toleratedFailures = 4;

/// 3 seconds, then 6, 12, … 384, and 10 minutes from then on.
milliseconds backOff(int strikes) {
    return strikes > 7 ? milliseconds(10min) : milliseconds(3s) * (1 << strikes);
}

bool isKeyless(const QString &provider) {
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    return entry && entry->setup == SetupEase::keyless;
}

bool isWithinQuota(const ProviderEntry &entry, const BrainTarget &target, QDate today,
                   const TokenLedger &ledger) {
    // An answer's tokens are known only afterwards, so the last few are left alone.
    const auto isNear = [](qint64 used, std::optional<int> limit) {
        return limit && double(used) >= 0.97 * *limit;
    };
    const auto [tokens, requests] = ledger.usedOf(entry.id, today);
    return !isNear(ledger.tokens(target, today), entry.quota.tokensPerModelPerDay) &&
           !isNear(tokens, entry.quota.tokensPerDay) &&
           !(entry.quota.requestsPerDay && requests >= *entry.quota.requestsPerDay);
}

} // namespace

void BrainResilience::succeeded(const BrainTarget &target, Lane lane) {
    strikes_.remove(target.key());
    serverFailures_.remove(target.providerKey());
    if (target.kind == BrainTarget::Kind::free)
        lastGood_[lane] = target.provider;
}

void BrainResilience::failed(const BrainTarget &target, int status,
                             std::optional<milliseconds> retryAfter, const QDateTime &now) {
    const auto rest = [&](milliseconds time) {
        modelUntil_[target.key()] = now.addMSecs(time.count());
    };
    switch (status) {
    case 400:
    case 404:
    case 422:
        rest(refusedModelRests);
        break;
    case 401:
    case 403:
        if (target.kind != BrainTarget::Kind::free)
            letProviderRest(target.providerKey(), now);
        else if (isKeyless(target.provider)) // this model is no longer free
            rest(refusedModelRests);
        else
            badKeys_.insert(target.provider);
        break;
    case 429:
        rest(retryAfter ? std::min(*retryAfter, milliseconds(1h))
                        : backOff(strikes_[target.key()]));
        ++strikes_[target.key()];
        break;
    default:
        if (++serverFailures_[target.providerKey()] > toleratedFailures)
            letProviderRest(target.providerKey(), now);
    }
}

void BrainResilience::letProviderRest(const QString &provider, const QDateTime &now) {
    providerUntil_[provider] = now.addMSecs(failingProviderRests.count());
    serverFailures_.remove(provider);
}

void BrainResilience::keyChanged(const QString &provider) {
    badKeys_.remove(provider);
    providerUntil_.remove(provider);
    serverFailures_.remove(provider);
    const QString prefix = "free/" + provider + '/';
    modelUntil_.removeIf([&](const std::pair<const QString &, QDateTime &> &model) {
        return model.first.startsWith(prefix);
    });
}

bool BrainResilience::isUsable(const BrainTarget &target, const QDateTime &now,
                               const TokenLedger &ledger) const {
    const QString provider = target.providerKey();
    if (hasBadKey(target) || providerUntil_.value(provider, now) > now ||
        modelUntil_.value(target.key(), now) > now)
        return false;
    if (target.kind != BrainTarget::Kind::free)
        return true;
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    return !entry || isWithinQuota(*entry, target, now.date(), ledger);
}

} // namespace vebo
