#include <gtest/gtest.h>

#include "language/spoken_moments.h"

namespace vebo {

static const QDateTime thursday({2026, 3, 5}, {12, 0});

TEST(SpokenMoments, ContradictWhatIsForAnotherTime) {
    const struct {
        const char *said, *when;
        bool isOther;
    } cases[] = {
        {"wake me at 7", "07:00", false},
        {"wake me at 7", "2026-03-06 03:00", true},
        {"be up at 7 tomorrow", "2026-03-13 07:00", true},
        {"yoga on Friday", "2026-03-13 18:00", false},
        {"dinner at quarter to six tonight", "5:45", false},
        {"stasera alle 8, e alle 10 le gocce", "20:00", false},
        {"an hour before the five o'clock train", "16:00", false},
        {"take 2 tablets", "09:00", false},
        {"sei un grande", "09:00", false},
    };
    for (const auto &[said, when, isOther] : cases)
        EXPECT_EQ(SpokenMoments(said, thursday).contradict(*When::of(when, thursday)), isOther)
            << said;
    const std::tuple<const char *, int, bool> lengths[] = {
        {"5 minutes", 300, false},
        {"5 minutes", 3600, true},
        {"no, make it 30", 30, true},
        {"no, make it 30", 1800, false},
        {"give it ten more minutes", 600, false},
        {"in an hour, so ring ten minutes before", 3000, false},
    };
    for (const auto &[said, seconds, isOther] : lengths)
        EXPECT_EQ(SpokenMoments(said, thursday).contradict(seconds), isOther) << said << seconds;
}

TEST(SpokenMoments, TellTheSameHoweverItIsSaid) {
    const SpokenMoments told(R"(reminders {"title": "bread", "due": "2026-03-06 18:30"})",
                             thursday);
    const std::pair<const char *, const char *> cases[] = {
        {"the bread tomorrow at half past six", "tomorrow at half past six"},
        {"the bread tomorrow evening", "tomorrow evening"},
        {"the bread at 7 and the milk at 9", "7"},
        {"the bread tomorrow morning", ""},
        {"the bread on Saturday", ""},
        {"the bread on the 14th", ""},
        {"the bread for two hours", ""},
    };
    for (const auto &[text, same] : cases)
        EXPECT_EQ(told.toldIn(text).join(' '), same) << text;
}

} // namespace vebo
