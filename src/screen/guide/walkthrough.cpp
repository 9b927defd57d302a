/*
 * Leads to a goal in a loop of one picture, one sentence and one place to point at. step() looks
 * at the screen, asks the vision model, keeps the sentence and sets the watches; a press or Return
 * then calls advance(), which drops the watches and starts the next step after a pause. The loop
 * runs as long as goal_ is set, and step() reads it unchecked, so advance() and repeat() are for a
 * running guide. Failures, a reached goal and the limit of steps leave through end().
 */
#include "screen/guide/walkthrough.h"

#include "model/buddy/buddy_controller.h"
#include "platform/desktop_limits.h"
#include "platform/press_watch.h"
#include "screen/guide/grounded_stops.h"
#include "screen/guide/guide_prompts.h"
#include "screen/guide/guide_sentences.h"
#include "screen/guide/guide_tools.h"

namespace vebo {

namespace {

constexpr int mostSteps = 15;

QString instructions(const QString &goal) {
    if (!DesktopLimits::allows(DesktopLimits::Ability::trace)) // so clicks go unnoticed
        return localized("Guida: %1 · di' «avanti» dopo ogni passo, «stop» per finire",
                         "Guide: %1 · say “next” after each step, “stop” to end")
            .arg(goal);
    return localized("Guida: %1 · clicca dove indico, «stop» per finire",
                     "Guide: %1 · click where I point, “stop” to end")
        .arg(goal);
}

} // namespace

void Walkthrough::start(const QString &goal) {
    goal_ = goal;
    tools_.voice.notice({instructions(goal), "hand.point.up.left.fill"});
    work_.start(step());
}

void Walkthrough::stop() {
    goal_.reset();
    // The size of steps_ is the step number, so without this the next goal would not begin at step
    // 1.
    steps_.clear();
    watches_.clear();
    work_.stop();
}

void Walkthrough::advance() {
    // Dropped before the pause, or a second click during it would advance again.
    watches_.clear();
    tools_.buddy.finish(0s);
    work_.start(stepAfterAPause());
}

void Walkthrough::repeat() {
    // Watches exist only once step() has stored its sentence. With three steps said, the third is
    // removed and the new one is "Step 3" again; while the look is still going on, nothing is
    // removed, since the last sentence belongs to the step before.
    if (!watches_.isEmpty())
        steps_.removeLast();
    watches_.clear();
    work_.start(step());
}

Task<> Walkthrough::stepAfterAPause() {
    co_await tools_.clock.pause(900ms); // for the program to show what the click has done
    co_await step();
}

Task<> Walkthrough::step() {
    // Counts the steps already said: the fifteenth is still shown, and the call after it ends the
    // guide.
    if (steps_.size() >= mostSteps)
        co_return end(
            localized("Abbiamo fatto %1 passi: mi fermo qui.", "That's %1 steps: I'll stop here.")
                .arg(mostSteps));
    tools_.buddy.appear();
    const Result<Sight> sight = co_await Sight::take(tools_.eyes, *goal_);
    if (!sight)
        co_return end(sight.error().message);
    const auto written = co_await tools_.vision.look(
        {.image = sight->jpeg,
         .system = GuidePrompts::walkthrough(*sight),
         .request = GuidePrompts::nextStep(*goal_, steps_) + sight->controlsList(),
         .maxTokens = 120});
    if (!written)
        co_return end(written.error().message);
    GroundedReply reply = Grounding::parse(*written);
    if (const auto closing = GuideSentences::goalReached(*written, reply))
        co_return end(*closing);

    // A control that the goal names may stay in sight, and must not be every step.
    const QString named = steps_.isEmpty() ? *goal_ : QString();
    // One step points at one place at most, whatever else the reply names.
    reply.spots = reply.spots.mid(0, 1);
    const QList<BuddyStop> stops =
        co_await findStops(tools_.clock, tools_.eyes, *sight, reply, named);

    const QString sentence = GuideSentences::step(*written, reply, stops.size());
    steps_ += sentence;
    const int number = int(steps_.size());
    // Set after the sentence is stored, on which repeat() relies, and before it is spoken, so that
    // a click during the speech counts.
    watches_ = {watchPresses([this](bool) { advance(); }), watchReturns([this] { advance(); })};
    tools_.voice.say(localized("Passo %1: ", "Step %1: ").arg(number) + sentence,
                     tools_.walkthrough);
    // Without a place to point at, the sentence stands alone, and the watches still wait for the
    // user.
    if (stops.isEmpty())
        co_return;
    BuddyStop stop = stops.first();
    if (stop.label.isEmpty())
        stop.label = sentence;
    if (stop.action == StepAction::look)
        stop.action = StepAction::click;
    co_await tools_.buddy.visit(number, stop);
    co_await tools_.keepMarksInPlace();
}

void Walkthrough::end(const QString &sentence) {
    // Comes first, so that no watch starts another step while the closing sentence is said.
    stop();
    tools_.voice.say(sentence);
    tools_.buddy.finish(2s);
    tools_.buddy.clearMarks(2s);
}

} // namespace vebo
