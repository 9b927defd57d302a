#include "ui/tests/shown_view.h"

#include "model/music_actions.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"
#include "ui/music/music_view_model.h"

using namespace vebo;

namespace {

struct AskedMusic : QObject, MusicActions {
    void playPause() override { asked += "play"; }
    void next() override { asked += "next"; }
    void previous() override { asked += "previous"; }
    void seek(double seconds) override { asked += QString::number(seconds); }

    QStringList asked;
};

struct MusicPage : testing::Test {
    MusicPage() {
        Settings::shared().setLocaleID("en-GB");
        view.model.addActions(&music);
        track.positionTime = view.clock.now();
    }
    QString text(const char *name) { return view.item(name).property("text").toString(); }

    ShownView view{"MusicPage { width: 584; height: 170 }"};
    AskedMusic music;
    NowPlaying track{.title = "Snow", .playing = true, .duration = 200, .position = 58};
};

TEST_F(MusicPage, CountsTheSecondsWithoutTheModel) {
    EXPECT_EQ(text("music.title"), "Nothing playing");
    view.model.music().setNowPlaying(track);
    int changes = 0;
    QObject::connect(&view.model.music(), &MusicState::changed, &music, [&] { ++changes; });
    view.clock.advance(3s);
    EXPECT_EQ(text("music.elapsed") + text("music.remaining"), "1:01−2:19");
    view.clock.advance(5min);
    EXPECT_EQ(text("music.elapsed") + text("music.remaining"), "3:20−0:00");
    EXPECT_EQ(changes, 0);

    track.duration = 0;
    view.model.music().setNowPlaying(track);
    EXPECT_FALSE(view.item("music.slider").isVisible());
}

TEST_F(MusicPage, IsWorkedOutAnewForMusicAlone) {
    int refreshes = 0;
    QObject::connect(view.root().findChild<MusicViewModel *>(), &ViewModel::changed,
                     [&] { ++refreshes; });
    view.model.voice().setTranscript("Ciao");
    EXPECT_EQ(refreshes, 0);
    view.model.music().setNowPlaying(track);
    EXPECT_GT(refreshes, 0);
}

TEST_F(MusicPage, SeeksOnceWhenTheSliderIsLetGo) {
    view.model.music().setNowPlaying(track);
    view.draw();
    QQuickItem &slider = view.item("music.slider");
    view.press(slider, {100, 10});
    view.drag(slider, {438, 10});
    view.clock.advance(2s);
    EXPECT_EQ(text("music.elapsed"), "2:30");
    view.release(slider, {438, 10});
    for (const char *key : {"music.previous", "music.playPause", "music.next"})
        view.tap(view.item(key));
    EXPECT_EQ(music.asked, QStringList({"150", "previous", "play", "next"}));
}

} // namespace
