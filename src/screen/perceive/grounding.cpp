/*
 * Turns a model's reply into spots, and converts places between the model's thousandths and the
 * screen. parse() takes the last JSON object that has a place, steps or a control's number, and
 * what is left of the reply is the spoken part. The object gives one spot, or one for each usable
 * step. If no such object is found, a pattern looks for a bare point in the text. The spots stay
 * in thousandths until screenRect() or screenPoint() is called with the display.
 */
#include "screen/perceive/grounding.h"

#include <QJsonArray>
#include <QRegularExpression>
#include <QTransform>

#include "base/loose_json.h"
#include "language/spoken_text.h"

namespace vebo::Grounding {

namespace {

constexpr double range = 1000;
constexpr qsizetype mostSpots = 5;

bool isInRange(double number) {
    return number >= 0 && number <= range;
}

/// Empty unless there are just so many, all in range.
QList<double> coordinates(const QJsonValue &value, qsizetype count) {
    // What isn't a number is skipped and not counted, so ["x", 300, 400] still passes for a point.
    QList<double> numbers;
    for (const QJsonValue element : value.toArray())
        if (element.isDouble())
            numbers += element.toDouble();
    return numbers.size() == count && std::ranges::all_of(numbers, isInRange) ? numbers
                                                                              : QList<double>();
}

// The usual action holds only where "action" is absent. If it is there with an unknown word,
// stepAction() makes it a click.
QList<GroundedSpot> spotOf(const QJsonObject &object, StepAction usualAction) {
    const auto place = point(object);
    const auto element = elementID(object);
    if (!place && !element)
        return {};
    const QString label = object["label"].toString();
    return {{.point = place.value_or(QPointF()),
             .box = box(object),
             .label = label.isEmpty() ? std::nullopt : std::optional(label),
             .action =
                 object.contains("action") ? stepAction(object["action"].toString()) : usualAction,
             .element = element}};
}

QList<GroundedSpot> spotsOf(const QJsonObject &object) {
    const QJsonArray steps = object["steps"].toArray();
    const auto isObject = [](const QJsonValue &step) { return step.isObject(); };
    // One step that is no object spoils the list, and the object itself is read as a single spot.
    // An empty list is valid and gives no spots.
    if (!object["steps"].isArray() || !std::all_of(steps.begin(), steps.end(), isObject))
        return spotOf(object, StepAction::look);
    QList<GroundedSpot> spots;
    for (const QJsonValue step : steps)
        spots += spotOf(step.toObject(), StepAction::click);
    // Cut only now, so that steps without a place don't use up the number.
    return spots.mid(0, mostSpots);
}

/// For a reply whose JSON is broken.
QList<GroundedSpot> loosePoint(const QString &reply) {
    // The opening bracket may be missing. A minus sign doesn't match, so negative places are never
    // found.
    static const QRegularExpression pattern(
        R"("point_2d"\s*:\s*\[?\s*(\d+(?:\.\d+)?)\s*,\s*(\d+(?:\.\d+)?))");
    QRegularExpressionMatch last;
    if (reply.lastIndexOf(pattern, &last) < 0)
        return {};
    const QPointF place(last.captured(1).toDouble(), last.captured(2).toDouble());
    if (!isInRange(place.x()) || !isInRange(place.y()))
        return {};
    return {{.point = place}};
}

// The model counts down from the top, the screen up from the bottom. On a display of 1920 by 1080
// at (0, 0), the point (500, 250) becomes (960, 1080 - 270) = (960, 810).
QTransform toScreen(const QRectF &display) {
    return QTransform()
        .translate(display.x(), display.y() + display.height())
        .scale(display.width() / range, -display.height() / range);
}

} // namespace

GroundedReply parse(const QString &reply) {
    const auto found = lastJsonObject(reply, [](const QJsonObject &object) {
        return object.contains("point_2d") || object.contains("box_2d") ||
               object["steps"].isArray() || elementID(object);
    });
    if (!found)
        return {SpokenText::clean(reply), loosePoint(reply)};
    return {SpokenText::clean(QString(reply).remove(found->start, found->length)),
            spotsOf(found->object)};
}

std::optional<int> elementID(const QJsonObject &object) {
    // Nine digits at most always fit an int.
    static const QRegularExpression written(R"(^[\[\]# ]*([+-]?\d{1,9})[\[\]# ]*$)");
    // The first key with a usable number wins; one with other words is passed over.
    for (const char *key : {"id", "element", "mark", "control"}) {
        const QJsonValue value = object[QLatin1StringView(key)];
        // Clamped first, because converting a double that is too large for an int is undefined.
        // Fractions are cut off: 3.7 gives 3.
        if (value.isDouble())
            return int(std::clamp(value.toDouble(), -1e9, 1e9));
        if (const auto number = written.match(value.toString()); number.hasMatch())
            return number.captured(1).toInt();
    }
    return std::nullopt;
}

std::optional<QRectF> box(const QJsonObject &object) {
    const QList<double> sides = coordinates(object["box_2d"], 4);
    // The order is left, top, right, bottom. Boxes that are turned round or have no area are
    // refused.
    if (sides.isEmpty() || sides[0] >= sides[2] || sides[1] >= sides[3])
        return std::nullopt;
    return QRectF(QPointF(sides[0], sides[1]), QPointF(sides[2], sides[3]));
}

std::optional<QPointF> point(const QJsonObject &object) {
    if (const QList<double> place = coordinates(object["point_2d"], 2); !place.isEmpty())
        return QPointF(place[0], place[1]);
    // The box [100, 200, 300, 400] gives the point (200, 300).
    const auto area = box(object);
    return area ? std::optional(area->center()) : std::nullopt;
}

StepAction stepAction(const QString &word) {
    static const std::pair<StepAction, QStringList> meanings[] = {
        {StepAction::move, {"move", "hover", "point", "vai", "sposta"}},
        {StepAction::type, {"type", "write", "scrivi", "digita", "input"}},
        {StepAction::scroll, {"scroll", "scorri"}},
        {StepAction::look, {"look", "guarda", "see"}},
    };
    // The whole word has to match, in upper or lower case: "typed" is unknown and so a click.
    for (const auto &[action, words] : meanings)
        if (words.contains(word, Qt::CaseInsensitive))
            return action;
    return StepAction::click;
}

QRectF normalizedRect(const QRectF &area, const QRectF &display) {
    // An empty display has no scale that could be inverted.
    return display.isEmpty() ? QRectF() : toScreen(display).inverted().mapRect(area);
}

QRectF screenRect(const QRectF &box, const QRectF &display) {
    return toScreen(display).mapRect(box);
}

QPointF screenPoint(QPointF point, const QRectF &display) {
    return toScreen(display).map(point);
}

} // namespace vebo::Grounding
