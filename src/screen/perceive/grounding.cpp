#include "screen/perceive/grounding.h"

#include <QJsonArray>
#include <QTransform>

#include "base/enum_names.h"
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
    QList<double> numbers;
    for (const QJsonValue element : value.toArray())
        if (element.isDouble())
            numbers += element.toDouble();
    return numbers.size() == count && std::ranges::all_of(numbers, isInRange) ? numbers
                                                                              : QList<double>();
}

QList<GroundedSpot> spotOf(const QJsonObject &object, StepAction usualAction) {
    const auto place = point(object);
    const auto element = elementID(object);
    if (!place && !element)
        return {};
    const QString label = object["label"].toString();
    return {{.point = place.value_or(QPointF()),
             .box = box(object),
             .label = label.isEmpty() ? std::nullopt : std::optional(label),
             .action = enumFromName<StepAction>(object["action"].toString()).value_or(usualAction),
             .element = element}};
}

QList<GroundedSpot> spotsOf(const QJsonObject &object) {
    const QJsonArray steps = object["steps"].toArray();
    const auto isObject = [](const QJsonValue &step) { return step.isObject(); };
    if (!object["steps"].isArray() || !std::all_of(steps.begin(), steps.end(), isObject))
        return spotOf(object, StepAction::look);
    QList<GroundedSpot> spots;
    for (const QJsonValue step : steps)
        spots += spotOf(step.toObject(), StepAction::click);
    return spots.mid(0, mostSpots);
}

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
        return {SpokenText::clean(reply), {}};
    return {SpokenText::clean(QString(reply).remove(found->start, found->length)),
            spotsOf(found->object)};
}

std::optional<int> elementID(const QJsonObject &object) {
    // Many write "[14]", as the list does.
    const QString written = object["id"].toVariant().toString().remove('[').remove(']');
    bool isNumber = false;
    const int number = written.toInt(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

std::optional<QRectF> box(const QJsonObject &object) {
    const QList<double> sides = coordinates(object["box_2d"], 4);
    if (sides.isEmpty() || sides[0] >= sides[2] || sides[1] >= sides[3])
        return std::nullopt;
    return QRectF(QPointF(sides[0], sides[1]), QPointF(sides[2], sides[3]));
}

std::optional<QPointF> point(const QJsonObject &object) {
    if (const QList<double> place = coordinates(object["point_2d"], 2); !place.isEmpty())
        return QPointF(place[0], place[1]);
    const auto area = box(object);
    return area ? std::optional(area->center()) : std::nullopt;
}

QRectF normalizedRect(const QRectF &area, const QRectF &display) {
    return display.isEmpty() ? QRectF() : toScreen(display).inverted().mapRect(area);
}

QRectF screenRect(const QRectF &box, const QRectF &display) {
    return toScreen(display).mapRect(box);
}

QPointF screenPoint(QPointF point, const QRectF &display) {
    return toScreen(display).map(point);
}

} // namespace vebo::Grounding
