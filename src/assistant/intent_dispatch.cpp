/*
 * Carries out an intent by visiting the variant with one overload per type, and each overload
 * passes the work to a skill or desk. Work that comes as a Task is started in the dispatcher's
 * task group, so handle() returns without waiting for it; the other calls are made directly. The
 * time, the wake word, small talk and the answer for what can't be done yet are dealt with here,
 * and these go through say(), which shows a toast and speaks the same sentence. Where a fixed
 * answer won't do, think() hands the whole request to the brains.
 */
#include "assistant/intent_dispatch.h"

#include <concepts>

#include <QLocale>

#include "language/tips.h"
#include "model/settings.h"

namespace vebo {

namespace {

// True if T is exactly one of the types listed. It lets one overload take a set of intents by
// name; a plain `auto` would also swallow a type in no list and so hide a forgotten one.
template <typename T, typename... Cases>
concept OneOf = (std::same_as<T, Cases> || ...);

// Turns a Task with an outcome into one without, as the task group is given here. The work is
// taken by value so that it lives in this coroutine until it has ended.
Task<> finish(Task<ToolOutcome> work) {
    co_await work; // a skill shows and says by itself what came of it
}

} // namespace

/// One line for each intent. A forgotten one does not compile.
struct IntentDispatch::Handlers {
    // Filled as an aggregate with the first two members only; `at` takes its default from `self`,
    // so `self` has to be declared before it. The object and its reference to the text last for
    // one visit, so a task must be given what it needs and not this struct.
    IntentDispatch &self;
    const QString &text;
    Parts &at = self.at_;

    // Nobody sees the outcome here: whatever the user should learn has to come from the skill
    // itself.
    void run(Task<ToolOutcome> work) const { self.tasks_.start(finish(std::move(work))); }

    // Time
    void operator()(const intent::Timer &i) const {
        at.timers.handle(StartTimer{i.seconds, i.label}, true);
    }
    void operator()(const intent::Alarm &i) const {
        at.timers.handle(SetAlarm{i.hour, i.minute, i.label}, true);
    }
    // Silencing goes first. If silence() returns true, the request is used up and nothing is
    // cancelled; only otherwise are the timers cancelled, or the alarms if `alarm` is set.
    void operator()(const intent::CancelTimer &i) const {
        if (!at.timers.silence())
            at.timers.handle(
                CancelTimers{{}, i.alarm ? VeboTimer::Kind::alarm : VeboTimer::Kind::timer}, true);
    }
    // With no timer set, the question may be about something else, so the brain gets the full
    // wording.
    void operator()(const intent::TimerStatus &) const {
        if (at.timers.isEmpty())
            self.think(text);
        else
            at.timers.handle(AskTimers{}, true);
    }
    void operator()(const intent::Clock &i) const { self.tellTheTime(i.question); }

    void operator()(const intent::Agenda &i) const { run(at.calendar.agenda(i.day)); }
    void operator()(const intent::Weather &i) const {
        run(at.weather.handle(i.city, i.day, false));
    }

    // Texts, files and facts
    void operator()(const intent::Remember &i) const {
        at.memory.handle(RememberFact{i.fact}, true);
    }
    void operator()(const intent::Forget &i) const { at.memory.handle(ForgetFact{i.fact}, true); }
    void operator()(const intent::Write &i) const { run(at.text.write(i.text)); }
    void operator()(const intent::FindFiles &i) const { run(at.files.findAndSay(i.query, i.kind)); }
    void operator()(const intent::OpenResult &i) const { run(at.files.open(i.index, {})); }

    // The computer
    void operator()(const intent::DarkMode &i) const { run(at.mac.darkMode(i.on, true)); }
    void operator()(const intent::Brightness &i) const {
        run(at.mac.handle(i.up ? MacAction::brightnessUp : MacAction::brightnessDown, true));
    }
    void operator()(const intent::Wifi &i) const {
        run(at.mac.handle(i.on ? MacAction::wifiOn : MacAction::wifiOff, true));
    }
    void operator()(const intent::Battery &) const { run(at.mac.handle(MacAction::battery, true)); }
    void operator()(const intent::RunShortcut &i) const { run(at.mac.runShortcut(i.name, true)); }
    void operator()(const intent::Note &i) const { run(at.mac.makeNote(i.text, {}, true)); }

    // The conversation
    void operator()(const intent::Approve &) const { at.agents.answer(true); }
    void operator()(const intent::Deny &) const { at.agents.answer(false); }
    // Goes to Confirmations, unlike Approve and Deny, which answer the coding agents.
    void operator()(const intent::Confirm &) const { at.confirmations.confirm(); }
    void operator()(const intent::Cancel &) const { at.stop.cancel(); }
    void operator()(const intent::CancelAll &) const { at.stop.cancelAll(); }
    void operator()(const intent::Dismiss &) const { at.stop.dismiss(); }
    void operator()(const intent::MuteVoice &i) const { at.stop.setMuted(i.on); }
    void operator()(const intent::WakeWord &i) const { self.switchWakeWord(i.on); }
    void operator()(const intent::SmallTalk &i) const { self.smallTalk(i.request); }

    // Coding agents
    void operator()(const intent::Ask &i) const { at.agentIntents.handle(i, text); }
    void operator()(const intent::SwitchSession &i) const { at.agentIntents.handle(i, text); }
    void operator()(const intent::ContinueSession &i) const { at.agentIntents.handle(i); }
    void operator()(const intent::NewChat &i) const { at.agentIntents.handle(i); }
    void operator()(const intent::Status &) const { at.agents.speakStatus(); }
    // Joins two texts into one message: the agents' usage, then what the upper brain's ledger says
    // for today's date in the language set. One call to say() keeps them in a single toast.
    void operator()(const intent::Usage &) const {
        self.say(at.agents.usage() + ' ' +
                     at.brains.upper.runner().ledger().spoken(Settings::shared().isItalian(),
                                                              at.clock.now().date()),
                 "chart.bar.fill", 6s);
    }

    /// Commands to the desktop were tried before.
    void operator()(
        const OneOf<intent::OpenApp, intent::QuitApp, intent::SwitchToApp, intent::HideApp,
                    intent::OpenURL, intent::WebSearch, intent::YoutubeSearch, intent::PlayMusic,
                    intent::Volume, intent::Media, intent::PlayMix, intent::Window,
                    intent::SettingsPane, intent::Bluetooth, intent::Focus, intent::OpenFolder,
                    intent::Browser, intent::LockScreen, intent::Screenshot, intent::SleepDisplay,
                    intent::NewFolder, intent::LastDownload, intent::None> auto &) const {}

    /// Their services are still to come.
    void
    operator()(const OneOf<intent::Git, intent::Selection, intent::DraftReply, intent::Summarize,
                           intent::Briefing, intent::Music, intent::Stealth, intent::StealthTopic,
                           intent::ShowMe, intent::Walkthrough, intent::AgentTask, intent::Draw,
                           intent::ProjectStatus, intent::ShowHistory, intent::OpenLastSession,
                           intent::ReadLastAnswer> auto &) const {
        // An intent that gets an overload of its own should leave the list above. The plain
        // overload wins over the template, so a name left behind gives no error, only a false
        // picture.
        self.notYet();
    }
};

void IntentDispatch::handle(const QString &text, const Intent &intent) {
    std::visit(Handlers{*this, text}, intent);
}

// Marks the request with the current turn, read at the moment of the call.
void IntentDispatch::think(const QString &text) {
    at_.turns.think(text, {.utterance = text, .turn = at_.turn.turn});
}

// `duration` limits the toast only; the speech is given just its text and kind.
void IntentDispatch::say(const QString &text, const QString &symbol, milliseconds duration,
                         SpeechKind kind) {
    at_.model.showToast({text, symbol}, duration);
    at_.speech.speak(text, kind);
}

// The locale follows the app's language setting, not the system's. Any question other than the one
// for the time is answered with the date.
void IntentDispatch::tellTheTime(ClockQuestion question) {
    const bool italian = Settings::shared().isItalian();
    const QLocale locale(italian ? "it_IT" : "en_US");
    // The time is written with "HH:mm", so five past three in the afternoon gives "It's 15:05." in
    // English, too.
    const QDateTime now = at_.clock.now();
    if (question == ClockQuestion::time)
        say(localized("Sono le %1.", "It's %1.").arg(locale.toString(now.time(), "HH:mm")),
            "clock.fill", 3s);
    else
        say(localized("Oggi è %1.", "Today is %1.")
                .arg(locale.toString(now.date(),
                                     italian ? "dddd d MMMM yyyy" : "dddd, MMMM d, yyyy")),
            "calendar", 3s);
}

// The setting is changed before anything is said. When switching off, the sentence names the hot
// key, as that is how the user can still reach the app.
void IntentDispatch::switchWakeWord(bool on) {
    Settings::shared().setWakeWordEnabled(on);
    if (on)
        say(localized("Ok, ascolto «Ehi Vebo».", "Okay, listening for “Hey Vebo”."), "mic.fill", 3s,
            SpeechKind::localConfirmation);
    else
        say(localized("Microfono spento. Quando mi vuoi premi %1.",
                      "Mic off. Press %1 when you need me.")
                .arg(at_.model.hotKeyLabel()),
            "mic.slash.fill", 3s, SpeechKind::localConfirmation);
}

// Three answers in order of preference: a fixed list of abilities for a question about them, so
// that no brain has to make one up; the local brain if it is ready; else a fixed greeting, so that
// the user is never left without a reply.
void IntentDispatch::smallTalk(const QString &text) {
    if (Tips::isCapabilityQuestion(text))
        say(localized(
                "Posso mettere timer e sveglie, leggere e aggiungere impegni e promemoria, "
                "spiegare "
                "o tradurre quello che vedi sullo schermo o hai selezionato, scrivere dove c'è il "
                "cursore, trovare file, dirti il meteo, ricordare cose per te, controllare il Mac "
                "e "
                "la musica, e far lavorare Claude Code e gli altri agenti sui tuoi progetti.",
                "I can set timers and alarms, read and add events and reminders, explain or "
                "translate what's on your screen or selected, type where your cursor is, find "
                "files, "
                "tell you the weather, remember things for you, control your Mac and music, and "
                "put "
                "Claude Code and other agents to work on your projects."),
            "sparkles", 8s);
    else if (at_.brains.local.isReady())
        think(text);
    else
        say(localized("Ciao! Sono qui, dimmi pure.", "Hi! I'm here, go ahead."), "sparkle", 4s);
}

// Public, so that callers outside the visit can give the same answer.
void IntentDispatch::notYet() {
    say(localized("Questo non lo so ancora fare.", "I can't do that yet."), "questionmark.circle",
        3s);
}

} // namespace vebo
