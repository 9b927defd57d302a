/*
 * Checks the sizes and places that Notch::layout() and BandMetrics work out from the state of the
 * model. The fixture gives the notch a size of 185 × 32 on a canvas of 720 × 560, and the expected
 * numbers build on these. A test changes music, voice, stealth or the notch itself and then asks
 * for the layout anew. States pile up within a test, so a later expectation often holds against
 * earlier ones still in force.
 */
#include <gtest/gtest.h>

#include "model/app_model.h"
#include "model/notch/band_metrics.h"
#include "model/notch/notch.h"
#include "model/state/music_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

class NotchLayoutTest : public testing::Test {
protected:
    ManualClock clock;
    AppModel model{clock};

    NotchLayoutTest() { model.notch().setSize({185, 32}); }
    NotchLayout layout() const { return model.notch().layout({720, 560}); }
};

} // namespace

TEST_F(NotchLayoutTest, ABodyAloneIsWhatRestAndHoverShow) {
    EXPECT_EQ(layout(), (NotchLayout{.bodySize = {179, 29},
                                     .bottomRadius = 10,
                                     .wingSize = {26, 27},
                                     .dripSize = {28, 20},
                                     .dripTop = 5}));
    model.notch().setHovering(true);
    EXPECT_EQ(layout().bodySize, QSizeF(203, 37));
}

TEST_F(NotchLayoutTest, LittleIsLeftAtRestWhereTheScreenHasNoNotch) {
    model.notch().setRestsThin(true);
    EXPECT_EQ(layout().bodySize.height(), NotchLayout::strip);
    model.notch().setIsCovered(true);
    // Covered, not even the strip is left: the height goes below zero, so whoever uses a layout
    // must cope with a negative one.
    EXPECT_LT(layout().bodySize.height(), 0);
}

TEST_F(NotchLayoutTest, WingsSpreadWithWhatTheyShow) {
    model.music().setNowPlaying(NowPlaying{.playing = true});
    EXPECT_EQ(layout().bodySize, QSizeF(353, 42));
    EXPECT_EQ(layout().wingSpread, 134.5);
    model.notch().setHovering(true);
    EXPECT_EQ(layout().bodySize, QSizeF(469, 42));
    EXPECT_EQ(layout().wingSize, QSizeF(134, 32));
    // Half the notch, a gap of 4 and half a wing: 92.5 + 4 + 134 / 2 = 163.5. The body takes 8
    // more for each wing: 185 + 2 × (134 + 8) = 469.
    EXPECT_EQ(layout().wingSpread, 163.5);

    // Music still plays and the pointer is still there, yet stealth shrinks the wings to 36 and
    // keeps the body just as high as the notch.
    model.stealth().setIsOn(true);
    EXPECT_EQ(layout(), (NotchLayout{.bodySize = {273, 32},
                                     .bottomRadius = 14,
                                     .wingSize = {36, 32},
                                     .wingSpread = 114.5,
                                     .dripSize = {28, 20},
                                     .dripTop = 5,
                                     .shoulders = 12}));
}

TEST_F(NotchLayoutTest, TheDripFitsItsText) {
    // A Toast without text is still a toast, whereas the {} below takes it away.
    model.notch().setToast(Toast());
    EXPECT_EQ(layout().dripSize, QSizeF(120, 34));
    EXPECT_EQ(layout().dripTop, 10);
    model.notch().setToast({});
    model.music().setNowPlaying(NowPlaying{.playing = true});
    EXPECT_FALSE(layout().dripVisible);
    model.music().setMusicBanner("Liked");
    EXPECT_EQ(layout().dripTop, 20);
    model.voice().setIsListening(true);
    EXPECT_EQ(layout().dripText, "Listening…");
    model.voice().setIsDictating(true);
    EXPECT_EQ(layout().dripText, "Dictate…");
    // These are 390 characters, but the drip stops at 520 × 54.
    model.voice().setTranscript(QString("say it again ").repeated(30));
    EXPECT_EQ(layout().dripSize, QSizeF(520, 54));
}

TEST_F(NotchLayoutTest, TheOpenNotchStaysOnItsCanvas) {
    model.notch().open(NotchPage::home);
    EXPECT_EQ(layout().bodySize, QSizeF(620, 280));
    // On a small canvas the body stays 40 below the canvas both ways: 400 - 40 and 300 - 40.
    EXPECT_EQ(model.notch().layout({400, 300}).bodySize, QSizeF(360, 260));
}

TEST_F(NotchLayoutTest, TheBandGrowsWithItsAnswerUpToALimit) {
    StealthBand band;
    EXPECT_EQ(BandMetrics::height(band, 680), 42);
    band.answer = "Cells divide. • First this • then that";
    EXPECT_EQ(BandMetrics::answerLines(band), "Cells divide.\n• First this\n• then that");
    const double threeLines = BandMetrics::height(band, 680);
    band.answer = "Cells divide.";
    EXPECT_GT(threeLines, BandMetrics::height(band, 680) + 20);

    band.answer = QString("long ").repeated(1000);
    band.question = band.answer;
    // Both texts have 5000 characters, yet the band stops at 193. The layout below adds the
    // notch's 32 to that.
    EXPECT_EQ(BandMetrics::height(band, 680), 61 + 116 + 16);
    model.stealth().setBand(band);
    EXPECT_EQ(layout().bodySize, QSizeF(680, 32 + 193));

    EXPECT_EQ(BandMetrics::label(band), "");
    band.topic = "Biology";
    EXPECT_EQ(BandMetrics::label(band), "Biology");
    band.sourceName = "Zoom";
    EXPECT_EQ(BandMetrics::label(band), "Zoom · Biology");
}

TEST_F(NotchLayoutTest, ALineThatReachesTheWingsHasRoomBelowThem) {
    model.notch().setToast(Toast{.text = "Timer set"});
    EXPECT_EQ(layout().dripSize.height(), 34);
    model.notch().setToast(Toast{.text = "I found three files of that name in your documents"});
    EXPECT_EQ(layout().dripSize.height(), 44);
}

TEST_F(NotchLayoutTest, OfAHugeTextOnlyWhatCanBeSeenIsMeasured) {
    const QString text = "first " + QString(2 << 20, 'a') + " last";
    model.voice().setSpeechCaption(text);
    EXPECT_LT(layout().dripText->size(), 5000);
    // A caption keeps its end, where the newest words are, while the answer of a band keeps its
    // beginning.
    EXPECT_TRUE(layout().dripText->endsWith("last"));
    const QString lines = BandMetrics::answerLines({.answer = text});
    EXPECT_LT(lines.size(), 5000);
    EXPECT_TRUE(lines.startsWith("first"));
}
