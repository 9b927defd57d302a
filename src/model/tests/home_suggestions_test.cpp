/*
 * Checks which three suggestions fit a moment, what a tap on one says, and how the brains are
 * summed up in a badge. The cases fix an order of precedence: the set-up where there is no upper
 * brain, then the question about running jobs, then the morning briefing, then music, weather and
 * the showing. The first three that apply are kept.
 */
#include <gtest/gtest.h>

#include "model/notch/home_suggestions.h"

using namespace vebo;

namespace {

QStringList texts(const HomeSuggestions::Context &context, Language language = Language::english) {
    QStringList texts;
    // pick is found through the namespace of its argument's type, as nothing here names it.
    for (const HomeSuggestion &suggestion : pick(context, language))
        texts += suggestion.text;
    return texts;
}

TEST(HomeSuggestions, FitTheMoment) {
    const QStringList always{"Play some music", "What's the weather?", "Show me how…"};
    const QStringList morning{"Briefing", "Play some music", "What's the weather?"};
    EXPECT_EQ(texts({.hour = 15, .hasUpperBrain = true}), always);
    EXPECT_EQ(texts({.hour = 9, .hasUpperBrain = true, .briefedToday = true}), always);
    // A count below zero means no running job. The briefing is offered from 5 through 11, so not
    // yet at 4.
    EXPECT_EQ(texts({.hour = 4, .running = -1, .hasUpperBrain = true}), always);
    EXPECT_EQ(texts({.hour = 5, .hasUpperBrain = true}), morning);
    EXPECT_EQ(texts({.hour = 11, .hasUpperBrain = true}), morning);
    EXPECT_EQ(texts({.hour = 12, .hasUpperBrain = true}), always);
    // The set-up and the running job take two places, so the briefing just fits and music drops
    // out.
    EXPECT_EQ(texts({.hour = 8, .running = 1}),
              QStringList({"Set up brains", "How are they doing?", "Briefing"}));
    EXPECT_EQ(texts({.hour = 20}, Language::italian),
              QStringList({"Configura i cervelli", "Metti un po' di musica", "Che tempo fa?"}));
}

TEST(HomeSuggestions, SayWhatATapAsksFor) {
    const auto suggestions = HomeSuggestions::pick({.running = 2}, Language::italian);
    EXPECT_EQ(suggestions[0].utterance, "");
    // Second, since the missing upper brain puts the set-up first.
    EXPECT_EQ(suggestions[1].utterance, "a che punto sono?");
}

TEST(HomeSuggestions, SumUpTheBrains) {
    using Badge = HomeSuggestions::Badge;
    EXPECT_EQ(HomeSuggestions::badge(true, true, 2, Language::english),
              Badge("Claude · Codex · 2 free", true));
    EXPECT_EQ(HomeSuggestions::badge(false, true, 2, Language::italian),
              Badge("Codex · 2 gratis", true));
    EXPECT_EQ(HomeSuggestions::badge(true, false, 0, Language::italian), Badge("Claude", true));
    EXPECT_EQ(HomeSuggestions::badge(false, false, 0, Language::english),
              Badge("Local only · set up", false));
    EXPECT_EQ(HomeSuggestions::badge(false, false, 0, Language::italian),
              Badge("Solo locale · configura", false));
}

} // namespace
