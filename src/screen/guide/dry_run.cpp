/*
 * Takes a question from a picture of the screen to the stops found for it, and returns the stages
 * as one text. Sight::take() captures, the vision model answers, Grounding::parse() reads spots
 * from the reply, and findStops() looks for the stops. A failed capture or reply comes back as a
 * short text in place of the report.
 */
#include "screen/guide/dry_run.h"

#include "base/enum_names.h"
#include "screen/guide/grounded_stops.h"
#include "screen/guide/guide_prompts.h"
#include "screen/guide/guide_tools.h"

namespace vebo {

namespace {

QString describe(const GroundedSpot &spot, const UIMap &map) {
    // resolve() is given the label as well as the id, and the report shows the spot's id beside
    // that of the control found. With no element or no match the bare point is shown.
    const auto control = spot.element ? map.resolve(spot.element, spot.label) : std::nullopt;
    if (!control)
        return QString("point (%1, %2) ").arg(spot.point.x()).arg(spot.point.y()) +
               spot.label.value_or(QString());
    return QString("id %1 → [%2] ").arg(*spot.element).arg(control->id) + kindName(control->kind) +
           ' ' + (control->menuPath.isEmpty() ? control->label : control->menuPath.join(" ▸ "));
}

QString describe(const BuddyStop &stop) {
    // Coordinates are cut and not rounded: 10.9 is printed as 10.
    return enumName(stop.action) + " “" + stop.label +
           QString("” at %1,%2").arg(int(stop.point.x())).arg(int(stop.point.y()));
}

} // namespace

Task<QString> dryRun(GuideTools &tools, QString question, std::optional<RunningApp> app) {
    const Result<Sight> sight = co_await Sight::take(tools.eyes, question, {}, std::move(app));
    if (!sight)
        co_return "no capture";
    // Starts after the capture, so the time is that of the model and of findStops().
    const milliseconds start = tools.clock.uptime();
    const auto written = co_await tools.vision.look({.image = sight->jpeg,
                                                     .system = GuidePrompts::showMe(*sight),
                                                     .request = question + sight->controlsList(),
                                                     .maxTokens = 220});
    if (!written)
        co_return "no reply";
    const GroundedReply reply = Grounding::parse(*written);
    const QList<BuddyStop> found =
        co_await findStops(tools.clock, tools.eyes, *sight, reply, question);
    const milliseconds time = tools.clock.uptime() - start;

    // Without a scan an empty map takes its place, and the report names the app “-” with 0
    // controls.
    const UIMap map = sight->scan ? sight->scan->map : UIMap{.app = "-"};
    QStringList spots;
    for (const GroundedSpot &spot : reply.spots)
        spots += describe(spot, map);
    QStringList stops;
    for (const BuddyStop &stop : found)
        stops += describe(stop);
    co_return QStringList{
        "Q: " + question,
        "app: " + map.app +
            QString(" controls: %1  %2 ms").arg(map.controls.size()).arg(time.count()),
        "reply: " + *written,
        "says: " + reply.spoken,
        "spots: " + spots.join(" | "),
        "stops: " + stops.join(" | "),
    }
        .join('\n');
}

} // namespace vebo
