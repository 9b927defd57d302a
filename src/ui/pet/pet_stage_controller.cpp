/*
 * Turns changes in the app's model into what stage_ holds: a scene, a ring or both, announced by
 * stageChanged. Events go through handle() to the director, whose cue play() makes into a scene; a
 * delayed call ends it and asks the director for the next. Apart from that, checkNotch() measures
 * the notch again, updates the ring and lets makeWay() send the pet off if it is in the way.
 * stop() ends a scene early and drops the director's plans.
 */
#include "ui/pet/pet_stage_controller.h"

#include "base/case_table.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/panel/notch_window.h"
#include "ui/pet/pet_choreography.h"

namespace vebo {

// What the pet plays for a returning user, by what the ring was calling for.
static constexpr CaseTable<PetRingKind, PetEventKind> greetings({
    {PetRingKind::alarm, PetEventKind::timer},
    {PetRingKind::permission, PetEventKind::waiting},
    {PetRingKind::question, PetEventKind::waiting},
    {PetRingKind::failed, PetEventKind::failed},
    {PetRingKind::finished, PetEventKind::done},
});

// The members' order in the class matters: geometry_ calls the surroundings_ already moved in, and
// idleWatch_ comes last because its coroutine uses the members before it.
PetStageController::PetStageController(AppModel &model, PetSignals &events,
                                       Surroundings surroundings)
    : model_(model)
    , clock_(model.clock())
    , surroundings_(std::move(surroundings))
    , geometry_(surroundings_.notch())
    , lastActivity_(clock_.uptime())
    , idleWatch_(watchIdleness()) {
    // Queued, so that the notch has taken the shape that goes with the news.
    connect(&events, &PetSignals::sent, this, &PetStageController::handle, Qt::QueuedConnection);
    connect(&model.music(), &MusicState::musicBannerChanged, this, [this, &events] {
        // The signal also comes when the banner goes, which is no news.
        if (model_.music().musicBanner())
            events.send({PetEventKind::track});
    });
    connect(&model.voice(), &VoiceState::userAwayChanged, this, &PetStageController::greet,
            Qt::QueuedConnection);
    connect(&model.notch(), &Notch::isExpandedChanged, this, &PetStageController::panelChanged);
    connect(&model.notch(), &Notch::lookChanged, this, &PetStageController::queueCheck);
    connect(&model.everyday(), &EverydayState::alarmRingingChanged, this,
            &PetStageController::queueCheck);
    connect(&Settings::shared(), &Settings::notchRingChanged, this,
            &PetStageController::queueCheck);
    watchActivity();
    watchHindrances();
}

void PetStageController::watchActivity() {
    connect(&model_.jobs(), &JobsState::runningCountChanged, this, [this] {
        const bool isWorking = model_.jobs().runningCount() > 0;
        // Only the change between no job and some job counts: a second job that starts beside the
        // first doesn't restart the clock for jobSeconds.
        if (isWorking == jobStarted_.has_value())
            return;
        lastActivity_ = clock_.uptime();
        jobStarted_ = isWorking ? std::optional(lastActivity_) : std::nullopt;
    });
    connect(&model_.voice(), &VoiceState::isListeningChanged, this, [this] {
        if (model_.voice().isListening())
            lastActivity_ = clock_.uptime();
    });
}

void PetStageController::watchHindrances() {
    const auto check = [this] {
        if (model_.stealth().isOn() || model_.notch().buddyOut() || !Settings::shared().petScenes())
            stop();
    };
    connect(&model_.stealth(), &StealthState::isOnChanged, this, check);
    connect(&model_.notch(), &Notch::buddyOutChanged, this, check);
    connect(&Settings::shared(), &Settings::petScenesChanged, this, check);
}

Task<> PetStageController::watchIdleness() {
    while (true) {
        // handle() renews lastActivity_, so after one try at a nap the next is more than ten
        // minutes away, even if the director declines.
        co_await clock_.pause(30s);
        // It naps only for somebody who is there to see it.
        if (clock_.uptime() - lastActivity_ > 10min && model_.notch().phase() == NotchPhase::idle &&
            surroundings_.sinceLastInput() < 1min)
            handle({PetEventKind::idle});
    }
}

void PetStageController::panelChanged() {
    lastActivity_ = clock_.uptime();
    if (model_.notch().isExpanded()) {
        panelOpened_ = lastActivity_;
        stop();
    } else if (lastActivity_ - panelOpened_ > 1s) {
        const PetEvent event = leftBehindOn(model_.notch().page(), geometry_.notchSize);
        QMetaObject::invokeMethod(this, [this, event] { handle(event); }, Qt::QueuedConnection);
    }
}

void PetStageController::greet() {
    // The signal comes for leaving as well as for returning; only the return is greeted. waiting()
    // itself doesn't look at userAway.
    if (const std::optional<PetRingKind> kind = waiting(); kind && !model_.voice().userAway())
        handle({greetings[*kind]});
}

void PetStageController::relayout() {
    // The new geometry must come first, since checkNotch() measures with it. stop() precedes the
    // check so that no scene is sent on a retreat just before it ends.
    geometry_ = surroundings_.notch();
    stop();
    checkNotch();
    Q_EMIT stageChanged(); // a ring moves with the notch
}

void PetStageController::handle(const PetEvent &event) {
    lastActivity_ = clock_.uptime();
    if (const std::optional<PetCue> cue = director_.cue(event, context(), lastActivity_))
        play(*cue);
}

PetContext PetStageController::context() const {
    const milliseconds now = clock_.uptime();
    // Without a running job the start falls back to now, which makes jobSeconds 0.
    return {.petScenes = Settings::shared().petScenes() && surroundings_.allowsStage() &&
                         !model_.notch().isCovered(),
            .stealth = model_.stealth().isOn(),
            .reduceMotion = surroundings_.reducesMotion(),
            .notchOpen = model_.notch().isExpanded() || model_.setup().setupCard(),
            .buddyOut = model_.notch().buddyOut(),
            .userAway = model_.voice().userAway(),
            .jobSeconds = std::chrono::duration<double>(now - jobStarted_.value_or(now)).count()};
}

PetStageLayout PetStageController::measure() const {
    return PetStageLayout::measure(geometry_, model_.notch().layout(NotchWindow::canvas));
}

double PetStageController::sideAwayFromPointer() const {
    return surroundings_.pointerX() > geometry_.centerX ? -1 : 1;
}

void PetStageController::play(PetCue cue) {
    const PetStageLayout layout = measure();
    const bool isLeftBehind = cue.kind == PetSceneKind::leftBehind;
    // With something below the notch the pet works beside it. The side is changed in the cue
    // itself, so the timeline follows it too.
    if (!isLeftBehind && !layout.space.obstacles.isEmpty())
        cue.side = sideAwayFromPointer();
    // A pet left behind by the panel has no side in its cue; its seat follows from where it
    // starts, and is the left one if that is unknown.
    const double seat = !isLeftBehind ? cue.side : cue.from && cue.from->x() >= 0 ? 1 : -1;
    stage_.space = layout.space;
    show({.cue = cue, .timeline = petTimeline(cue, layout.space), .space = layout.space}, seat);
}

void PetStageController::show(PetStageModel::Scene scene, double seat) {
    // The scene's clock starts here, so a timeline passed in must count from 0, a retreat's as
    // well.
    scene.started = clock_.uptime();
    scene.kind = Settings::shared().mascot();
    scene.brain = model_.notch().mascotBrain();
    // A scene of 4.5 seconds ends after 4550 ms, so its last pose is reached first. The new call
    // takes the place of the previous scene's. The duration is read before the scene is moved away
    // below.
    sceneEnd_ = clock_.after(milliseconds(qRound(1000 * scene.timeline.duration())) + 50ms,
                             [this] { sceneEnded(); });
    stage_.scene = std::move(scene);
    model_.notch().setPetOnStage(true);
    model_.notch().setPetSeat(seat);
    Q_EMIT stageChanged();
}

void PetStageController::sceneEnded() {
    // A following scene replaces this one directly, without the notch being told in between that
    // the pet has left.
    if (const std::optional<PetCue> next = director_.finish(clock_.uptime()))
        play(*next);
    else
        leaveStage();
}

void PetStageController::stop() {
    // The pending end and the director's plans go first, so that nothing follows the scene.
    // Without a scene there is nothing to announce.
    sceneEnd_.reset();
    director_.clear();
    if (stage_.scene)
        leaveStage();
}

void PetStageController::leaveStage() {
    stage_.scene.reset();
    model_.notch().setPetOnStage(false);
    model_.notch().setPetSeat(0);
    Q_EMIT stageChanged();
}

void PetStageController::setPreviewRing(std::optional<PetRingKind> ring) {
    previewRing_ = ring;
    checkNotch();
}

void PetStageController::setCaption(std::optional<QString> caption) {
    stage_.caption = std::move(caption);
    // Measured here because checkNotch() skips an empty stage, which may have no up-to-date space.
    stage_.space = measure().space;
    Q_EMIT stageChanged();
}

std::optional<PetRingKind> PetStageController::waiting() const {
    if (!Settings::shared().notchRing() || model_.stealth().isOn() || model_.notch().isExpanded())
        return std::nullopt;
    // The order is the rank: an alarm comes before a run that asks for something, then any other
    // waiting job, and last a run that has ended unseen.
    if (model_.everyday().alarmRinging())
        return PetRingKind::alarm;
    const RunViewModel *run = model_.jobs().run().get();
    if (run && run->permission()) {
        const bool asks = !run->permission()->questions.isEmpty() || run->permission()->plan;
        return asks ? PetRingKind::question : PetRingKind::permission;
    }
    if (model_.jobs().isWaiting())
        return PetRingKind::permission;
    using enum RunViewModel::Status;
    if (!run || !run->unseen() || run->status() == running || run->status() == stopped)
        return std::nullopt;
    // What is left here has ended by itself: any status but done counts as failed.
    return run->status() == done ? PetRingKind::finished : PetRingKind::failed;
}

void PetStageController::queueCheck() {
    // Several changes in a row lead to one check, after the current signals. The flag is cleared
    // before the check, so a change during it queues another.
    if (std::exchange(checkQueued_, true))
        return;
    const auto check = [this] {
        checkQueued_ = false;
        checkNotch();
    };
    QMetaObject::invokeMethod(this, check, Qt::QueuedConnection);
}

void PetStageController::checkNotch() {
    // A preview wins over everything. Otherwise a user who is present gets no ring, and one who is
    // away gets what waiting() finds.
    const std::optional<PetRingKind> ring =
        previewRing_ || !model_.voice().userAway() ? previewRing_ : waiting();
    if (!ring && stage_.isEmpty())
        return;
    const PetStageLayout layout = measure();
    // Compared before stage_ is overwritten. A notch that changes shape matters only while a ring
    // is lit.
    const bool hasChanged = ring != stage_.ring || (ring && layout.ringSpace != stage_.ringSpace);
    stage_.ring = ring;
    stage_.ringIsStill = surroundings_.reducesMotion();
    stage_.space = layout.space;
    stage_.ringSpace = layout.ringSpace;
    if (hasChanged)
        Q_EMIT stageChanged();
    if (stage_.scene)
        makeWay(layout);
}

void PetStageController::makeWay(const PetStageLayout &layout) {
    PetStageModel::Scene &scene = *stage_.scene;
    // Only the obstacles are renewed. The scene keeps the notch it began with, which blocks()
    // below uses to decide whether the pet is still inside.
    scene.space.obstacles = layout.space.obstacles;
    // A retreat runs to its end; starting it anew at each check would hold the pet up.
    if (scene.retreating)
        return;
    const double time = scene.secondsAt(clock_.uptime());
    const PetPose pose = scene.timeline.pose(time);
    const bool isBelow = scene.cue.side == 0 && scene.cue.kind != PetSceneKind::leftBehind;
    const bool meetsDrip = isBelow && layout.hasDrip;
    // The spoken report of a job comes a moment after its end, and would cut every bloom short.
    scene.staysOut |= meetsDrip && isPriority(scene.cue.kind) && time < 1.5;
    if (scene.staysOut && layout.hasDrip)
        return;
    // A drip drives off a pet below the notch even before they touch; in other cases there must be
    // an overlap.
    if (!meetsDrip && !layout.space.blocks(pose, &scene.space))
        return;
    // It leaves on the side where it already is, so x = -20 gives -1. Within a point of the middle
    // the pointer decides.
    const double side = std::abs(pose.x) > 1 ? std::copysign(1, pose.x) : sideAwayFromPointer();
    // The retreat is worked out from the old timeline and space before show() replaces the scene
    // that holds them.
    show({.cue = scene.cue,
          .timeline = petRetreat(scene.timeline, time, side, scene.space),
          .space = layout.space,
          .retreating = true},
         side);
}

} // namespace vebo
