#include "assistant/requests/stop_control.h"

#include <algorithm>
#include <array>

#include "agents/approvals/approvals.h"
#include "agents/jobs/git_skill.h"
#include "assistant/jobs/coding_jobs.h"
#include "assistant/questions/open_matters.h"
#include "assistant/turns/brain_turns.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/characters.h"
#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "language/leaning_words.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/voice_state.h"
#include "screen/guide/screen_guide.h"
#include "skills/music/music_skill.h"
#include "skills/timers/timer_skill.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

bool asksToTakeBack(const Words &said, const History::Entry &lastDone) {
    const auto &values = lastDone.changeable.values;
    const bool wasRemoved = !values.isEmpty() && std::holds_alternative<Which>(values.first());
    return asksToTakeBack(said, lastDone.about) ||
           (wasRemoved && asksToGiveBack(said, lastDone.about));
}

static QString cantUndo() {
    return localized("Questo non lo posso annullare.", "I can't take that back.");
}

StopControl::StopControl(AppModel &model, TurnState &turn, OpenMatters &matters, BrainTurns &turns,
                         Announcer &announcer, Speaker &speaker, VoiceController &voice,
                         ScreenGuide &guide, TimerSkill &timers, MusicSkill &music,
                         CodingJobs &agents, GitSkill &git, History &history)
    : model_(model)
    , turn_(turn)
    , matters_(matters)
    , turns_(turns)
    , announcer_(announcer)
    , speaker_(speaker)
    , voice_(voice)
    , guide_(guide)
    , timers_(timers)
    , music_(music)
    , agents_(agents)
    , git_(git)
    , history_(history) {}

void StopControl::leaveReplyPage() {
    model_.notch().setReplyDraft({});
    if (model_.notch().isExpanded() && model_.notch().page() == NotchPage::reply)
        model_.notch().collapse();
}

void StopControl::leaveTheScreen() {
    speaker_.stop();
    guide_.stop();
    agents_.stopper().stopPrompts();
}

void StopControl::stopEverything() {
    turns_.stop();
    music_.cancel();
    voice_.cancel();
    voice_.setLongForm(false);
    speaker_.stop();
    timers_.silence();
    turn_.dictating = false;
    turn_.lastSpoken.clear();
    matters_.endQuestion();
    agents_.approvals().holdOff();
    model_.voice().setIsDictating(false);
    model_.voice().setIsThinking(false);
    model_.voice().setTranscript({});
    guide_.stop();
    agents_.stopper().stopPrompts();
    leaveReplyPage();
    model_.notch().showToast({localized("Silenzio", "Quiet"), "mic.slash.fill"}, 1200ms);
}

void StopControl::hide() {
    speaker_.stop();
    leaveReplyPage();
    model_.notch().collapse();
}

void StopControl::skipReply() {
    leaveReplyPage();
    matters_.endQuestion();
}

void StopControl::stopConversation() {
    leaveReplyPage();
    matters_.endQuestion();
    turns_.stop();
    speaker_.stop();
    turn_.lastSpoken.clear();
    guide_.stop();
}

void StopControl::cancel(const QString &words) {
    if (git_.stop()) // which has told the user to say so
        return speaker_.stop();
    const bool wasDone = doneLast(words);
    if (takeBackDeed(words))
        return;
    if (isTelling() || matters_.hasQuestion()) {
        const bool wereNews =
            speaker_.tellsNews() || (turn_.cutOffFor == turn_.turn && turn_.wereNewsCutOff);
        stopWork();
        const bool hadAsked = matters_.endQuestion(); // often what it was just saying
        if (wereNews && !hadAsked)
            tellWhoWorks();
    } else if (wasDone && !stopWork()) {
        tell(cantUndo());
    } else if (!wasDone && !stopLast()) {
        showOkay();
    }
}

int StopControl::lastAsked() const {
    return std::max(history_.last(History::Kind::request), history_.last(History::Kind::question));
}

/// Of all that goes on, what began last.
bool StopControl::stopLast() {
    using Kind = History::Kind;
    struct Running {
        int since;
        std::function<bool()> stop;
    };
    std::array all{
        Running{lastAsked(), [this] { return stopWork(); }},
        Running{history_.last(Kind::music), [this] { return music_.pause(); }},
        Running{history_.last(Kind::job),
                [this] { return !hasJustAnswered() && !agents_.stopper().stopNewest().isEmpty(); }},
    };
    stableSort(all, [](const Running &one) { return -one.since; });
    return std::ranges::any_of(all, [](const Running &one) { return one.stop(); });
}

/// "Stop" was for the answer then, and comes a moment late.
bool StopControl::hasJustAnswered() const {
    using Kind = History::Kind;
    const History::Entry *last =
        history_.newest({Kind::request, Kind::question, Kind::deed, Kind::job});
    return last && last->kind == Kind::question && history_.newest({Kind::speech}, 4s);
}

/// What "cancel that" is about. What Vebo has turned to since is nearer, while it goes on.
const History::Entry *StopControl::doneLast(const QString &words) const {
    const Request said(words);
    const History::Entry *last = history_.lastDone(true);
    const bool isClear = last && asksToTakeBack(said.words(), *last);
    if (!isClear && !said.words().holds(V::takeBack))
        return nullptr;
    const History::Entry *done = isClear ? last : history_.lastDone(false);
    const History::Entry *asked =
        history_.newest({History::Kind::request, History::Kind::question});
    const bool hasTurnedAway = done && asked && asked->number > done->number;
    const bool isBusy = turns_.isRunning() || isTelling() || matters_.hasQuestion();
    return hasTurnedAway && isBusy ? nullptr : done;
}

bool StopControl::takeBackDeed(const QString &words) {
    const History::Entry *done = doneLast(words);
    if (!done || !done->undo)
        return false;
    speaker_.stop(); // it may still confirm it
    const QString told =
        done->number > lastAsked()
            ? localized("Tutto come prima.", "Undone.")
            : localized("Annullato: %1", "Undone: %1").arg(firstCharacters(done->about, 80));
    undoing_.start(takeBack(history_.takeUndo(done->number), told));
    return true;
}

Task<> StopControl::takeBack(WayBack undo, QString told) {
    const Result<> undone = co_await undo();
    tell(undone ? told : undone.error().message.isEmpty() ? cantUndo() : undone.error().message);
}

void StopControl::tell(const QString &line) {
    model_.notch().showToast({line, "arrow.uturn.backward"}, 3s);
    announcer_.speak(line, SpeechKind::answer);
}

/// Also when the user has cut it off to say that it is to stop.
bool StopControl::isTelling() const {
    return speaker_.isSpeaking() || turn_.cutOffFor == turn_.turn;
}

/// What Vebo is doing now.
bool StopControl::stopWork() {
    const bool wasTelling = isTelling();
    const bool wasAtWork = turns_.isRunning() || guide_.isBusy();
    speaker_.stop();
    turns_.stop();
    if (guide_.isBusy())
        guide_.stop();
    return music_.cancel() || wasTelling || wasAtWork;
}

/// "Stop" to the news of one job may have been for another.
void StopControl::tellWhoWorks() {
    if (const JobPointer job = agents_.board().newestActive())
        announcer_.speak(localized("%1 lavora ancora su %2.", "%1 is still working in %2.")
                             .arg(displayName(job->agent), job->run->projectName().value_or("~")),
                         SpeechKind::answer);
}

void StopControl::cancelAll() {
    const bool wasAtWork = stopWork(); // a brain may be about to start a job
    const bool hadAsked = matters_.endQuestion();
    QStringList stopped = agents_.stopper().stopAll();
    if (music_.pause())
        stopped += localized("la musica", "the music");
    if (turn_.hasSilenced)
        stopped += localized("la suoneria", "the ringing");
    stopped += timers_.cancelRunning();
    if (stopped.isEmpty() && (wasAtWork || hadAsked))
        return showOkay();
    announcer_.speak(stopped.isEmpty()
                         ? localized("Non c'è niente da fermare.", "Nothing is running.")
                         : localized("Ho fermato %1.", "I stopped %1.")
                               .arg(enumeration(stopped, userLanguage())),
                     SpeechKind::status);
}

void StopControl::dismiss(const QString &words) {
    if (takeBackDeed(words))
        return;
    stopWork();
    matters_.endQuestion();
    leaveReplyPage();
    showOkay();
}

void StopControl::showOkay() {
    model_.notch().showToast({localized("Ok", "Okay"), "hand.raised.fill"}, 1200ms);
}

void StopControl::hush(const QString &words) {
    if (!Request(words).words().holds(V::fallSilent) || !stopWork())
        setMuted(true);
}

void StopControl::setMuted(bool muted) {
    Settings::shared().setMuted(muted);
    if (muted)
        model_.notch().showToast(
            {localized("Muto: ti rispondo per scritto", "Muted: I'll answer in writing"),
             "speaker.slash.fill"},
            2s);
    else
        announcer_.speak(localized("Ok, torno a parlare.", "Okay, I'm talking again."),
                         SpeechKind::answer);
}

} // namespace vebo
