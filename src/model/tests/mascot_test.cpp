/*
 * Checks which family a provider's name falls into and which colour the mascot takes from its mood
 * and its brain.
 */
#include "model/notch/mascot.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Mascot, ProvidersBelongToBrainFamilies) {
    // Names match whole and by case: “Claude” and “openai2” fall back to cloud instead of the
    // family they resemble.
    const std::pair<const char16_t *, MascotBrain> cases[] = {
        {u"claude", MascotBrain::claude},      {u"codex", MascotBrain::openai},
        {u"openai", MascotBrain::openai},      {u"local", MascotBrain::local},
        {u"gemini-cli", MascotBrain::gemini},  {u"antigravity", MascotBrain::gemini},
        {u"google-free", MascotBrain::gemini}, {u"Claude", MascotBrain::cloud},
        {u"openai2", MascotBrain::cloud},      {u"", MascotBrain::cloud},
    };
    for (const auto &[provider, brain] : cases)
        EXPECT_EQ(mascotBrainOf(provider), brain) << QStringView(provider).toString().toStdString();
}

TEST(Mascot, OnlyThinkingAndSpeakingShowTheBrain) {
    EXPECT_EQ(mascotTint(MascotMood::thinking, MascotBrain::local), 0xA78BFAu);
    EXPECT_EQ(mascotTint(MascotMood::speaking, MascotBrain::cloud), 0x2DD4BFu);
    EXPECT_EQ(mascotTint(MascotMood::thinking, std::nullopt), 0xFFFFFFu);
    // Listening has a colour of its own, so the local brain does not give it the 0xA78BFA of
    // thinking.
    EXPECT_EQ(mascotTint(MascotMood::listening, MascotBrain::local), 0x7DD3FCu);
}
