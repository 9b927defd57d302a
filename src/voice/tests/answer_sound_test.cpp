#include "voice/answer_sound.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

struct Talk {
    float level;
    int pieces;
};

/// Which of the levels are in the answer.
QList<float> answerIn(const QList<Talk> &talk) {
    AnswerSound sound;
    for (const auto &[loudness, pieces] : talk)
        for (int i = 0; i < pieces; ++i)
            sound.hear(AudioBuffer(480, i % 7 == 6 ? loudness / 4 : loudness)); // between syllables
    QList<float> levels;
    if (sound.isOver())
        for (const AudioBuffer &piece : sound.take().pieces)
            if (const float heard = piece.first(); !levels.contains(heard))
                levels.append(heard);
    return levels;
}

} // namespace

TEST(AnswerSound, IsWhatStandsOut) {
    constexpr float nothing = 0.0005F;
    constexpr float others = 0.04F;
    constexpr float user = 0.1F;
    EXPECT_TRUE(answerIn({{others, 60}, {user, 20}, {others, 60}}).contains(user));
    EXPECT_TRUE(answerIn({{user, 12}, {others, 60}}).contains(user)) << "right after the question";
    EXPECT_TRUE(answerIn({{others, 60}, {user, 20}, {others, 20}}).isEmpty()) << "it may go on";
    EXPECT_TRUE(answerIn({{others, 50}, {others * 1.2F, 20}, {others, 80}}).isEmpty())
        << "others talk to each other";
    EXPECT_TRUE(answerIn({{nothing, 200}}).isEmpty());
    EXPECT_TRUE(answerIn({{nothing, 30}, {0.03F, 8}, {user, 12}, {nothing, 60}}).contains(0.03F))
        << "con-firm";
    // In a quiet room an answer may have pauses, and softer words.
    const QList<float> all =
        answerIn({{nothing, 30}, {user, 9}, {nothing, 15}, {0.07F, 30}, {nothing, 60}});
    EXPECT_TRUE(all.contains(user) && all.contains(0.07F));
}
