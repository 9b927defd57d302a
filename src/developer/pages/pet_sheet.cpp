/*
 * Composes a stage at 18 moments of its course and tiles the pictures six to a row, three rows on
 * the dark ground and then the same three on the light one. The two petSheet functions turn a kind
 * into a stage model, a length in seconds and the part of the canvas to show, and leave the
 * painting to sheetOf.
 */
#include "developer/pages/sheets.h"

#include "ui/kit/type.h"
#include "ui/pet/pet_choreography.h"
#include "ui/pet/pet_stage_frame.h"

namespace vebo {

/// `part` is of the stage's canvas.
static QImage sheetOf(PetStageModel stage, double seconds, QRect part, double scale) {
    constexpr int columns = 6, frames = 18;
    const QSize cell = part.size() + QSize(2, 2);
    const QSize size(columns * cell.width(), 2 * frames / columns * cell.height());
    QImage sheet((QSizeF(size) * scale).toSize(), QImage::Format_RGB32);
    sheet.setDevicePixelRatio(scale);
    sheet.fill(Qt::gray);
    QPainter painter(&sheet);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setFont(Type::font(10));
    painter.setPen(Qt::gray);
    stage.drawsOccluder = true;
    PetStageFrame frame;
    for (int index = 0; index < 2 * frames; ++index) {
        // The moments lie strictly inside the course: of 1.9 seconds the first is 0.1 and the last
        // 1.8, and index 18 starts again at 0.1.
        const double time = seconds * (index % frames + 1) / (frames + 1);
        frame.compose(stage, milliseconds(qRound(1000 * time)), scale);
        painter.resetTransform();
        // Just x is taken off, so `part` has to start at y 0, as it does in both calls.
        painter.translate(index % columns * cell.width() - part.x(),
                          int(index / columns) * cell.height());
        painter.setClipRect(part);
        painter.fillRect(part, index < frames ? 0x2B3140 : 0xEEF0F3);
        frame.paint(painter);
        painter.drawText(part.bottomLeft() + QPoint(4, -3), QString::number(time, 'f', 2));
    }
    return sheet;
}

QImage petSheet(PetSceneKind kind, double scale) {
    const PetSpace space;
    const PetCue cue{.kind = kind, .fromSize = 52};
    const PetTimeline timeline = petTimeline(cue, space);
    const int left = kind == PetSceneKind::leftBehind ? 165
                     : kind == PetSceneKind::scan     ? 380
                                                      : 330;
    return sheetOf({.scene = PetStageModel::Scene{cue, timeline, space}}, timeline.duration(),
                   {left, 0, 180, 160}, scale);
}

QImage petSheet(PetRingKind kind, double scale) {
    const PetRing::Style &style = PetRing::style(kind);
    return sheetOf({.ring = kind}, style.sweep * (1 + style.tail), {310, 0, 220, 60}, scale);
}

} // namespace vebo
