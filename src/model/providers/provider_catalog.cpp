/*
 * Answers questions about the provider table: the order for setting up, the order for each lane,
 * one entry by its identifier, and whether a region is protected. Entries come from all(), and
 * laneOrder() names them by identifier only, so both must use the same spelling.
 */
#include "model/providers/provider_catalog.h"

#include <QSet>
#include <QTimeZone>

namespace vebo::ProviderCatalog {

QList<ProviderEntry> setupOrder() {
    // A copy, because the shared list is constant.
    QList<ProviderEntry> entries = all();
    std::ranges::sort(entries, {}, [](const ProviderEntry &entry) {
        // Compared from left to right: the ease in the order of its enumerators, then more tokens
        // first through the minus sign, then `order`. OpenRouter and Requesty both have login and
        // 200,000 tokens, so 6 against 10 puts OpenRouter first. Kilo comes before OVHcloud, with
        // 1,000,000 tokens against 150,000, although its `order` is higher.
        return std::tuple(entry.setup, -entry.dailyTokens, entry.order);
    });
    return entries;
}

const QStringList &laneOrder(Lane lane) {
    static const QMap<Lane, QStringList> orders{
        {Lane::quick,
         {"groq", "cloudflare", "gemini", "lightning", "nararouter", "zai", "openrouter", "vercel",
          "requesty", "unorouter", "kilo", "ovh"}},
        {Lane::vision,
         {"gemini", "groq", "lightning", "cloudflare", "openrouter", "zai", "vercel", "ollamacloud",
          "ovh"}},
        {Lane::think,
         {"groq", "gemini", "nararouter", "lightning", "cloudflare", "openrouter", "zai",
          "requesty", "unorouter", "vercel", "ollamacloud", "kilo", "ovh"}},
        {Lane::longText,
         {"gemini", "lightning", "openrouter", "zai", "cloudflare", "vercel", "ollamacloud",
          "ovh"}},
    };
    // There is no check for a missing lane: a new enumerator of Lane needs a row above, or this
    // reads past the end.
    return *orders.find(lane);
}

const ProviderEntry *entry(const QString &id) {
    const auto found = std::ranges::find(all(), id, &ProviderEntry::id);
    return found == all().end() ? nullptr : &*found;
}

bool isProtectedRegion(const QString &region) {
    static const QSet<QString> regions{"AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR",
                                       "DE", "GR", "HU", "IE", "IT", "LV", "LT", "LU", "MT", "NL",
                                       "PL", "PT", "RO", "SK", "SI", "ES", "SE", "GB", "CH"};
    // Two-letter codes in either case match; an empty code gives false.
    return regions.contains(region.toUpper());
}

bool livesInProtectedRegion(const QLocale &locale, const QByteArray &timeZone) {
    // Both must agree: an Italian locale with the time zone of New York gives false. So does a
    // time zone without a territory, such as UTC.
    return isProtectedRegion(QLocale::territoryToCode(locale.territory())) &&
           isProtectedRegion(QLocale::territoryToCode(QTimeZone(timeZone).territory()));
}

} // namespace vebo::ProviderCatalog
