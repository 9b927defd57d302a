#pragma once

#include <QQuickWindow>

#include "model/app_model.h"
#include "model/notch/notch_page.h"

namespace vebo {

class DetailsWindow;

/// What a developer makes the running program do by environment variables. Each works by itself.
///
///     VEBO_PAGE=settings      opens the notch on a page and keeps it open
///     VEBO_ONBOARDING_STEP=2  with VEBO_PAGE=onboarding, at that step, counted from 0
///     VEBO_SETUPTEST=1        starts the guided set-up of the providers, which opens no browser
///     VEBO_COMMAND="che ore sono | volume 30"    says this to Vebo, one after the other
///     VEBO_SNAPSHOT_DIR=…     writes a picture of the notch, and of the details window while that
///                             is open, every 2 seconds for 3 minutes
///     VEBO_MUSICTEST=calm, VEBO_MUSIC_PLAYLISTS=1    see MusicSelfTest
///     VEBO_FPS=1              see FrameRateProbe
class DeveloperHooks {
public:
    DeveloperHooks(AppModel &model, QQuickWindow &notch, const DetailsWindow &details,
                   Clock &clock);

private:
    Task<> say(QStringList utterances);
    Task<> openPage(NotchPage page);
    Task<> startProviderSetup();
    Task<> takeSnapshots();

    AppModel &model_;
    QQuickWindow &notch_;
    const DetailsWindow &details_;
    Clock &clock_;
    TaskGroup tasks_;
};

} // namespace vebo
