#pragma once

#include <QRectF>

#include "base/observable.h"
#include "model/values/step_action.h"

namespace vebo {

/// All that is seen of the buddy, in points on the screen, whose y grows upwards. It changes with
/// each frame, and so stands apart from AppModel.
class BuddyModel : public QObject {
    Q_OBJECT

public:
    enum class Phase { hidden, listening, thinking, flying, pointing };

    /// A numbered step. An arrow leads from each to the next.
    struct Mark {
        int id = 0;
        int number = 0;
        QRectF ring;
        QString label;
        StepAction action = StepAction::click;

        bool operator==(const Mark &) const = default;
    };
    /// The ripple of a click.
    struct Tap {
        int id = 0;
        QPointF point;

        bool operator==(const Tap &) const = default;
    };

private:
    // The orb
    VEBO_OBSERVABLE(Phase, phase, setPhase, Phase::hidden)
    VEBO_OBSERVABLE(QPointF, position, setPosition, {})
    VEBO_OBSERVABLE(double, scale, setScale, 1)
    /// Above 1 it is taller and narrower, to slide through the notch's edge.
    VEBO_OBSERVABLE(double, squash, setSquash, 1)
    VEBO_OBSERVABLE(std::optional<QRectF>, ring, setRing, {})
    VEBO_OBSERVABLE(QString, label, setLabel, {})

    // What the user circles
    VEBO_OBSERVABLE(QList<QPointF>, stroke, setStroke, {})
    /// The user may draw on the screen: the overlay takes the mouse.
    VEBO_OBSERVABLE(bool, capturingStroke, setCapturingStroke, false)

    // What stays when the orb has gone
    VEBO_OBSERVABLE(QList<Mark>, marks, setMarks, {})
    VEBO_OBSERVABLE(QList<Tap>, taps, setTaps, {})

public:
    bool isOut() const { return phase_ != Phase::hidden; }
    /// Whether there is anything to draw.
    bool isSeen() const { return isOut() || !marks_.isEmpty() || !taps_.isEmpty(); }

    Q_SIGNAL void changed();
};

} // namespace vebo
