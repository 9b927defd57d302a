/*
 * Checks the provider catalog: the order in which providers are offered, the ones asked for each
 * lane, and the regions taken as protected.
 */
#include "model/providers/provider_catalog.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

QStringList ids(const QList<ProviderEntry> &entries) {
    QStringList ids;
    for (const ProviderEntry &entry : entries)
        ids.append(entry.id);
    return ids;
}

} // namespace

TEST(ProviderCatalog, ListsTheEasiestProvidersFirst) {
    EXPECT_EQ(
        ids(ProviderCatalog::setupOrder()),
        QStringList({"kilo", "ovh", "gemini", "groq", "zai", "unorouter", "vercel", "openrouter",
                     "requesty", "ollamacloud", "nararouter", "cloudflare", "lightning"}));
    EXPECT_EQ(ProviderCatalog::entry("groq")->name, "Groq");
    // Ids are matched by case, and an unknown one gives a null pointer, so look before using the
    // entry.
    EXPECT_EQ(ProviderCatalog::entry("Groq"), nullptr);
}

TEST(ProviderCatalog, AsksExactlyTheProvidersThatServeALane) {
    for (const Lane lane : enumValues<Lane>) {
        QStringList served, asked = ProviderCatalog::laneOrder(lane);
        for (const ProviderEntry &entry : ProviderCatalog::all())
            if (entry.lanes.contains(lane))
                served.append(entry.id);
        // Only the members matter here, not their order. Sorted lists still differ if a provider
        // is missing, does not serve the lane or is named twice.
        served.sort();
        asked.sort();
        EXPECT_EQ(asked, served) << qPrintable(laneName(lane));
    }
}

TEST(ProviderCatalog, KnowsWhereTheLawForbidsTraining) {
    // “ch” shows that small letters count as well.
    for (const char *region : {"IT", "GB", "ch"})
        EXPECT_TRUE(ProviderCatalog::isProtectedRegion(region)) << region;
    for (const char *region : {"US", "NO", ""})
        EXPECT_FALSE(ProviderCatalog::isProtectedRegion(region)) << region;
}

TEST(ProviderCatalog, TrustsARegionOnlyWhenLanguageAndTimeZoneAgree) {
    // Agreeing means that both point to protected regions, not to the same one: en_GB in Rome
    // passes, en_US in Rome does not. UTC names no region, so it fails even with it_IT.
    const struct {
        const char *locale, *timeZone;
        bool isProtected;
    } cases[] = {{"it_IT", "Europe/Rome", true},   {"en_GB", "Europe/Rome", true},
                 {"en_GB", "Asia/Kolkata", false}, {"es_ES", "America/Lima", false},
                 {"en_US", "Europe/Rome", false},  {"it_IT", "UTC", false}};
    for (const auto &[locale, timeZone, isProtected] : cases)
        EXPECT_EQ(ProviderCatalog::livesInProtectedRegion(QLocale(locale), timeZone), isProtected)
            << locale << ' ' << timeZone;
}
