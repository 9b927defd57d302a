#include "assistant/startup.h"

#include "assistant/assistant_log.h"
#include "model/settings.h"

namespace vebo {

const Startup::Step Startup::steps[] = {
    {"permissions", &Startup::permissions},
    {"speech", &Startup::speech},
    {"applications", &Startup::applications},
    {"timers", &Startup::timers},
    {"attention", &Startup::attention},
    {"brains", &Startup::brains},
    {"memory", &Startup::memory},
    {"agents", &Startup::agents},
    {"keys", &Startup::keys},
    {"listening", &Startup::listening},
};

void Startup::run() {
    for (const Step &step : steps) {
        (this->*step.take)();
        qCDebug(assistantLog, "started: %s", step.name);
    }
}

namespace {

Task<bool> ready(bool granted) {
    co_return granted;
}

Task<bool> startListening(VoiceController &voice) {
    voice.start();
    co_return voice.canListen();
}

} // namespace

void Startup::permissions() {
    const Permissions::Source listening{.isGranted = [this] { return at_.voice.canListen(); },
                                        .request = [this] { return startListening(at_.voice); }};
    at_.permissions.setSource(PermissionKind::microphone, listening);
    at_.permissions.setSource(PermissionKind::speech, listening);

    // The calendar is a file of the user's, which can be read or not: asking changes nothing.
    const Permissions::Source calendar{
        .isGranted = [this] { return at_.calendar.service().requestAccess(); },
        .request = [this] { return ready(at_.calendar.service().requestAccess()); }};
    at_.permissions.setSource(PermissionKind::calendars, calendar);
    at_.permissions.setSource(PermissionKind::reminders, calendar);
}

void Startup::speech() {
    Speaker &speaker = at_.speaker;
    connect(&speaker, &Speaker::captionChanged, this,
            [this] { at_.model.setSpeechCaption(at_.speaker.caption()); });
    connect(&speaker, &Speaker::isSpeakingChanged, this,
            [this] { at_.listening.speakingChanged(); });
    connect(&speaker, &Speaker::unheard, this,
            [this](const QString &line, SpeechKind kind, const QString &reason) {
                at_.speech.showUnheard(line, kind, reason);
            });
    speaker.holdWhile = [this] { return at_.listening.holdsSpeech(); };
    at_.speech.onDelivered = [this](SpeechKind kind) { at_.followUp.listenAfter(kind); };
}

void Startup::applications() {
    at_.apps.onReload = [this] { updateHints(); };
    at_.apps.reload();
}

void Startup::timers() {
    at_.timers.start();
    at_.calendar.start();
}

void Startup::attention() {
    at_.attention.start();
}

void Startup::brains() {
    at_.turns.onEnded = [this] { at_.followUp.listenAfter(SpeechKind::answer); };
    at_.brains.start();
}

void Startup::agents() {
    at_.agents.start();
}

void Startup::memory() {
    at_.memory.onChange = [this](const QString &facts) { at_.brains.setFacts(facts); };
    at_.memory.start();
    at_.brains.setFacts(at_.memory.rendered());
}

void Startup::keys() {
    at_.listening.start();
}

void Startup::listening() {
    const auto wakeWord = [this] {
        at_.voice.setWakeWordEnabled(Settings::shared().wakeWordEnabled());
    };
    const auto language = [this] {
        at_.voice.setLocale(Settings::shared().localeID());
        at_.voices.loadVoices();
    };
    connect(&Settings::shared(), &Settings::wakeWordEnabledChanged, this, wakeWord);
    connect(&Settings::shared(), &Settings::localeIDChanged, this, language);
    connect(&at_.model, &AppModel::projectsChanged, this, &Startup::updateHints);
    connect(&at_.voice, &VoiceController::commandHeard, this,
            [this](const QString &text) { at_.rules.handle(text); });
    wakeWord();
    language();
    updateHints();
    at_.voice.start();
}

/// Names that the recogniser of speech would not expect.
void Startup::updateHints() {
    QStringList hints{"Vebo", "Ehi Vebo", "Hey Vebo", "Claude", "Claude Code", "ChatGPT", "Codex"};
    for (const Project &project : at_.model.projects())
        hints.append(project.name);
    hints.append(at_.apps.contextualNames().mid(0, 100));
    at_.voice.setContextualStrings(hints);
}

} // namespace vebo
