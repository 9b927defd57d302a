#pragma once

#include <optional>

#include <QJsonObject>
#include <QRectF>

#include "model/values/step_action.h"

namespace vebo {

/// A place at which a model pointed. Models count in thousandths of the picture, from its top left
/// corner.
struct GroundedSpot {
    QPointF point; ///< (0, 0) when only a control's number was given
    std::optional<QRectF> box;
    std::optional<QString> label;
    StepAction action = StepAction::look;
    std::optional<int> element; ///< a number of the list of controls

    bool operator==(const GroundedSpot &) const = default;
};

struct GroundedReply {
    QString spoken; ///< without its JSON
    QList<GroundedSpot> spots;
};

/// From what a model says about a picture to places on the screen.
namespace Grounding {

/// Whatever makes no sense is left out; at worst there are no spots.
GroundedReply parse(const QString &reply);

/// The number of the control that the object names: 12, "12", "[12]" or "#12".
std::optional<int> elementID(const QJsonObject &object);
/// The object's "box_2d".
std::optional<QRectF> box(const QJsonObject &object);
/// The object's "point_2d", or else the middle of its "box_2d".
std::optional<QPointF> point(const QJsonObject &object);
/// A word that is unknown means a click.
StepAction stepAction(const QString &word);

/// From the screen to a model's thousandths of the display, and back.
QRectF normalizedRect(const QRectF &area, const QRectF &display);
QRectF screenRect(const QRectF &box, const QRectF &display);
QPointF screenPoint(QPointF point, const QRectF &display);

} // namespace Grounding

} // namespace vebo
