/*
 * Plays the pet's scenes, ring lights and greetings one after another, each with a caption, as the
 * environment variable asks. run() reads the wishes and calls the play functions in a fixed order;
 * these change the model or the controller, then let watch() or film() save pictures while time
 * passes. What they put into the model, such as a track, a toast or an alarm, they take back or
 * clear before they end. When pictures are being captured, the app quits after the last one.
 */
#include "developer/pet_preview.h"

#include <QCoreApplication>

#include "developer/debug_snapshot.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"
#include "ui/pet/pet_stage_controller.h"
#include "ui/pet/pet_stage_window.h"

namespace vebo {

/// Its name and what brings it about.
static QString describe(PetSceneKind kind) {
    // The notes are found by the value of the kind, so they must keep the order of the enum. One
    // too few would leave a null pointer at the end.
    constexpr std::array<const char *, enumCount<PetSceneKind>> notes{
        "the panel closes",           "an agent edits files", "an agent runs a command",
        "an agent reads or searches", "a job is done",        "a job failed",
        "an agent waits for you",     "a timer goes off",     "a new track starts",
        "10 minutes of quiet"};
    return enumName(kind) + " — " + notes[size_t(kind)];
}

static QString describe(PetRingKind kind) {
    constexpr std::array<const char *, enumCount<PetRingKind>> notes{
        "an alarm ringing", "an agent wants to use a tool", "an agent asks you something",
        "a job failed, not seen yet", "a job finished, not seen yet"};
    return enumName(kind) + " — " + notes[size_t(kind)];
}

static Toast toastOf(const NowPlaying &track) {
    return {.text = track.line(), .symbol = "music.note"};
}

// run() uses the other members, so running_ has to be declared after them: members are initialised
// in the order of their declaration, not of this list. An unset variable gives a single empty
// wish.
PetPreview::PetPreview(AppModel &model, PetStageController &pet, PetStageWindow &stage,
                       QQuickWindow &notch)
    : model_(model)
    , clock_(model.clock())
    , pet_(pet)
    , stage_(stage)
    , notch_(notch)
    , isCapturing_(DebugSnapshot::directory().has_value())
    , track_{.id = "vebo-preview",
             .title = "Low Tide",
             .artist = "Ada Brill",
             .album = "Harbour Lights",
             .playing = true,
             .duration = 294,
             .position = 58,
             .positionTime = clock_.now()}
    , running_(run(qEnvironmentVariable("VEBO_PET_SCENE").split(','))) {}

// The wishes are taken by value, as are the names and captions below, because a coroutine may go
// on after the caller's temporaries are gone.
Task<> PetPreview::run(QStringList wishes) {
    if (isCapturing_)
        pet_.drawOccluder();
    co_await clock_.pause(isCapturing_ ? 2500ms : 5s);
    const bool isAll = wishes.contains("all");
    QList<PetSceneKind> scenes;
    if (isAll)
        scenes = {enumValues<PetSceneKind>.begin(), enumValues<PetSceneKind>.end()};
    // Words such as "rings" name no scene and add nothing here. A scene named beside "all" is
    // added again: "all,whirl" plays the whirl twice.
    for (const QString &wish : wishes)
        if (const auto kind = enumFromName<PetSceneKind>(wish))
            scenes += *kind;
    // The music is played just along with scenes, and has no wish of its own.
    if (!scenes.isEmpty()) {
        co_await playScenes(scenes);
        co_await playMusic();
    }
    if (isAll || wishes.contains("rings"))
        co_await playRings();
    if (isAll || wishes.contains("presence"))
        co_await playPresence();
    pet_.setCaption({});
    if (isCapturing_)
        QCoreApplication::quit();
}

Task<> PetPreview::playScenes(QList<PetSceneKind> scenes) {
    const auto caption = [&](qsizetype index) {
        return QString("%1/%2 · ").arg(index + 1).arg(scenes.size()) + describe(scenes[index]);
    };
    for (qsizetype index = 0; index < scenes.size(); ++index)
        co_await preview(scenes[index], enumName(scenes[index]), caption(index));
    // The second round plays the scenes beside a toast, which is shown anew for each: it lasts 30
    // seconds, and watch() may take more than 20. A pet left behind by the panel is played in the
    // first round alone.
    for (qsizetype index = 0; index < scenes.size(); ++index) {
        if (scenes[index] == PetSceneKind::leftBehind)
            continue;
        model_.notch().showToast(toastOf(track_), 30s);
        co_await clock_.pause(600ms);
        co_await preview(scenes[index], "beside-" + enumName(scenes[index]),
                         "beside · " + caption(index));
    }
    model_.notch().setToast({});
}

Task<> PetPreview::playMusic() {
    // Kept so that what was really playing can be put back after the invented track.
    const std::optional<NowPlaying> before = model_.music().nowPlaying();
    model_.music().setNowPlaying(track_);
    co_await clock_.pause(1s);
    pet_.setCaption("music · a new track starts: its title under the notch, Vebo beside it");
    // No scene is asked for here; watch() follows what the banner sets off, if anything.
    model_.music().setMusicBanner(track_.line());
    co_await watch("music-groove");
    model_.music().setMusicBanner({});
    co_await preview(PetSceneKind::whirl, "music-whirl",
                     "music · an agent runs a command beside the player");
    model_.music().setNowPlaying(before);
}

Task<> PetPreview::playRings() {
    const std::optional<NowPlaying> before = model_.music().nowPlaying();
    model_.music().setNowPlaying(track_);
    co_await clock_.pause(1s);
    co_await showRing(PetRingKind::permission, "music-ring",
                      "music · ring light round the notch, over the player");
    model_.music().setNowPlaying(before);
    for (const PetRingKind kind : enumValues<PetRingKind>) {
        // These two lights are shown round a notch that holds a toast, which then stays until the
        // end of the loop or its 30 seconds.
        if (kind == PetRingKind::failed || kind == PetRingKind::finished)
            model_.notch().showToast(toastOf(track_), 30s);
        co_await showRing(kind, "ring-" + enumName(kind), "ring light · " + describe(kind));
    }
    model_.notch().setToast({});
}

Task<> PetPreview::playPresence() {
    pet_.setCaption("away · an alarm rings while nobody's at the computer: the light shows it");
    // The alarm rings before the user is marked as away, and goes on until the return has been
    // watched, so that something has waited for them.
    model_.everyday().setAlarmRinging(true);
    model_.voice().setUserAway(true);
    co_await film("presence-away", 60);
    pet_.setCaption("back · the light gives way, the pet greets you with what waited");
    model_.voice().setUserAway(false);
    co_await watch("presence-back");
    model_.everyday().setAlarmRinging(false);
}

Task<> PetPreview::preview(PetSceneKind kind, QString name, QString caption) {
    pet_.setCaption(caption);
    // Most scenes can be played at once. The one that is left behind needs a spot to start from:
    // while capturing it is worked out from the size of the notch, otherwise the panel really
    // opens and closes and the scene follows from that.
    if (kind != PetSceneKind::leftBehind) {
        pet_.play({kind});
    } else if (isCapturing_) {
        const PetEvent spot = leftBehindOn(NotchPage::home, pet_.geometry().notchSize);
        pet_.play({.kind = kind, .from = spot.from, .fromSize = spot.size});
    } else {
        model_.notch().open(NotchPage::home);
        co_await clock_.pause(1800ms);
        model_.notch().collapse();
        co_await clock_.pause(200ms);
    }
    co_await watch(name);
}

Task<> PetPreview::showRing(PetRingKind kind, QString name, QString caption) {
    pet_.setCaption(caption);
    pet_.setPreviewRing(kind);
    // A ring has no end that could be waited for, so it is filmed for 45 frames, some 4.5 seconds,
    // and then taken away.
    co_await film(name, 45);
    pet_.setPreviewRing({});
}

Task<> PetPreview::watch(QString name) {
    const milliseconds start = clock_.uptime();
    int frame = 0;
    // The limit is chosen anew at each turn. A scene has 600 ms to begin; while one plays, up to
    // 20 seconds are allowed. One that ends after 3 seconds brings the limit back to 600 ms, which
    // is past, and the loop stops.
    while (clock_.uptime() - start < (pet_.stage().scene ? 20s : 600ms)) {
        if (pet_.stage().scene)
            save(name, frame++);
        co_await clock_.pause(100ms);
    }
    co_await clock_.pause(1200ms);
}

Task<> PetPreview::film(QString name, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        save(name, frame);
        co_await clock_.pause(100ms);
    }
}

void PetPreview::save(const QString &name, int frame) {
    // Three digits with leading zeros keep the files in order: frame 7 of "ring-failed" becomes
    // "ring-failed-007".
    const QString series = QString("%1-%2").arg(name).arg(frame, 3, 10, QChar('0'));
    // The stage may have no view at the moment, and then just the notch is saved under this
    // number.
    if (stage_.view())
        DebugSnapshot::save(*stage_.view(), model_, "pet-" + series);
    DebugSnapshot::save(notch_, model_, "notch-" + series);
}

} // namespace vebo
