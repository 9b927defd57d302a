#pragma once

#include <QPainterPath>

#include "ui/pet/dust_canvas.h"
#include "ui/pet/pet_stage_model.h"

namespace vebo {

/// The stage at one moment, in the points of its canvas. Nothing of it shows inside the notch.
class PetStageFrame {
public:
    void compose(const PetStageModel &stage, milliseconds now, double scale);

    /// All that `paint` touches.
    QRectF area() const;
    void paint(QPainter &painter) const;

private:
    struct Layer {
        DustCanvas canvas;
        QPointF mouth; ///< where the canvas has its origin

        /// Places it at the notch of this space, and wipes out what that covers.
        void putBehind(const PetSpace &space);
        void wipe(const QPainterPath &shape);
        QRectF area() const { return canvas.area().translated(mouth); }
    };

    QRectF captionArea() const;

    QPainterPath occluder_;
    Layer ring_;
    Layer pet_;
    std::optional<QString> caption_;
};

} // namespace vebo
