/*
 * Asks a vision model about a picture of the screen, says its reply and lets the buddy point at
 * the places in it. answer() takes a Sight, asks the model, parses the reply, finds its stops and
 * hands them to present() with the sentence. If the picture or the model fails, giveUp() says why
 * and ends the buddy's turn. showOff() goes a shorter way with the bare picture and the first
 * spot, and leaves recent_ as it is.
 */
#include "screen/guide/show_me.h"

#include "model/buddy/buddy_controller.h"
#include "platform/desktop.h"
#include "screen/guide/grounded_stops.h"
#include "screen/guide/guide_prompts.h"
#include "screen/guide/guide_sentences.h"
#include "screen/guide/guide_tools.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perception.h"

namespace vebo {

ShowMe::ShowMe(GuideTools &tools)
    : tools_(tools)
    , menu_(tools.clock, *tools.eyes.desktop.keyboard) {}

Task<> ShowMe::answer(QString request, QList<QPointF> stroke) {
    tools_.buddy.appear();
    // Constructed before the picture is taken, so it covers the whole time up to findStops(),
    // which gets it.
    const InputGuard guard(tools_.clock, *tools_.eyes.desktop.inputWatch);
    const Result<Sight> sight = co_await Sight::take(tools_.eyes, request, stroke);
    if (!sight)
        co_return giveUp(sight.error().message);

    const QString circled = stroke.size() > 1 ? GuidePrompts::strokeNote() : QString();
    const auto written =
        co_await tools_.vision.look({.image = sight->jpeg,
                                     .system = GuidePrompts::showMe(*sight),
                                     .request = request + circled + sight->controlsList(),
                                     .earlier = recent_,
                                     .maxTokens = 220});
    if (!written)
        co_return giveUp(written.error().message);

    const GroundedReply reply = Grounding::parse(*written);
    // Only the bare request is kept, without the stroke note and the list of controls, which
    // belong to this one picture.
    recent_ += {request, reply.spoken};
    // With four exchanges the start is 1 and the oldest falls out. With one it is -2, which mid()
    // takes as the whole list.
    recent_ = recent_.mid(recent_.size() - 3);
    tools_.buddy.model().setStroke({});
    const QList<BuddyStop> stops =
        co_await findStops(tools_.clock, tools_.eyes, *sight, reply, request, &guard);
    // A menu left open keeps the keyboard to itself, so this has to be in place before the answer
    // is said, or the user's keys for Vebo would not get through.
    menu_.watch();
    co_await present(stops, GuideSentences::answer(*written, reply, stops.size()));
}

void ShowMe::giveUp(const QString &why) {
    tools_.voice.say(why);
    tools_.buddy.finish(0s);
}

Task<> ShowMe::present(QList<BuddyStop> stops, QString sentence) {
    BuddyController &buddy = tools_.buddy;
    // A line that hangs under the notch would hide what lies there.
    const QRectF hidden = buddy.notch().adjusted(-160, -60, 160, 0);
    // The strip reaches 160 points past the notch on both sides: for a notch from 600 to 800 it
    // runs from 440 to 960. Only a single stop can carry the whole sentence as its label; on a
    // tour the stops keep their own.
    const bool isHidden = stops.size() == 1 && hidden.contains(stops.first().point);
    if (isHidden)
        stops.first().label = sentence;
    // Speech starts here and goes on while the buddy moves. Each branch awaits it before finish().
    const Completion<> said = tools_.voice.sayWhole(
        sentence, isHidden ? GuideVoice::Where::elsewhere : GuideVoice::Where::notch);
    if (stops.size() > 1) {
        co_await buddy.tour(stops, 1600ms);
        co_await said;
        buddy.finish(1500ms);
        tools_.leaveMarks();
    } else if (stops.size() == 1) {
        buddy.point(stops.first(), BuddyController::Circle::yes);
        co_await buddy.landing();
        // Has to be read before the next line, after which it would be true in any case.
        const bool isOnlyWritten = said.isComplete(); // where Vebo is mute, the user has to read
        co_await said;
        buddy.finish(isOnlyWritten ? GuideVoice::readingTime(sentence) : 2500ms);
    } else {
        co_await said;
        buddy.finish(0s);
    }
}

Task<> ShowMe::showOff() {
    BuddyController &buddy = tools_.buddy;
    buddy.appear();
    const Result<Sight> sight = co_await Sight::ofPicture(tools_.eyes, {});
    if (!sight)
        co_return giveUp(sight.error().message);
    const auto written = co_await tools_.vision.look(
        {.image = sight->jpeg,
         .system = GuidePrompts::demo(),
         .request = localized("Guarda il mio schermo e indica qualcosa di interessante.",
                              "Look at my screen and point at something interesting."),
         .maxTokens = 60});
    if (!written)
        co_return giveUp(written.error().message);
    const GroundedReply reply = Grounding::parse(*written);
    // With nothing to point at, the reply is said instead of written beside a place.
    if (reply.spots.isEmpty())
        co_return giveUp(GuideSentences::answer(*written, reply, 0));
    const GroundedSpot &spot = reply.spots.first();
    buddy.point({.point = Grounding::screenPoint(spot.point, sight->display),
                 .label = reply.spoken.isEmpty() ? spot.label.value_or(QString()) : reply.spoken},
                BuddyController::Circle::yes);
    buddy.finish(5s);
}

} // namespace vebo
