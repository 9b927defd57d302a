#include <gtest/gtest.h>

#include "brains/online/key_recognition.h"
#include "brains/online/provider_credential.h"
#include "model/providers/provider_catalog.h"

using namespace vebo;

namespace {

const QString account = QString("0123456789abcdef").repeated(2);
const QString cloudflareToken = QString("Ab-9").repeated(10);
const QString geminiKey = "AIza" + QString("x").repeated(34) + "7";

const ProviderEntry &provider(const char *id) {
    return *ProviderCatalog::entry(id);
}

QString idOf(const std::optional<ProviderEntry> &entry) {
    return entry ? entry->id : QString();
}

} // namespace

TEST(KeyRecognition, KnowsTheFormOfEachKey) {
    const struct {
        const char *provider;
        QString text;
        bool isKey;
    } cases[] = {
        {"gemini", ' ' + geminiKey + '\n', true},
        {"gemini", geminiKey + 'x', false},
        {"cloudflare", account + ':' + cloudflareToken, true},
        {"cloudflare", cloudflareToken, true},
        {"cloudflare", "cfat_" + cloudflareToken + "0a1b2c3d", true},
        {"requesty", "rqsty-sk-" + QString("a+/9").repeated(9) + "==", true},
        {"cloudflare", account, false},
        {"requesty", QString("k").repeated(399), true},
        {"requesty", QString("k").repeated(400), false},
        {"kilo", "a text of twenty letters", false},
        {"kilo", "atextoftwentyletters", true},
        {"kilo", "", false},
    };
    for (const auto &[id, text, isKey] : cases)
        EXPECT_EQ(ProviderCatalog::looksLikeKey(text, provider(id)), isKey) << qPrintable(text);
    EXPECT_EQ(ProviderCatalog::providerOfKey(geminiKey), &provider("gemini"));
    EXPECT_EQ(ProviderCatalog::providerOfKey(account), nullptr);
}

TEST(KeyRecognition, TellsTokensFromOtherTexts) {
    const struct {
        QString text;
        bool isToken;
    } cases[] = {
        {" abcdefghijklmno1 ", true},        {"abcdefghijklmn1", false},
        {"abcdefghijklmnopqrst", false},     {"1234567890123456", false},
        {"https://example.com/1", false},    {"abcdefgh ijklmno1", false},
        {"abcdefgh\nijklmno1", false},       {"abcdefgh;ijklmno1", false},
        {QString("a1").repeated(200), true}, {QString("a1").repeated(200) + 'a', false},
    };
    for (const auto &[text, isToken] : cases)
        EXPECT_EQ(ProviderCatalog::isTokenLike(text), isToken) << qPrintable(text);
}

TEST(KeyRecognition, FindsTheProviderThatACopiedTextBelongsTo) {
    const auto candidate = [](const QString &text, const char *current,
                              const QList<ProviderEntry> &queue) {
        return idOf(ProviderCatalog::setupCandidate(text, provider(current), queue));
    };
    EXPECT_EQ(candidate(geminiKey, "groq", {provider("groq"), provider("gemini")}), "gemini");
    EXPECT_EQ(candidate(geminiKey, "groq", {provider("groq")}), "groq");
    EXPECT_EQ(candidate(account, "cloudflare", {}), "cloudflare");
    EXPECT_EQ(candidate(account + ' ' + cloudflareToken, "cloudflare", {}), "cloudflare");
    EXPECT_EQ(candidate(account + ' ' + cloudflareToken, "groq", {}), "");
}

TEST(KeyRecognition, KnowsTheSecretsOfOtherServices) {
    for (const char *text : {"ghp_0123456789abcdef", " sk-ant-api03-x", "eyJhbGciOi", "AKIA0123"})
        EXPECT_TRUE(ProviderCatalog::isForAnother(text, provider("requesty"))) << text;
    EXPECT_TRUE(ProviderCatalog::isForAnother(geminiKey, provider("requesty")));
    EXPECT_FALSE(ProviderCatalog::isForAnother(geminiKey, provider("gemini")));
    EXPECT_FALSE(ProviderCatalog::isForAnother(cloudflareToken, provider("cloudflare")));
}

TEST(ProviderCredential, PutsKeysWhereTheProviderWantsThem) {
    const auto from = [](const char *id, const QString &key) {
        return ProviderCredential::from(provider(id), key);
    };
    EXPECT_EQ(from("groq", "k"), (ProviderCredential{provider("groq").baseURL, "k"}));
    EXPECT_EQ(from("ovh", "k"), (ProviderCredential{provider("ovh").baseURL, ""}));
    const auto cloudflare = from("cloudflare", account + ':' + cloudflareToken);
    ASSERT_TRUE(cloudflare);
    EXPECT_TRUE(cloudflare->baseURL.endsWith("/accounts/" + account + "/ai/v1"));
    EXPECT_EQ(cloudflare->token, cloudflareToken);
    EXPECT_EQ(from("cloudflare", cloudflareToken), std::nullopt);
    EXPECT_EQ(from("groq", "k\r\nX-Other: 1"), std::nullopt);
}

TEST(AccountTokenPair, TakesItsHalvesInAnyOrder) {
    const QString joined = account + ":token";
    AccountTokenPair tokenFirst;
    EXPECT_EQ(tokenFirst.take(" token "), std::nullopt);
    EXPECT_EQ(tokenFirst.take(account.toUpper()), joined);
    AccountTokenPair accountFirst;
    EXPECT_EQ(accountFirst.take(account), std::nullopt);
    EXPECT_EQ(accountFirst.take("token"), joined);
    EXPECT_EQ(AccountTokenPair().take(account + "\ntoken"), joined);
}
