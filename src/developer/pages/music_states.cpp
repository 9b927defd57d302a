/*
 * Fills the music part of the model with made-up songs and lists the states to picture with them.
 * The set-up functions go into the table as they are, and pageState opens a page after them; the
 * wings entries open none. Localized texts are chosen when a set-up runs, so they follow the
 * language of that moment.
 */
#include "developer/pages/named_states.h"

#include <QPainter>

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/music_state.h"

namespace vebo {

static QImage sampleCover() {
    QImage cover(288, 288, QImage::Format_RGB32);
    QLinearGradient sky(0, 0, 0, 288);
    sky.setStops({{0, QColor(12, 74, 110)}, {1, QColor(125, 211, 252)}});
    QPainter painter(&cover);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(cover.rect(), sky);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(254, 243, 199));
    painter.drawEllipse(QPoint(190, 110), 44, 44);
    return cover;
}

// Long names with markup in them, and times past the hour: 7300 s is 2:01:40 and 3700 s is
// 1:01:40.
static void playBadlyNamed(AppModel &model) {
    const QString words = localized("<b>Sinfonia</b> n. 9 in mi minore, dal vivo, ",
                                    "<b>Symphony</b> No. 9 in E minor, recorded live, ");
    model.music().setNowPlaying(NowPlaying{.title = words.repeated(4),
                                           .artist = words.repeated(2),
                                           .album = words.repeated(2),
                                           .duration = 7300,
                                           .position = 3700});
}

// Only title and playing are given, as for a stream without artist or length; the other fields
// keep the defaults of NowPlaying.
static void playRadio(AppModel &model) {
    model.music().setNowPlaying(NowPlaying{.title = "Radio Nord", .playing = true});
}

void playSampleTrack(AppModel &model) {
    // The song was at 58 s of its 294 at positionTime, which is read from the model's own clock.
    model.music().setNowPlaying(NowPlaying{.id = "1",
                                           .title = localized("Vento del Nord", "North Wind"),
                                           .artist = "The Samples",
                                           .album = localized("Inverno", "Winter"),
                                           .playing = true,
                                           .duration = 294,
                                           .position = 58,
                                           .positionTime = model.clock().now()});
    model.music().setNowPlayingArt(sampleCover());
    model.music().setNowPlayingColor("#7dd3fc");
}

std::vector<NamedState> musicStates() {
    using enum NotchPage;
    return {
        {"wings-music-banner",
         [](AppModel &model) {
             // Has to come first, as the banner's text is the line of the song that the model then
             // holds.
             playSampleTrack(model);
             model.music().setMusicBanner(model.music().nowPlaying()->line());
         }},
        {"wings-music-hover",
         [](AppModel &model) {
             playSampleTrack(model);
             model.notch().setHovering(true);
         }},
        {"wings-music-radio", playRadio},
        pageState(home, "music", playSampleTrack),
        pageState(music, "playing", playSampleTrack),
        pageState(music, "long", playBadlyNamed),
        pageState(music, "radio", playRadio),
    };
}

} // namespace vebo
