/*
 * Ends, silences or hides what Vebo is doing, with a different reach for each entry point. Most of
 * them rest on stopWork(), which stops speech, brain turns, the guide and a pending music request
 * and reports whether there was anything to stop. cancel() goes from the nearest meaning of "stop"
 * to the farthest and ends at the first that fits, judging by the history and by what was going
 * on. State has to be read before stopWork() runs, since that wipes it out. Where nothing was
 * ended, the user hears what still runs or sees a short okay.
 */
#include "assistant/requests/stop_control.h"

#include "agents/projects/project_registry.h"
#include "assistant/requests/taking_back.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/enumeration.h"
#include "language/leaning_words.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/matters.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo {

/// Only these words end what wasn't heard last.
static constexpr V::Phrase stopping[] = {
    "basta",    "ferma",  "fermala", "fermalo", "fermati", "interrompi",
    "smettila", "stoppa", "abort",   "enough",  "stop",
};

// The draft goes in any case, but the notch collapses only from the reply page, so that another
// page stays open.
void StopControl::leaveReplyPage() {
    services_.model.notch().setReplyDraft({});
    if (services_.model.notch().isOn(NotchPage::reply))
        services_.model.notch().collapse();
}

// Brain turns and an open question are left alone here, unlike in stopConversation().
void StopControl::leaveTheScreen() {
    services_.speaker.stop();
    services_.guide.stop();
    services_.agents.stopper().stopPrompts();
}

// Coding jobs survive because only their prompts are stopped, and timers because they are
// silenced, not cancelled. The confirmation is a toast, as speech would break the silence just
// asked for.
void StopControl::stopEverything() {
    stopConversation();
    services_.voice.cancel();
    services_.voice.setLongForm(false);
    services_.timers.silence();
    services_.turn.dictating = false;
    services_.agents.approvals().holdOff();
    services_.model.voice().setIsDictating(false);
    services_.model.voice().setIsThinking(false);
    services_.model.voice().setTranscript({});
    services_.agents.stopper().stopPrompts();
    services_.model.notch().showToast({localized("Silenzio", "Quiet"), "mic.slash.fill"}, 1200ms);
}

// leaveReplyPage() is needed for the draft; the collapse after it is for the other pages. Work
// goes on, only the speech ends.
void StopControl::hide() {
    services_.speaker.stop();
    leaveReplyPage();
    services_.model.notch().collapse();
}

void StopControl::skipReply() {
    leaveReplyPage();
    services_.matters.endQuestion();
}

void StopControl::stopConversation() {
    skipReply();
    stopWork();
}

void StopControl::cancel(const QString &words) {
    using Kind = History::Kind;
    if (services_.git.stop()) // which has told the user to say so
        return services_.speaker.stop();
    const History::Entry *last =
        services_.history.newest({Kind::request, Kind::question, Kind::speech});
    // With several turns in hand, and no speech since the last request, "stop" takes back that
    // request alone and the others go on. If Vebo has spoken since, it is for the speech.
    if (turns_.hasSeveral() && last->kind != Kind::speech)
        return turns_.dropLast();
    // Read before stopWork() silences the speaker. If the user has cut the speech off in this
    // turn, the speaker is quiet already, and the note made at that moment counts.
    const bool wereNews = services_.turn.cutOffFor == services_.turn.turn
                              ? services_.turn.wereNewsCutOff
                              : services_.speaker.tellsNews();
    const bool wasAtWork = stopWork();
    if (services_.matters.endQuestion()) // often what it was just saying
        return;
    // A job is meant if it is the newest entry and either Vebo was still busy or the job entry is
    // under 15 seconds old. With nothing else going on, a job begun 10 seconds ago is stopped
    // here; one begun 40 seconds ago needs one of the stopping words.
    const bool isAboutJob = services_.history.isNewest(Kind::job) &&
                            (wasAtWork || services_.history.newest({Kind::job}, 15s));
    // After news no job is stopped. If work was stopped and no job is meant, nothing more is said,
    // as the stop itself is the answer. If there was no work, undo words get the reason why
    // nothing is left, stopping words reach for music or a job, and the rest hear what goes on.
    if (wereNews)
        tellWhoWorks(); // "stop" may have been for another job
    else if (isAboutJob)
        services_.agents.stopper().stopNewest();
    else if (!wasAtWork && wantedBack(Request(words).words()) == BackWish::undo) // "annulla"
        services_.io.fail(TakingBack::nothingLeft());
    else if (!wasAtWork && !(Request(words).words().containsAnyOf(stopping) && stopLast()))
        tellWhatGoesOn();
}

/// The music or a job, whichever began last.
bool StopControl::stopLast() {
    using Kind = History::Kind;
    // Counts as done only if a job was really stopped, so that the music is tried otherwise.
    const auto stopJob = [this] {
        return !hasJustAnswered() && !services_.agents.stopper().stopNewest().isEmpty();
    };
    // The later of the two is tried first, the other only if that ended nothing. With music at 8
    // and a job at 5, the music is paused; on equal values the job comes first.
    return services_.history.last(Kind::music) > services_.history.last(Kind::job)
               ? services_.music.pause() || stopJob()
               : stopJob() || services_.music.pause();
}

/// "Stop" was for the answer then, and comes a moment late.
bool StopControl::hasJustAnswered() const {
    using Kind = History::Kind;
    // Speech is left out of this list, or the answer itself would hide its question. A job or deed
    // begun since then makes the result false, and "stop" may end a job again.
    const History::Entry *last =
        services_.history.newest({Kind::request, Kind::question, Kind::deed, Kind::job});
    return last && last->kind == Kind::question && services_.history.newest({Kind::speech}, 4s);
}

/// Also when the user has cut it off to say that it is to stop.
bool StopControl::isTelling() const {
    return services_.speaker.isSpeaking() || services_.turn.cutOffFor == services_.turn.turn;
}

/// What Vebo is doing now.
bool StopControl::stopWork() {
    // Both are read before the stops below, which would make them false.
    const bool wasTelling = isTelling();
    const bool wasAtWork = turns_.isRunning() || services_.guide.isBusy();
    services_.speaker.stop();
    turns_.stop();
    services_.guide.stop(); // also what it has drawn
    // music.cancel() stands first because || skips what follows a true value: behind wasTelling it
    // would not be called while Vebo talks.
    return services_.music.cancel() || wasTelling || wasAtWork;
}

// Tells the caller whether it has spoken, so that tellWhatGoesOn() can go on to the timers when no
// job is active.
bool StopControl::tellWhoWorks() {
    const JobPointer job = services_.agents.board().newestActive();
    if (job)
        services_.announcer.speak(
            localized("%1 lavora ancora su %2.", "%1 is still working in %2.")
                .arg(displayName(job->agent), job->run->projectName().value_or("~")),
            SpeechKind::answer);
    return job != nullptr;
}

/// Nothing has ended, and the user may think so of what was spoken of last.
void StopControl::tellWhatGoesOn() {
    const QStringList timers = services_.timers.running();
    if (services_.history.isNewest(History::Kind::job) && tellWhoWorks())
        return;
    // Running timers are named only if a deed is the newest entry; otherwise the user hardly means
    // them, and a toast will do.
    if (timers.isEmpty() || !services_.history.isNewest(History::Kind::deed))
        return showOkay();
    services_.announcer.speak( // "stop it for a moment"
        localized("Va ancora avanti %1.", "Still running: %1.")
            .arg(enumeration(timers, userLanguage())),
        SpeechKind::answer);
}

void StopControl::cancelAll(const QString &words) {
    const ParseContext context{.projectNames =
                                   ProjectRegistry::names(services_.model.jobs().projects())};
    const Request said(words);
    const bool areAgentsMeant = workWish(said.words(), context) == WorkWish::stopAgents;
    constexpr V::Phrase switching[] = {"spegni", "turn", "shut"}; // lights and music, no work
    const bool wasAtWork = stopWork(); // a brain may be about to start a job
    const bool hadAsked = services_.matters.endQuestion();
    QStringList stopped;
    // "Turn everything off" holds "turn", so coding jobs go on while the music and the timers
    // below are ended.
    if (!said.words().containsAnyOf(switching))
        stopped = services_.agents.stopper().stopAll();
    // "Stop the agents" when none runs doesn't spill over to the music if the words name the jobs.
    // Words that leave this open, with no job stopped, are taken to mean the rest.
    const bool areOthersMeant = stopped.isEmpty() && !WordsOfText(words).say(V::called::jobs);
    if (!areAgentsMeant || areOthersMeant) { // "kill both"
        if (services_.music.pause())
            stopped += localized("la musica", "the music");
        // The ringing was silenced before this point and is only mentioned, so that the answer
        // covers it.
        if (services_.turn.hasSilenced)
            stopped += localized("la suoneria", "the ringing");
        // The names are collected first, as the next line cancels the timers they belong to.
        stopped += services_.timers.running();
        services_.timers.cancelRunning();
    }
    // Something without a name was ended, such as an answer or a question, so "Nothing is running"
    // would be wrong.
    if (stopped.isEmpty() && (wasAtWork || hadAsked))
        return showOkay();
    services_.announcer.speak(stopped.isEmpty()
                                  ? localized("Non c'è niente da fermare.", "Nothing is running.")
                                  : localized("Ho fermato %1.", "I stopped %1.")
                                        .arg(enumeration(stopped, userLanguage())),
                              SpeechKind::status);
}

void StopControl::dismiss() {
    stopWork();
    skipReply();
    showOkay();
}

void StopControl::showOkay() {
    services_.model.notch().showToast({localized("Ok", "Okay"), "hand.raised.fill"}, 1200ms);
}

// Words for falling silent end the current work, and Vebo is muted only if there was none. Other
// words mute at once and don't stop the work, since stopWork() isn't reached.
void StopControl::hush(const QString &words) {
    if (!Request(words).words().holds(V::fallSilent) || !stopWork())
        setMuted(true);
}

// The setting is changed first, so that the spoken confirmation comes when Vebo may speak again.
// Muting is confirmed on screen instead.
void StopControl::setMuted(bool muted) {
    Settings::shared().setMuted(muted);
    if (muted)
        services_.model.notch().showToast(
            {localized("Muto: ti rispondo per scritto", "Muted: I'll answer in writing"),
             "speaker.slash.fill"},
            2s);
    else
        services_.announcer.speak(localized("Ok, torno a parlare.", "Okay, I'm talking again."),
                                  SpeechKind::answer);
}

} // namespace vebo
