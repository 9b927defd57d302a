#include "developer/developer_hooks.h"

#include "agents/hooks/hook_server.h"
#include "base/log.h"
#include "base/random_token.h"
#include "base/vebo_files.h"
#include "developer/debug_snapshot.h"
#include "developer/pages/buddy_states.h"
#include "developer/self_tests/self_tests.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "model/settings_actions.h"
#include "model/setup_actions.h"
#include "model/state/brains_state.h"
#include "platform/audio_file.h"
#include "platform/fake/recorded_sound.h"
#include "ui/answers/details_window.h"
#include "ui/buddy/buddy_panels.h"

namespace vebo {

/// What a developer has set, unless it is "" or "0".
static std::optional<QString> wish(const char *variable) {
    const QString value = qEnvironmentVariable(variable);
    return value.isEmpty() || value == "0" ? std::nullopt : std::optional(value);
}

DeveloperHooks::DeveloperHooks(Assistant &assistant, Windows windows)
    : services_(assistant.services())
    , model_(services_.model)
    , clock_(services_.clock)
    , windows_(windows) {
    if (const auto utterances = wish("VEBO_COMMAND"))
        tasks_.start(say(utterances->split('|', Qt::SkipEmptyParts)));
    if (const auto page = enumFromName<NotchPage>(qEnvironmentVariable("VEBO_PAGE")))
        later(2s, [this, page] { openPage(*page); });
    if (wish("VEBO_SETUPTEST"))
        later(6s, [this] { model_.actions<SetupActions>()->startProviderSetup(); });
    if (wish("VEBO_MUSIC_PLAYLISTS"))
        tasks_.start(SelfTests::logPlaylists());
    if (wish("VEBO_TOUR_DEMO"))
        tasks_.start(filmTour());
    if (const auto goal = wish("VEBO_AGENTTEST"))
        later(5s, [this, goal] { services_.guide.operate(*goal); });
    if (const auto file = wish("VEBO_VOICE_ENROLL"))
        services_.training.tryOut(VoiceCalibration::samples(*file));
    if (const auto file = wish("VEBO_STEALTH_FILE"))
        later(3s, [this, file] { hear(*file); });
    if (const auto seconds = wish("VEBO_DETAILS_AT"))
        later(milliseconds(qRound64(seconds->toDouble() * 1000)),
              [this] { services_.stealth.toggleDetails(); });
    if (wish("VEBO_HOOK_SERVER"))
        listenForSessions();

    const auto folder = DebugSnapshot::directory();
    if (!folder)
        return;
    tasks_.start(takeSnapshots());
    services_.guide.traceFolder = *folder;
    const std::initializer_list<std::pair<const char *, SelfTests::Test &>> tests{
        {"VEBO_ROUTETEST", SelfTests::routes},     {"VEBO_PROVIDERTEST", SelfTests::providers},
        {"VEBO_BRAINTEST", SelfTests::localBrain}, {"VEBO_GUIDETEST", SelfTests::guide},
        {"VEBO_UISCAN", SelfTests::scans},         {"VEBO_STREAMTEST", SelfTests::stream},
        {"VEBO_ARTTEST", SelfTests::art},          {"VEBO_MUSICTEST", SelfTests::music}};
    for (const auto &[variable, test] : tests)
        if (const auto value = wish(variable))
            tasks_.start(test(assistant, *value, *folder));
}

DeveloperHooks::~DeveloperHooks() = default;

void DeveloperHooks::later(milliseconds pause, std::function<void()> action) {
    delayed_.push_back(clock_.after(pause, std::move(action)));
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
        DebugSnapshot::save(windows_.notch, model_, QString("command-%1").arg(number++));
        co_await clock_.pause(4500ms);
    }
}

void DeveloperHooks::openPage(NotchPage page) {
    model_.notch().setIsPinned(true);
    model_.notch().open(page);
    bool isNumber = false;
    const int step = qEnvironmentVariable("VEBO_ONBOARDING_STEP").toInt(&isNumber);
    if (isNumber)
        model_.actions<SettingsActions>()->setOnboardingStep(step);
}

Task<> DeveloperHooks::takeSnapshots() {
    for (int number = 0; number < 90; ++number) {
        co_await clock_.pause(2s);
        const QString digits = QString::number(number).rightJustified(2, '0');
        DebugSnapshot::save(windows_.notch, model_, "live-" + digits);
        if (QQuickView *const view = windows_.details.view())
            DebugSnapshot::save(*view, model_, "details-" + digits);
    }
}

Task<> DeveloperHooks::tour() {
    co_await services_.buddy.tour(madeUpStops(Screens::mainFrame().center()), 1600ms);
    services_.buddy.finish(1s);
}

Task<> DeveloperHooks::filmTour() {
    co_await clock_.pause(3s);
    const TaskSlot touring(tour());
    for (int number = 0; number < 14; ++number) {
        co_await clock_.pause(1s);
        if (QQuickView *view = windows_.buddy.mainView())
            DebugSnapshot::save(*view, model_, QString("tour-%1").arg(number));
    }
}

void DeveloperHooks::hear(const QString &file) {
    const Result<AudioBuffer> sound = readAudioFile(file);
    if (!sound)
        return qWarning("stealth replay: can't read %s", qPrintable(file));
    const bool isRoom = qgetenv("VEBO_STEALTH_SOURCE") == "room";
    services_.stealth.replay(std::make_unique<RecordedSound>(clock_, *sound),
                             isRoom ? StealthBand::Source::room : StealthBand::Source::call);
}

/// A second socket for the events of terminal sessions, which needs no hooks in anybody's settings.
/// Its token is new at each start:
///
///     cd $XDG_RUNTIME_DIR/vebo
///     curl --unix-socket vebo-dev-hooks.sock -d @event.json \
///         "http://localhost/vebo/$(cat vebo-dev-hooks.token)/Stop"
void DeveloperHooks::listenForSessions() {
    const QString token = randomToken();
    hookServer_ = std::make_unique<HookServer>(
        clock_, token, HookServer::runtimePath("vebo-dev-hooks.sock"),
        std::bind_front(&ExternalSessions::handle, &services_.external));
    const bool listens =
        hookServer_->start() &&
        VeboFiles::write(token.toUtf8(), HookServer::runtimePath("vebo-dev-hooks.token"));
    qCInfo(assistantLog, "hook dev server on %s: %s", qPrintable(hookServer_->socketPath()),
           listens ? "true" : "false");
}

} // namespace vebo
