/*
 * Checks the order in which BrainChain asks the brains, and what BrainAvailability counts as
 * private. The helper chain() writes a whole chain as one line, so each expectation shows order,
 * models and effort at once.
 */
#include "brains/online/brain_chain.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

/// "free/groq/m free/gemini/n codex/gpt:high"
QString chain(const BrainChain::Wish &wish, const BrainAvailability &available,
              const QString &unusable = {}) {
    QStringList keys;
    // Compared by the key alone; the effort is added only to the printed text.
    const auto isUsable = [&](const BrainTarget &target) { return target.key() != unusable; };
    for (const BrainTarget &target : BrainChain::targets(wish, available, isUsable))
        keys.append(target.key() + (target.effort.isEmpty() ? "" : ':' + target.effort));
    return keys.join(' ');
}

} // namespace

TEST(BrainChain, AsksEverybodysBestModelFirst) {
    const BrainAvailability two{
        .free = {
            {"gemini", {"gemini-3-flash-lite"}},
            {"groq", {"openai/gpt-oss-20b", "qwen/qwen3-32b", "openai/gpt-oss-120b", "llama"}}}};
    // All but the first two names begin with a space, so that they can be appended directly.
    const QString groq1 = "free/groq/openai/gpt-oss-20b", groq2 = " free/groq/qwen/qwen3-32b",
                  groq3 = " free/groq/openai/gpt-oss-120b",
                  gemini = "free/gemini/gemini-3-flash-lite";
    // Each provider's first model comes before anybody's second one. The model "llama" doesn't
    // appear at all.
    EXPECT_EQ(chain({}, two), groq1 + ' ' + gemini + groq2 + groq3);
    EXPECT_EQ(chain({.lastGood = "gemini"}, two), gemini + ' ' + groq1 + groq2 + groq3);
    // A last good provider that isn't available changes nothing.
    EXPECT_EQ(chain({.lastGood = "kilo"}, two), chain({}, two));
    // Without its first model groq doesn't move its second one up: gemini now leads.
    EXPECT_EQ(chain({}, two, groq1), gemini + groq2 + groq3);
}

TEST(BrainChain, FollowsTheUsersPreference) {
    const BrainAvailability all{.claude = true,
                                .codex = true,
                                .local = true,
                                .free = {{"groq", {}}, {"kilo", {}}, {"ovh", {}}},
                                .cli = {"antigravity", "unknown"}};
    // The empty model lists above still give one model for each provider, here those for thinking.
    // The program "unknown" adds nothing to any chain.
    const QString free = "free/groq/openai/gpt-oss-120b "
                         "free/kilo/nvidia/nemotron-3-ultra-550b-a55b:free free/ovh/gpt-oss-120b";
    // Saver puts the free providers first, pro puts them behind the others, and the local model
    // comes last in both. Where nobody may log, kilo drops out and ovh stays. With nothing
    // available the chain is empty.
    const struct {
        BrainChain::Wish wish;
        BrainAvailability available;
        QString chain;
    } cases[] = {
        {{Lane::think, BrainMode::saver},
         all,
         free + " cli/antigravity/gemini-3.1-pro claude/sonnet codex/gpt-6-astra:low local"},
        {{Lane::think, BrainMode::pro},
         all,
         "claude/opus codex/gpt-6-astra:high cli/antigravity/gemini-3.1-pro " + free + " local"},
        {{Lane::vision, BrainMode::pro},
         all,
         "claude/opus codex/gpt-6-astra:medium free/groq/qwen/qwen3.8-27b "
         "free/ovh/Qwen2.5-VL-72B-Instruct local"},
        {{Lane::longText, BrainMode::saver, {}, Privacy::nobodyWhoLogs},
         all,
         "free/ovh/gpt-oss-120b cli/antigravity/gemini-3.1-pro claude/haiku codex/gpt-6-luna:low "
         "local"},
        {{Lane::think, BrainMode::saver, {}, Privacy::nobodyWhoLogs},
         {.free = {{"kilo", {}}, {"ovh", {}}}},
         "free/ovh/gpt-oss-120b"},
        {{}, {.local = true}, "local"},
        {{}, {}, ""},
    };
    for (const auto &[wish, available, expected] : cases)
        EXPECT_EQ(chain(wish, available), expected);
}

TEST(BrainAvailability, KnowsWhoKeepsPrivateThingsPrivate) {
    // The local model alone doesn't make this true, nor does openrouter. One provider that
    // qualifies is enough, as groq beside openrouter shows.
    EXPECT_FALSE(
        (BrainAvailability{.local = true, .free = {{"openrouter", {}}}}).hasPrivateBrain());
    EXPECT_TRUE((BrainAvailability{.free = {{"openrouter", {}}, {"groq", {}}}}).hasPrivateBrain());
    EXPECT_TRUE((BrainAvailability{.codex = true}).hasPrivateBrain());
}
