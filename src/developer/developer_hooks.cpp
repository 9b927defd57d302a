#include "developer/developer_hooks.h"

#include "developer/debug_snapshot.h"
#include "developer/self_tests/music_self_test.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "model/settings_actions.h"
#include "model/setup_actions.h"
#include "model/state/brains_state.h"
#include "ui/answers/details_window.h"

namespace vebo {

DeveloperHooks::DeveloperHooks(AppModel &model, QQuickWindow &notch, const DetailsWindow &details,
                               Clock &clock)
    : model_(model)
    , notch_(notch)
    , details_(details)
    , clock_(clock) {
    const QStringList utterances =
        qEnvironmentVariable("VEBO_COMMAND").split('|', Qt::SkipEmptyParts);
    if (!utterances.isEmpty())
        tasks_.start(say(utterances));
    if (const auto page = enumFromName<NotchPage>(qEnvironmentVariable("VEBO_PAGE")))
        tasks_.start(openPage(*page));
    if (qgetenv("VEBO_SETUPTEST") == "1")
        tasks_.start(startProviderSetup());
    if (DebugSnapshot::directory())
        tasks_.start(takeSnapshots());
    if (qgetenv("VEBO_MUSIC_PLAYLISTS") == "1")
        tasks_.start(MusicSelfTest::logPlaylists());
    if (qEnvironmentVariableIsSet("VEBO_MUSICTEST") && DebugSnapshot::directory())
        tasks_.start(MusicSelfTest::writeMix(clock, qEnvironmentVariable("VEBO_MUSICTEST"),
                                             *DebugSnapshot::directory()));
}

Task<> DeveloperHooks::say(QStringList utterances) {
    for (int look = 0;
         look < 60 && model_.brains().brainState().state == LocalBrainStatus::State::starting;
         ++look)
        co_await clock_.pause(500ms);
    co_await clock_.pause(3s);
    for (int number = 1; const QString &utterance : utterances) {
        model_.actions()->handleUtterance(utterance.trimmed());
        co_await clock_.pause(1500ms); // a short toast may fall between two of the other pictures
        DebugSnapshot::save(notch_, model_, QString("command-%1").arg(number++));
        co_await clock_.pause(4500ms);
    }
}

Task<> DeveloperHooks::openPage(NotchPage page) {
    co_await clock_.pause(2s);
    model_.notch().setIsPinned(true);
    model_.notch().open(page);
    bool isNumber = false;
    const int step = qEnvironmentVariable("VEBO_ONBOARDING_STEP").toInt(&isNumber);
    if (isNumber)
        model_.actions<SettingsActions>()->setOnboardingStep(step);
}

Task<> DeveloperHooks::startProviderSetup() {
    co_await clock_.pause(6s);
    model_.actions<SetupActions>()->startProviderSetup();
}

Task<> DeveloperHooks::takeSnapshots() {
    for (int number = 0; number < 90; ++number) {
        co_await clock_.pause(2s);
        const QString digits = QString::number(number).rightJustified(2, '0');
        DebugSnapshot::save(notch_, model_, "live-" + digits);
        if (QQuickView *const view = details_.view())
            DebugSnapshot::save(*view, model_, "details-" + digits);
    }
}

} // namespace vebo
