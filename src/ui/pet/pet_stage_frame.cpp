#include "ui/pet/pet_stage_frame.h"

#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/kit/type.h"
#include "ui/pet/pet_painter.h"
#include "ui/pet/ring_painter.h"

namespace vebo {

namespace {

QFont captionFont() {
    return Type::font(11, QFont::DemiBold, "rounded");
}

double ringTime(const PetStageModel &stage, milliseconds now) {
    if (stage.ringIsStill)
        return PetRing::style(*stage.ring).sweep / 2; // under the middle of the notch
    return std::chrono::duration<double>(now).count();
}

/// The middle of the notch's lower edge, from which a space counts.
QPointF mouthOf(const PetSpace &space) {
    return {PetStageModel::canvas.width() / 2., space.height};
}

/// Its upper corners lie above the screen.
QPainterPath notchOf(const PetSpace &space) {
    return continuousRectangle(
        {-space.halfWidth, -2 * space.height, 2 * space.halfWidth, 2 * space.height}, space.corner);
}

} // namespace

void PetStageFrame::Layer::putBehind(const PetSpace &space) {
    mouth = mouthOf(space);
    wipe(notchOf(space));
}

void PetStageFrame::Layer::wipe(const QPainterPath &shape) {
    canvas.paint([&](QPainter &painter) {
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillPath(shape, Qt::black);
    });
}

void PetStageFrame::compose(const PetStageModel &stage, milliseconds now, double scale) {
    if (stage.ring)
        PetPainter::drawRing(ring_.canvas, scale, *stage.ring, stage.ringSpace,
                             ringTime(stage, now));
    else
        ring_.canvas.start({}, scale);
    ring_.putBehind(stage.ringSpace);
    if (stage.scene)
        PetPainter::draw(pet_.canvas, scale, *stage.scene, stage.scene->secondsAt(now));
    else
        pet_.canvas.start({}, scale);
    pet_.putBehind(stage.space);
    if (stage.scene && stage.scene->staysOut)
        for (const QRectF &drip : stage.space.obstacles)
            pet_.wipe(continuousRectangle(drip, 0));
    occluder_ = stage.drawsOccluder ? notchOf(stage.space).translated(pet_.mouth) : QPainterPath();
    caption_ = stage.caption;
}

QRectF PetStageFrame::captionArea() const {
    if (!caption_)
        return {};
    QRectF area({}, QFontMetricsF(captionFont()).size(0, *caption_) + QSizeF(18, 8));
    area.moveCenter({PetStageModel::canvas.width() / 2., PetStageModel::canvas.height() - 16});
    return area;
}

QRectF PetStageFrame::area() const {
    return ring_.area() | pet_.area() | occluder_.boundingRect() | captionArea();
}

void PetStageFrame::paint(QPainter &painter) const {
    painter.save();
    painter.fillPath(occluder_, Qt::black);
    for (const Layer *layer : {&ring_, &pet_})
        painter.drawImage(layer->area().topLeft(), layer->canvas.image());
    if (caption_) {
        const QRectF area = captionArea();
        painter.fillPath(continuousRectangle(area, area.height() / 2), Colors::black(0.65));
        painter.setFont(captionFont());
        painter.setPen(Colors::white(0.85));
        painter.drawText(area, Qt::AlignCenter, *caption_);
    }
    painter.restore();
}

} // namespace vebo
