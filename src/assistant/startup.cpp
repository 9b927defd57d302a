/*
 * Wires the services to each other with callbacks and signal connections, and starts them in one
 * fixed order. run goes through a table of named steps, and several of them set the callbacks of a
 * service before they start it, so that what it reports while starting already has somewhere to
 * go. The handlers keep using the services and the conversation long after run has returned.
 * Changes of the settings, of stealth and of the notch come back through the same connections.
 */
#include "assistant/startup.h"

#include "agents/projects/project_registry.h"
#include "assistant/conversation.h"
#include "assistant/services.h"
#include "base/log.h"
#include "language/agent_names.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "platform/memory.h"

namespace vebo {

void Startup::run() {
    Services &s = services_;
    // The order of the table is the order of starting. For example, memory hands its facts to the
    // brains, which have been started two steps before, and listening comes near the end, once the
    // speaker, the matters and the agents are wired.
    const struct {
        const char *name;
        std::function<void()> take;
    } steps[] = {
        {"updates", [&] { s.updates.start(); }},
        {"permissions", [&] { permissions(); }},
        {"settings", [&] { settings(); }},
        {"speech", [&] { speech(); }},
        {"applications", [&] { applications(); }},
        {"screen text", [&] { screenText(); }},
        {"timers", [&] { s.timers.start(); }},
        {"calendar", [&] { s.calendar.start(); }},
        {"stealth", [&] { stealth(); }},
        {"microphone", [&] { microphone(); }},
        {"music", [&] { music(); }},
        {"guide", [&] { guide(); }},
        {"brains", [&] { brains(); }},
        {"mornings", [&] { mornings(); }},
        {"memory", [&] { memory(); }},
        {"open matters", [&] { matters(); }},
        {"agents", [&] { agents(); }},
        {"terminal sessions", [&] { s.hookSetup.resume(); }},
        {"phone", [&] { phone(); }},
        {"keys", [&] { conversation_.listening.start(); }},
        {"listening", [&] { listening(); }},
        {"first steps", [&] { conversation_.settings.start(); }},
    };
    for (const auto &step : steps) {
        // Runs before the log line, so the last name in the log is that of the last step that
        // returned.
        step.take();
        qCDebug(assistantLog, "started: %s", step.name);
    }
}

void Startup::permissions() {
    // Nobody can be asked for these two: the user learns what is missing.
    const auto source = [this](const std::function<Result<>()> &check) {
        // The check is captured by copy: the parameter refers to a temporary that is gone once
        // source has returned, while the lambdas are kept for later.
        const auto request = [this, check] {
            // The voice is started first, so that the check tells what came of the attempt; the
            // message of a failed check is asked to stay for ten seconds.
            services_.voice.start();
            const Result<> state = check();
            if (!state)
                services_.model.notch().showError(state.error().message, "mic.slash", 10s);
            return ready(state.has_value());
        };
        return Permissions::Source{[check] { return check().has_value(); }, request};
    };
    services_.permissions.setSource(
        PermissionKind::microphone, source([this] {
            return services_.voice.hasMicrophone()
                       ? Result<>()
                       : failure(Error::Code::notFound,
                                 localized("Non trovo un microfono: collegane uno.",
                                           "I can't find a microphone: plug one in."));
        }));
    services_.permissions.setSource(
        PermissionKind::speech, source([this] { return services_.voice.understandsLanguage(); }));

    // The calendar is a file of the user's, which can be read or not: asking changes nothing.
    const Permissions::Source calendar{
        .isGranted = [this] { return services_.calendar.service().requestAccess(); },
        .request = [this] { return ready(services_.calendar.service().requestAccess()); }};
    // Both kinds share one source, so they are granted or refused together.
    services_.permissions.setSource(PermissionKind::calendars, calendar);
    services_.permissions.setSource(PermissionKind::reminders, calendar);
}

void Startup::settings() {
    connect(&Settings::shared(), &Settings::notSaved, this, [this](const QString &key) {
        // A failure to save one of these keys is not reported, since none of them is a setting
        // that the user has just changed.
        static const QStringList notTheUsers{"freeModels", "lastBriefing", "announcedBuild",
                                             "visionNotified", "hookToken"};
        if (notTheUsers.contains(key))
            return;
        // After the confirmation of the change, and once for all the settings that it touches.
        notSavedNotice_ = services_.clock.after(0ms, [this] {
            services_.io.fail(localized(
                "Non sono riuscito a salvare l'impostazione: vale solo finché resto aperto.",
                "I couldn't save that setting: it holds only while I'm running."));
        });
    });
}

void Startup::speech() {
    Speaker &speaker = services_.speaker;
    connect(&speaker, &Speaker::captionChanged, this,
            [this] { services_.model.voice().setSpeechCaption(services_.speaker.caption()); });
    connect(&speaker, &Speaker::isSpeakingChanged, this,
            [this] { conversation_.listening.speakingChanged(); });
    connect(&speaker, &Speaker::unheard, this,
            [this](const QString &line, SpeechKind kind, const QString &reason) {
                services_.announcer.showUnheard(line, kind, reason);
            });
    // True keeps a line back. A job's result waits while an answer is due; another kind waits only
    // if listening holds it.
    speaker.holdWhile = [this](SpeechKind kind) {
        const bool isAnswerDue = conversation_.turns.isAnswering();
        return (isAnswerDue && kind == SpeechKind::jobResult) ||
               conversation_.listening.holdsSpeech(kind);
    };
    speaker.isMicrophoneOpen = [this] { return services_.voice.isListening(); };
    services_.announcer.onDelivered = [this](SpeechKind kind) {
        conversation_.followUp.listenAfter(kind);
    };
}

void Startup::applications() {
    // The callback comes first, so that the reload below can already pass the names on as hints.
    services_.apps.onReload = [this] { updateHints(); };
    services_.apps.reload();
}

void Startup::screenText() {
    // Both callbacks point at the one perception object, which therefore has to outlive them.
    services_.text.screenContext = std::bind_front(&Perception::text, &services_.perception);
    services_.frontText.readPixels = std::bind_front(&Perception::read, &services_.perception);
}

void Startup::music() {
    services_.player.start();
    // The next request may name a song: its title is looked up before any brain is asked.
    const auto readNames = [this] { services_.music.readNames(); };
    connect(&services_.model.notch(), &Notch::isExpandedChanged, this, readNames);
    connect(&services_.model.voice(), &VoiceState::isListeningChanged, this, readNames);
}

void Startup::guide() {
    const BuddyModel &buddy = services_.buddy.model();
    connect(&buddy, &BuddyModel::phaseChanged, this,
            [this, &buddy] { services_.model.notch().setBuddyOut(buddy.isOut()); });
    // Free memory is released two seconds after the last change of phase or marks. Each change
    // replaces the pending call, and while the buddy is out there is none, so nothing is released
    // in the middle of its work.
    for (const auto signal : {&BuddyModel::phaseChanged, &BuddyModel::marksChanged})
        connect(&buddy, signal, this, [this, &buddy] {
            tidying_ = buddy.isOut() ? nullptr : services_.clock.after(2s, releaseFreeMemory);
        });
}

void Startup::microphone() {
    // On locking, everything stops if Vebo was listening or guiding, else only the guide is
    // stopped; unlocking just clears the flag.
    services_.microphone.onLockChanged = [this](bool isLocked) {
        // Set first, so that whatever the calls below set off already finds the screen locked.
        services_.turn.isLocked = isLocked;
        if (isLocked) // what had been asked is asked anew afterwards
            services_.approvals.giveWay();
        // What Vebo types would go into the lock screen, and so would its looks.
        if (isLocked && (services_.voice.isListening() || services_.guide.isBusy()))
            conversation_.stop.stopEverything();
        else if (isLocked)
            services_.guide.stop(); // the marks of what has ended
    };
    // By now the stealth step has set onUsers and onSleepChanged as well; it has to come before
    // this one, or their first reports could be missed.
    services_.microphone.start();
}

void Startup::matters() {
    OpenMatters &matters = services_.matters;
    matters.add(services_.approvals);
    matters.add(services_.approvals.refused());
    matters.add(services_.external);
    for (OpenMatter *const matter : services_.guide.matters())
        matters.add(*matter);
    matters.onTalk = [this] { conversation_.followUp.listenOn(); };
    connect(&services_.speaker, &Speaker::stopped, this, [&matters] { matters.fellSilent(); });
    connect(&services_.voice, &VoiceController::speechBegan, this,
            [this, &matters](milliseconds uptime) {
                // The flag tells whether the microphone was opened for an answer, which lets more
                // words pass as one.
                matters.wordsBegan(uptime, services_.voice.listensForAnAnswer());
            });
    Notch &notch = services_.model.notch();
    connect(&notch, &Notch::replyPageOpening, this,
            [&notch, &matters] { notch.setReplyPrompt(matters.askOnPage()); });
    // With an unfinished draft, leaving the page does not count as leaving the question.
    connect(&notch, &Notch::pageChanged, this, [&notch, &matters] {
        if (notch.page() != NotchPage::reply && notch.replyDraft().isEmpty())
            matters.leavePage();
    });
}

void Startup::stealth() {
    services_.microphone.onUsers = [this](const QStringList &users) {
        services_.stealth.micUsersChanged(users);
    };
    services_.microphone.onSleepChanged = [this](bool isAsleep) {
        services_.stealth.setMicrophoneAsleep(isAsleep);
    };
    // Runs on entering and on leaving stealth: the speaker follows the state, while the earcons
    // are stopped both times.
    connect(&services_.model.stealth(), &StealthState::isOnChanged, this, [this] {
        services_.speaker.setSilenced(services_.model.stealth().isOn());
        services_.earcons.stop();
    });
}

void Startup::agents() {
    // Both callbacks stand before the agents start, so that Git also notes what happens during the
    // start.
    services_.agents.onOrder = std::bind_front(&GitSkill::noteOrder, &services_.git);
    services_.agents.onWorkDone = std::bind_front(&GitSkill::noteWork, &services_.git);
    services_.agents.start();
    services_.git.start();
    // The next request may name a project that is new.
    const auto look = [this] {
        // Closing the notch or the end of listening calls this too; the condition keeps that from
        // setting off a refresh unless the other is still on.
        if (services_.model.notch().isExpanded() || services_.model.voice().isListening())
            services_.agents.refreshProjects();
    };
    connect(&services_.model.notch(), &Notch::isExpandedChanged, this, look);
    connect(&services_.model.notch(), &Notch::pageChanged, this, look);
    connect(&services_.model.voice(), &VoiceState::isListeningChanged, this, look);
}

void Startup::phone() {
    services_.agents.orchestrator().onSummary = [this](const QString &summary) {
        services_.phone.tellIfAway(summary);
    };
    services_.phone.start();
}

void Startup::brains() {
    services_.brains.start();
}

void Startup::mornings() {
    // The briefing is put together when the callback runs and not now, so it tells of that
    // morning.
    services_.mornings.start(
        [this] { conversation_.turns.brief(services_.briefing.morningBriefing()); });
}

void Startup::memory() {
    services_.memory.onChange = [this] {
        // What is handed over is a function and not a text: the facts are rendered for the request
        // at hand, from what the memory holds then.
        services_.brains.setFacts([this](const QString &request, bool mayBeMisled) {
            return services_.memory.rendered(request, mayBeMisled);
        });
    };
    services_.weather.knownHome = [this] { return services_.memory.home(); };
    // Forgetting reaches beyond the facts, because the conversation and the exchanges could still
    // repeat what was forgotten.
    services_.memory.onForget = [this] {
        services_.brains.forgetConversation();
        services_.history.forgetExchanges();
    };
    services_.memory.start();
    // Called by hand, so that the brains have the function even if starting the memory reported no
    // change.
    services_.memory.onChange();
}

void Startup::listening() {
    // All three conditions are read again whichever of them has changed, so the order of the
    // signals does not matter. Leaving stealth brings the wake word back only if the setting is on
    // and no voice is being calibrated.
    const auto wakeWord = [this] {
        services_.voice.setWakeWordEnabled(Settings::shared().wakeWordEnabled() &&
                                           !services_.model.stealth().isOn() &&
                                           !services_.model.voice().calibratingVoice());
    };
    // The voice gets the language first, so that the check for deafness is made for the new one.
    const auto language = [this] {
        services_.voice.setLocale(Settings::shared().localeID());
        services_.training.followLanguage();
        services_.microphone.showWhyDeaf();
    };
    connect(&Settings::shared(), &Settings::wakeWordEnabledChanged, this, wakeWord);
    connect(&services_.model.stealth(), &StealthState::isOnChanged, this, wakeWord);
    connect(&services_.model.voice(), &VoiceState::calibratingVoiceChanged, this, wakeWord);
    connect(&Settings::shared(), &Settings::localeIDChanged, this, language);
    connect(&services_.model.jobs(), &JobsState::projectsChanged, this, [this] { updateHints(); });
    // The labels of a question's options go before the other hints, so that they are recognised
    // when the user says one. The next update without options, after a reload of the applications
    // or a change of projects, leaves them out.
    connect(&services_.approvals, &Approvals::arrived, this, [this](const Asker &asker) {
        QStringList options;
        for (const AgentQuestion &question : asker.request.questions)
            for (const AgentQuestion::Option &option : question.options)
                options.append(option.label);
        if (!options.isEmpty())
            updateHints(options);
    });
    connect(&services_.voice, &VoiceController::commandHeard, this, [this](const QString &text) {
        conversation_.rules.handle(text, WordsFrom::microphone);
    });
    services_.voice.setMeaning(
        [this](const QString &word) { return conversation_.rules.isMeant(word); });
    // The signals tell of changes only, so the present state is applied once by hand, before the
    // voice starts.
    wakeWord();
    language();
    updateHints();
    services_.voice.start();
}

/// Names that the recogniser of speech would not expect, those that are said most before others.
void Startup::updateHints(const QStringList &options) {
    QStringList hints = options + displayNames(AgentKind::coding) + displayNames(AgentKind::chat);
    hints += ProjectRegistry::names(services_.model.jobs().projects());
    // At most a hundred names of applications, and last, so that they do not crowd out agents and
    // projects; a shorter list is taken whole.
    hints.append(services_.apps.contextualNames().mid(0, 100));
    services_.voice.setContextualStrings(hints);
}

} // namespace vebo
