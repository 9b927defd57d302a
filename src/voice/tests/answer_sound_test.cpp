/*
 * Feeds made-up loudness to AnswerSound and checks when a stretch of sound counts as an answer. A
 * test plays runs of pieces into one detector, which keeps what it has heard from run to run, so
 * the steps within a test can't be reordered. One test has steady talk in the background, the
 * other near silence.
 */
#include "voice/answer_sound.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

struct Talk {
    float level;
    int pieces;
};

class AnswerSoundTest : public testing::Test {
protected:
    // Every seventh piece has a quarter of the level, so 12 pieces of 0.1 are 11 at 0.1 and one at
    // 0.025.
    void hear(const QList<Talk> &talk) {
        for (const auto &[loudness, pieces] : talk)
            for (int i = 0; i < pieces; ++i) // less between syllables
                sound.hear(AudioBuffer(480, i % 7 == 6 ? loudness / 4 : loudness));
    }
    /// Which of the levels are in the next answer.
    QList<float> answer() {
        // Stays empty both while the sound may go on and when nothing was taken as an answer.
        QList<float> levels;
        if (sound.isOver())
            for (const AudioBuffer &piece : sound.take().pieces)
                if (const float heard = piece.first(); !levels.contains(heard))
                    levels.append(heard);
        return levels;
    }

    static constexpr float nothing = 0.0005F, others = 0.04F, user = 0.1F;
    AnswerSound sound;
};

} // namespace

TEST_F(AnswerSoundTest, IsWhatStandsOutInAFullRoom) {
    hear({{others, 300}});
    sound.expect();
    hear({{user, 12}, {others, 30}});
    EXPECT_TRUE(answer().isEmpty()) << "it may go on";
    hear({{others, 20}});
    EXPECT_TRUE(answer().contains(user)) << "right after the question";
    hear({{others, 60}, {user, 12}, {others, 50}});
    EXPECT_TRUE(answer().contains(user)) << "once more";
    hear({{others * 1.2F, 40}, {others, 60}});
    EXPECT_TRUE(answer().isEmpty()) << "others talk to each other";
    hear({{others * 2, 4}, {others, 60}});
    EXPECT_TRUE(answer().isEmpty()) << "one of them stresses a syllable";
    hear({{user, 12}, {0.065F, 30}, {others, 60}});
    EXPECT_TRUE(answer().isEmpty()) << "“No, I forgot to call them”";
    hear({{others * 2, 4}, {others, 50}, {user, 9}, {others, 60}});
    EXPECT_TRUE(answer().contains(user));
}

TEST_F(AnswerSoundTest, TakesItsTimeInAQuietRoom) {
    hear({{nothing, 200}});
    EXPECT_TRUE(answer().isEmpty());
    // 0.03 is below the background of the other test, but 60 times the 0.0005 of this room, so it
    // belongs to the answer.
    hear({{user, 9}, {nothing, 15}, {0.03F, 8}, {nothing, 60}}); // pauses, and softer words
    const QList<float> all = answer();
    EXPECT_TRUE(all.contains(user) && all.contains(0.03F));
}
