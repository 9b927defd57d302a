/*
 * Carries out what the parser has understood: `handle` notes the request in the history and visits
 * the intent with `Handlers`, which has a way for each kind. Deeds run through `perform`, which
 * finds, performs and then reports the outcome to the history. Longer answers go to the brain
 * turns, while agents, past sessions and stopping have classes of their own. Requests such as the
 * weather leave a closure in the history with which a short sequel like "and tomorrow?" comes back
 * to `handle`.
 */
#include "assistant/requests/intent_dispatch.h"

#include <QCoreApplication>
#include <QLocale>

#include "assistant/deeds/deed_performer.h"
#include "assistant/requests/agent_intents.h"
#include "assistant/requests/past_sessions.h"
#include "assistant/requests/stop_control.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/case_name.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/one_of.h"
#include "base/purpose.h"
#include "base/text.h"
#include "language/calendar_formatting.h"
#include "language/intent_parser.h"
#include "language/tips.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"

namespace vebo {

static QString kindWord(const QString &smallTalk) {
    const Request request(smallTalk);
    // Thanks are looked for first, so "hey, thanks" is answered as thanks and not as a greeting.
    if (request.words().containsAnyOf(V::thanks))
        return localized("Prego!", "You're welcome!");
    constexpr V::Phrase calls[] = {"hey", "ehi"};
    if (!request.words().skip(V::enough) && !request.words().containsAnyOf(calls)) // "perfect"
        return localized("Bene!", "Good!");
    return localized("Ciao! Sono qui, dimmi pure.", "Hi! I'm here, go ahead.");
}

/// "Quit Vebo": it is no program among the others.
static constexpr const char *own = "vebo";

/// One line for each intent. A forgotten one does not compile.
struct IntentDispatch::Handlers {
    // Both members are references and the object lives only for the visit. Whatever runs on after
    // it, such as `perform`, takes its text by value.
    IntentDispatch &self;
    const QString &text;
    Services &services = self.services_;

    // The way for every deed without an overload of its own: an exact non-template overload wins
    // over this one.
    template <typename Case>
        requires isDeed<Case>
    void operator()(const Case &deed) const {
        self.tasks_.start(self.perform(text, deed));
    }
    // The explicit template argument leads to the general way for deeds; a plain call would choose
    // this overload again and never end.
    void operator()(const intent::QuitApp &i) const {
        if (i.app == own)
            QCoreApplication::quit();
        else
            operator()<intent::QuitApp>(i);
    }
    void operator()(const intent::HideApp &i) const {
        if (i.app == own)
            self.stop_.hide();
        else
            operator()<intent::HideApp>(i);
    }
    /// Looks it up in the network or on the disk; "stop" ends that.
    void operator()(const intent::Weather &i) const { self.turns_.work(self.perform(text, i)); }
    void operator()(const intent::FindFiles &i) const { self.turns_.work(self.perform(text, i)); }
    void operator()(const intent::Status &i) const {
        // "Ciao, come va?" is a greeting only while no job is active. With one running, the same
        // words ask how it is going.
        const bool isGreeting = vebo::Request(text).words().prefix(V::greetings); // "ciao come va?"
        if (isGreeting && !services.agents.board().newestActive())
            self.smallTalk(text);
        else
            operator()<intent::Status>(i);
    }
    void operator()(const intent::Media &i) const { self.tasks_.start(self.press(text, i)); }
    /// "How much time is left" may be of anything while none runs.
    void operator()(const intent::TimerStatus &i) const {
        constexpr V::Phrase names[] = {"timer", "timers", "alarm", "alarms", "sveglia", "sveglie"};
        if (services.timers.isEmpty() && !vebo::Request(text).words().containsAnyOf(names))
            self.think(text);
        else
            operator()<intent::TimerStatus>(i);
    }
    void operator()(const intent::Clock &i) const { self.tellTheTime(i.question); }
    void operator()(const intent::Briefing &) const {
        self.turns_.brief(services.briefing.morningBriefing());
    }

    // Texts in other programs
    void operator()(const intent::Write &i) const { self.tasks_.start(self.type(text, i)); }
    void operator()(const intent::Selection &i) const {
        self.turns_.work(services.textTasks.selectionTask(i.task));
    }
    void operator()(const intent::Summarize &) const {
        self.turns_.work(services.textTasks.summarizeFront());
    }
    void operator()(const intent::DraftReply &i) const {
        self.turns_.work(services.textTasks.draftReply(i.instruction));
    }

    // The conversation
    /// Whatever waited for an answer has had its chance before.
    void operator()(const OneOf<intent::Approve, intent::Deny, intent::None> auto &) const {}
    void operator()(const intent::Confirm &) const {
        services.confirmations.tellThatNothingWaits();
    }
    // Stopping comes first, and the conversation is forgotten in addition to it, only if the words
    // ask for that.
    void operator()(const intent::Cancel &) const {
        self.stop_.cancel(text);
        if (vebo::Request(text).words().containsAnyOf(V::forgetting)) // "forget what I said"
            services.memory.forgetConversation();
    }
    void operator()(const intent::CancelAll &) const { self.stop_.cancelAll(text); }
    void operator()(const intent::Dismiss &) const { self.stop_.dismiss(); }
    // Muting gets the words of the request, as `hush` takes them; unmuting needs only the switch.
    void operator()(const intent::MuteVoice &i) const {
        i.on ? self.stop_.hush(text) : self.stop_.setMuted(false);
    }
    void operator()(const intent::WakeWord &i) const { self.switchWakeWord(i.on); }
    void operator()(const intent::SmallTalk &i) const { self.smallTalk(i.request); }

    // Coding agents
    void operator()(const intent::Ask &i) const { self.agentIntents_.handle(i, text); }
    void operator()(const intent::SwitchSession &i) const { self.agentIntents_.handle(i, text); }
    void operator()(const intent::ContinueSession &i) const { self.agentIntents_.handle(i, text); }
    void operator()(const intent::NewChat &i) const { self.agentIntents_.handle(i); }
    void operator()(const OneOf<intent::ProjectStatus, intent::ShowHistory, intent::OpenLastSession,
                                intent::ReadLastAnswer> auto &request) const {
        self.pastSessions_.handle(request);
    }

    // Live answers
    void operator()(const intent::Stealth &i) const { services.stealth.setStealth(i.on); }
    void operator()(const intent::StealthTopic &i) const { services.stealth.setTopic(i.topic); }
};

IntentDispatch::IntentDispatch(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                               AgentIntents &agentIntents, PastSessions &pastSessions,
                               StopControl &stop)
    : services_(services)
    , deeds_(deeds)
    , turns_(turns)
    , agentIntents_(agentIntents)
    , pastSessions_(pastSessions)
    , stop_(stop) {
    // The city arrives later, as an answer. Passing it through `handle` makes it a request like
    // any other, with its own history entry and its own sequel. The closure holds `this`, so the
    // dispatch must live as long as the weather may call it.
    services_.weather.onCity = [this](const QString &city, const intent::Weather &request) {
        handle(city, request);
    };
}

bool IntentDispatch::namesUnknownProgram(const Intent &intent) const {
    return std::visit(
        [this](const auto &meant) {
            // Decided when compiling: an intent without an `app` member names no program and gives
            // false. Vebo itself is left out because `Handlers` deals with it before any command
            // is looked up.
            if constexpr (requires { meant.app; })
                return meant.app != own && !services_.commands.knows(meant.app);
            else
                return false;
        },
        intent);
}

void IntentDispatch::handle(const QString &text, const Intent &intent) {
    const bool isForHistory = isOneOf<intent::Cancel, intent::Dismiss>(intent);
    // The entry must be there before the handlers run, since `perform` completes the history with
    // the outcome. Cancel and Dismiss leave no entry at all.
    if (!isForHistory && !isOneOf<intent::Ask>(intent)) // a question is noted when a brain gets it
        services_.history.add(
            {.kind = History::Kind::request, .about = text, .goOn = goingOnFrom(intent)});
    std::visit(Handlers{*this, text}, intent);
}

Task<bool> IntentDispatch::takeForScreen(QString request) {
    constexpr milliseconds longestLook = 600ms; // an answer must not wait longer for a slow program
    const auto front = services_.perception.apps.front();
    const bool mayBe =
        IntentParser::aboutControl(request, {.isControl = [](const QString &) { return true; }})
            .has_value();
    if (!mayBe || !front || !DesktopLimits::allows(DesktopLimits::Ability::controlFrames))
        co_return false;
    const auto scan = co_await withTimeLimit(
        services_.clock, longestLook,
        services_.perception.scan(front->frontWindow().frame, request, front));
    if (!scan || !*scan)
        co_return false;
    const UIMap &map = (*scan)->map;
    const auto meaning = IntentParser::aboutControl(
        request, {.isControl = [&](const QString &name) { return map.hasCommand(name); }});
    if (meaning)
        handle(request, *meaning);
    co_return meaning.has_value();
}

void IntentDispatch::handle(const QString &text, const QList<KnownWish> &wishes) {
    // One entry for the whole sentence, however many wishes it holds.
    services_.history.add({History::Kind::request, text});
    tasks_.start(performAll(wishes));
}

/// "and tomorrow?", "and at eight"
History::GoOn IntentDispatch::goingOnFrom(const Intent &intent) {
    // Only these four can be continued by a few words; the others get an empty GoOn.
    if (!isOneOf<intent::Weather, intent::Agenda, intent::Alarm, intent::Timer>(intent))
        return {};
    // The intent is copied into the closure, which outlives this call. Words that are no sequel to
    // it give nullopt, so they can be taken as something else.
    return [this, intent](const QString &words) -> std::optional<Task<>> {
        const auto next = IntentParser::sequel(words, intent);
        return next ? std::optional(goOn(words, *next)) : std::nullopt;
    };
}

Task<> IntentDispatch::goOn(QString text, Intent intent) {
    // `handle` leaves a new closure for the changed intent, so that "and tomorrow?" can be
    // followed by "and on Sunday?". It only starts the deed: this task ends without waiting for
    // the outcome.
    handle(text, intent);
    co_return;
}

// For a deed that is already settled, so there is no intent to visit. Unlike `handle`, it leaves
// no way to go on with a sequel.
void IntentDispatch::carryOut(const QString &text, const Deed &deed) {
    services_.history.add({History::Kind::request, text});
    tasks_.start(perform(text, deed));
}

/// The brain that gets the next request learns what came of this one.
Task<> IntentDispatch::perform(QString text, Deed deed) {
    const QString name =
        std::visit([]<typename Case>(const Case &) { return caseName<Case>(); }, deed);
    // What was to be remembered must not outlive being forgotten.
    const bool holdsAText = isOneOf<deed::Remember, deed::Forget, deed::Write>(deed);
    // Read before the first `co_await`, like the hints below: while this coroutine waits, another
    // request may begin, and the outcome would be noted under the wrong one.
    const int request = Purpose::now();
    const RouteHints hints{
        .utterance = text, .pasted = services_.turn.pasted, .turn = services_.turn.turn};
    // When nothing is found, the error is itself a DeedOutcome. It is noted like any other, and
    // nothing is performed.
    const auto found = co_await deeds_.find(deed, hints.said());
    const DeedOutcome outcome =
        found ? co_await deeds_.perform(*found, {.hints = hints}) : found.error();
    // Only for deeds that would have changed something. A failed lookup has left nothing undone
    // that a later request could build on.
    if (outcome.kind != DeedOutcome::Kind::done && effectOf(deed) >= Effect::reversible)
        services_.history.noteNothingDone();
    // For deeds that hold a text, the name of the deed stands in for the user's words and the kind
    // of outcome for the answer, so neither text gets into this record. For the others the answer
    // is kept, or the outcome's text where there is none. Pasted text marks the record as holding
    // foreign text, whatever the deed.
    services_.history.complete(
        request,
        {.said = holdsAText ? name : text,
         .did = holdsAText ? enumName(outcome.kind) : outcome.answer.value_or(outcome.text),
         .date = services_.clock.now(),
         .kind = name + " → " + enumName(outcome.kind),
         .holdsForeignText = tellsOfOthers(deed, outcome) || !services_.turn.pasted.isEmpty()});
}

// Each deed is awaited before the next begins, so they happen in the order spoken. The list is
// taken by value because the coroutine outlives the call.
Task<> IntentDispatch::performAll(QList<KnownWish> wishes) {
    // Sorts at compile time: a case that is a deed is returned as one, everything else becomes
    // nullopt and goes to `Handlers`.
    const auto deedIn = []<typename Case>(const Case &intent) -> std::optional<Deed> {
        if constexpr (isDeed<Case>)
            return intent;
        else
            return std::nullopt;
    };
    bool hasPlayed = false;
    // `as_const` keeps the shared list from being copied when the loop begins. The references stay
    // good across each `co_await`, since the list belongs to this coroutine.
    for (const KnownWish &wish : std::as_const(wishes)) {
        const auto deed = std::visit(deedIn, wish.intent);
        // These handlers only start their work, so the next wish doesn't wait for it to end.
        if (!deed) {
            std::visit(Handlers{*this, wish.text}, wish.intent);
            continue;
        }
        const auto *song = std::get_if<deed::PlayMusic>(&*deed);
        // `exchange` returns the old value and sets the flag. Of three songs the first gives false
        // and is played, the second and third give true and are queued; played outright, each
        // would cut off the one before. Other deeds don't reach the `exchange` and leave the flag
        // alone.
        if (song && std::exchange(hasPlayed, true)) // it follows the first one
            co_await perform(wish.text, deed::Music{music::Enqueue{song->what}});
        else
            co_await perform(wish.text, *deed);
    }
}

/// Never over what is marked: whether that is to be replaced, a brain may tell.
Task<> IntentDispatch::type(QString text, deed::Write dictation) {
    const auto marked = co_await services_.frontText.selection();
    // Only a selection that belongs to a window counts as marked. Without one the dictation is
    // written directly.
    if (marked && marked->window)
        co_return think(text);
    co_await perform(text, std::move(dictation));
}

/// "And the next one" is of something else where nothing plays.
Task<> IntentDispatch::press(QString text, deed::Media wish) {
    using enum MediaKey;
    // Only these three keys need a track to refer to. The rest, and these too while the player has
    // one, take the usual way through `perform`.
    const bool isOfATrack = wish.key == next || wish.key == previous || wish.key == restart;
    if (!isOfATrack || services_.player.hasTrack())
        co_return co_await perform(text, wish);
    // The key is tried even though the player knows of no track, as something else may respond to
    // it. Only if that fails does a brain get the words.
    if (const Result<Toast> pressed = co_await services_.commands.perform(wish))
        services_.io.report(*pressed);
    else
        think(text);
}

void IntentDispatch::think(const QString &text) {
    turns_.think(text, {.utterance = text, .turn = services_.turn.turn});
}

void IntentDispatch::say(const QString &text, const QString &symbol, milliseconds duration,
                         SpeechKind kind) {
    services_.model.notch().showToast({text, symbol}, duration);
    services_.announcer.speak(text, kind);
}

void IntentDispatch::tellTheTime(ClockQuestion question) {
    const Language language = userLanguage();
    // The locale follows the language Vebo speaks, so that the names of day and month match the
    // sentence around them.
    const QLocale locale = localeOf(language);
    const QDateTime now = services_.clock.now();
    // Any question other than the time is answered with the date.
    if (question == ClockQuestion::time)
        say(capitalized(CalendarFormatting::itIs(now.time(), language)) + '.', "clock.fill", 3s);
    else
        say(localized("Oggi è %1.", "Today is %1.")
                .arg(locale.toString(now.date(),
                                     Text{"dddd d MMMM yyyy", "dddd, MMMM d, yyyy"}.in(language))),
            "calendar", 3s);
}

void IntentDispatch::switchWakeWord(bool on) {
    // The setting is changed before anything is said, and it is kept whichever line follows.
    Settings::shared().setWakeWordEnabled(on);
    if (on)
        say(localized("Ok, ascolto «Ehi Vebo».", "Okay, listening for “Hey Vebo”."), "mic.fill", 3s,
            SpeechKind::localConfirmation);
    else if (services_.model.voice().hotKeyLabel().isEmpty())
        say(localized("Microfono spento. Quando mi vuoi tocca il notch.",
                      "Mic off. Tap the notch when you need me."),
            "mic.slash.fill", 3s, SpeechKind::localConfirmation);
    else
        say(localized("Microfono spento. Quando mi vuoi premi %1.",
                      "Mic off. Press %1 when you need me.")
                .arg(services_.model.voice().hotKeyLabel()),
            "mic.slash.fill", 3s, SpeechKind::localConfirmation);
}

/// Each of its lines is short enough to be read while it is heard.
void IntentDispatch::tellWhatItCanDo() {
    services_.io.speakAnswer({
        localized("Posso mettere timer e sveglie, e leggere e aggiungere impegni e promemoria.",
                  "I can set timers and alarms, and read and add events and reminders."),
        localized(
            "Spiego o traduco quello che vedi sullo schermo o hai selezionato, e scrivo dove c'è "
            "il cursore.",
            "I explain or translate what's on your screen or selected, and type where your cursor "
            "is."),
        localized("Trovo file, ti dico il meteo e ricordo cose per te.",
                  "I find files, tell you the weather and remember things for you."),
        localized("Controllo il computer e la musica, e faccio lavorare Claude Code e gli altri "
                  "agenti sui tuoi progetti.",
                  "I control your computer and music, and put Claude Code and other agents to work "
                  "on your projects."),
    });
}

void IntentDispatch::smallTalk(const QString &text) {
    // The order matters: questions about abilities and about ending a program have fixed answers
    // and must not reach a brain. Other small talk goes to a brain only if one is available and
    // none is answering, because a new turn would get in the way of that answer. In all other
    // cases the word from `kindWord` is said directly; a brain gets the same word along with the
    // request.
    if (Tips::isCapabilityQuestion(text))
        tellWhatItCanDo();
    else if (Tips::asksForTheEnd(text)) // of which program, nobody has said
        say(localized("Per chiudermi di' «chiudi Vebo», per il programma davanti «chiudi la "
                      "finestra».",
                      "To end me say “quit Vebo”, for the program in front “close the window”."),
            "power", 6s);
    else if (!turns_.isAnswering() && // a thank-you ends no question
             (services_.brains.local.isReady() || services_.brains.upper.isAvailable()))
        turns_.think(text,
                     {.utterance = text, .turn = services_.turn.turn, .ownWord = kindWord(text)});
    else
        say(kindWord(text), "sparkle", 4s);
}

} // namespace vebo
