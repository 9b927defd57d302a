#include "brains/online/model_pick.h"

#include <gtest/gtest.h>

#include "model/providers/provider_catalog.h"

using namespace vebo;

/// The best model of the first pattern that any matches, or an empty text.
static QString chosenOf(const QStringList &patterns, const QStringList &available) {
    const ProviderEntry provider{.lanes = {{Lane::quick, {patterns, ""}}}};
    return ProviderCatalog::models(Lane::quick, provider, available, 1).first();
}

TEST(ModelPick, MatchesPatterns) {
    const struct {
        QString name, pattern;
        bool matches;
    } cases[] = {
        {"gemini-2.5-flash-lite", "gemini-*-flash-lite", true},
        {"gemini-2.5-flash-lite", "gemini-*-flash", false},
        {"my-qwen3-vl", "*qwen3*", true},
        {"a/nemotron-3-super-x:free", "*nemotron*super*:free", true},
        {"a/super-nemotron:free", "*nemotron*super*:free", false},
        {"a", "a", true},
        {"ab", "a", false},
        {"a", "a*a", false},
    };
    for (const auto &[name, pattern, matches] : cases)
        EXPECT_EQ(chosenOf({pattern}, {name}) == name, matches) << qPrintable(name + ' ' + pattern);
}

TEST(ModelPick, TakesTheNewestFinishedModel) {
    const struct {
        QStringList patterns, available;
        QString chosen;
    } cases[] = {
        {{"gemini-*"},
         {"models/gemini-2.0-flash", "models/gemini-2.5-flash", "gemini-3-flash-preview",
          "gemini-embedding-9", "gemini-9-native-audio", "gemini-9-Live"},
         "gemini-2.5-flash"},
        {{"none", "*b"}, {"a", "x-b", "b"}, "b"},
        {{"m-*"}, {"m-3.5-32b", "m-3-32b"}, "m-3-32b"},
        {{"m-*"}, {"m-1-expert", "m-1-longer-name"}, "m-1-longer-name"},
        {{"m-*"}, {}, ""},
    };
    for (const auto &[patterns, available, chosen] : cases)
        EXPECT_EQ(chosenOf(patterns, available), chosen);
}

TEST(ModelPick, GathersSeveralModelsForALane) {
    const ProviderEntry &groq = *ProviderCatalog::entry("groq");
    const QStringList available{"llama-3.1-8b-instant", "qwen/qwen3-32b", "openai/gpt-oss-120b",
                                "openai/gpt-oss-20b", "whisper-large"};
    EXPECT_EQ(ProviderCatalog::models(Lane::quick, groq, available, 3),
              QStringList({"openai/gpt-oss-20b", "qwen/qwen3-32b", "llama-3.1-8b-instant"}));
    EXPECT_EQ(ProviderCatalog::models(Lane::quick, groq, {"other"}, 3),
              QStringList("openai/gpt-oss-20b"));
    EXPECT_EQ(ProviderCatalog::models(Lane::longText, groq, available, 3), QStringList());
    EXPECT_EQ(ProviderCatalog::probeModels(groq, {}, 3),
              QStringList({"openai/gpt-oss-20b", "openai/gpt-oss-120b"}));
    // Both patterns fit the only model; it is taken once.
    EXPECT_EQ(ProviderCatalog::models(Lane::vision, groq, {"qwen/qwen3-32b"}, 3),
              QStringList("qwen/qwen3-32b"));
}
