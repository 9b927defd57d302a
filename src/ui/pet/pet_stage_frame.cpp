/*
 * Builds one moment of the stage and paints it on request. `compose` comes first: it draws the
 * light and the pet into a canvas each and keeps the caption, and `area` and `paint` then only
 * read what it left. Both canvases count from the middle of the notch's lower edge, so each layer
 * carries that point as its `mouth` and is moved by it when painted. What the notch covers is
 * cleared from each layer after drawing.
 */
#include "ui/pet/pet_stage_frame.h"

#include <cmath>
#include <numbers>

#include "ui/kit/color_mix.h"
#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/kit/type.h"
#include "ui/mascot/mascot_shapes.h"
#include "ui/pet/pet_painter.h"
#include "ui/pet/pet_ring.h"

namespace vebo {

namespace {

/// Times a highlight's width. A line of less than a point can't be seen from across a room.
constexpr double boldness = 2.5;

/// A highlight and where it lies.
struct Piece : PetRing::Highlight {
    QPolygonF line;
    Qt::PenCapStyle cap;
};

// Cuts out the stretch between two fractions of the outline, counted in segments and not in
// length. With 101 points, 0.255 to 0.275 starts halfway along segment 25, takes in points 26 and
// 27 and ends halfway along segment 27. The outline needs at least two points.
QPolygonF partOf(const QPolygonF &outline, double from, double to) {
    const double steps = double(outline.size() - 1);
    const auto at = [&](double part) {
        // A part of 1 would land on the last point, which has no successor. The cap picks the last
        // segment instead and goes to its end.
        const auto index = qsizetype(std::min(part * steps, steps - 1));
        return QLineF(outline[index], outline[index + 1]).pointAt(part * steps - double(index));
    };
    QPolygonF line{at(from)};
    // Strictly less, so that a point lying right at `to` isn't added twice.
    for (auto index = qsizetype(from * steps) + 1; double(index) < to * steps; ++index)
        line += outline[index];
    return line << at(to);
}

void stroke(QPainter &painter, const Piece &piece, const QColor &color, double opacity,
            double width) {
    painter.setPen(QPen(MascotShapes::seenThrough(color, std::min(opacity * piece.intensity, 1.)),
                        width, Qt::SolidLine, piece.cap, Qt::RoundJoin));
    painter.drawPolyline(piece.line);
}

/// A blurred line is a row of blurred dots that hold as much colour.
void glow(DustCanvas &canvas, const Piece &piece) {
    // The dot's area is to the line's stretch as `share` tells. A piece 2 wide gives a width of 6
    // and a radius of 3.46, thus a disc of 37.7; a step of 3 covers 18, so its dot gets 0.48 of
    // the strength.
    const double width = 3 * piece.width, radius = width / std::numbers::sqrt3;
    for (qsizetype index = 1; index < piece.line.size(); ++index) {
        const QLineF step(piece.line[index - 1], piece.line[index]);
        const double share = step.length() * width / (std::numbers::pi * radius * radius);
        canvas.hazeDot(step.center(), radius, 1.6, 0.55 * piece.intensity * share);
    }
}

/// Starts the canvas anew with the light as it is at that second; empty while it pauses.
void drawRing(DustCanvas &canvas, double scale, PetRingKind kind, const PetSpace &space,
              double time) {
    const QPolygonF outline = PetRing::outline(space);
    std::vector<Piece> pieces;
    QRectF area;
    for (const PetRing::Highlight &light : PetRing::light(kind, time)) {
        pieces.push_back({light, partOf(outline, light.from, light.to), Qt::FlatCap});
        pieces.back().width *= boldness;
        // The margin leaves room for the stroke's width and the haze, which reach beyond the bare
        // line.
        area |= pieces.back().line.boundingRect().adjusted(-10, -10, 10, 10);
    }
    // Also without any piece, or the light of the frame before would stay.
    canvas.start(area, scale);
    if (pieces.empty())
        return;
    // Flat caps end right at the piece's end, while round ones reach half a width further, so only
    // the outermost pieces get them. With a single piece both are the same.
    pieces.front().cap = pieces.back().cap = Qt::RoundCap;

    const QColor color = PetRing::style(kind).color, core = mixColors(color, Qt::white, 0.25);
    canvas.paint([&](QPainter &painter) {
        // Two points wider than the light, so a dark rim of one point shows on either side.
        for (const Piece &piece : pieces) // on a light wallpaper light alone can't be seen
            stroke(painter, piece, Qt::black, 0.5, piece.width + 2);
    });
    for (const Piece &piece : pieces)
        glow(canvas, piece);
    canvas.addHaze(color.rgb());
    canvas.paint([&](QPainter &painter) {
        for (size_t index = 0; index < pieces.size(); ++index)
            stroke(painter, pieces[index], index < 2 ? core : color, 1.4, pieces[index].width);
        // At a height of 32 all above -22.4 is gone, and all below -3.2 has its full strength.
        QLinearGradient fade(0, -space.height, 0, 0); // out towards the top of the screen
        fade.setStops({{0.3, Qt::transparent}, {0.9, Qt::white}});
        // Keeps what is there by the alpha of the fill, whose colour doesn't matter. It has to
        // come last, to fade all that was painted before.
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        painter.fillRect(canvas.area(), fade);
    });
}

QFont captionFont() {
    return Type::font(11, QFont::DemiBold, "rounded");
}

// Needs `stage.ring` to be set.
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
    // Twice as high as the notch: at a height of 32 it begins at -64, while the screen ends at
    // -32, so the upper rounding is out of sight.
    return continuousRectangle(
        {-space.halfWidth, -2 * space.height, 2 * space.halfWidth, 2 * space.height}, space.corner);
}

} // namespace

// Only after the canvas is drawn, as clearing can't hold back what is painted later.
void PetStageFrame::Layer::putBehind(const PetSpace &space) {
    mouth = mouthOf(space);
    wipe(notchOf(space));
}

void PetStageFrame::Layer::wipe(const QPainterPath &shape) {
    canvas.paint([&](QPainter &painter) {
        // Leaves transparent pixels whatever the brush, so the black never shows.
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillPath(shape, Qt::black);
    });
}

void PetStageFrame::compose(const PetStageModel &stage, milliseconds now, double scale) {
    if (stage.ring)
        drawRing(ring_.canvas, scale, *stage.ring, stage.ringSpace, ringTime(stage, now));
    else
        ring_.canvas.start({}, scale);
    ring_.putBehind(stage.ringSpace);
    if (stage.scene)
        PetPainter::draw(pet_.canvas, scale, *stage.scene, stage.scene->secondsAt(now));
    else
        pet_.canvas.start({}, scale);
    pet_.putBehind(stage.space);
    // The drips count from the same origin as the canvas, so they can be cleared from it unmoved.
    if (stage.scene && stage.scene->staysOut)
        for (const QRectF &drip : stage.space.obstacles)
            pet_.wipe(continuousRectangle(drip, 0));
    // After `putBehind`, which sets the mouth that this is moved by.
    occluder_ = stage.drawsOccluder ? notchOf(stage.space).translated(pet_.mouth) : QPainterPath();
    caption_ = stage.caption;
}

QRectF PetStageFrame::captionArea() const {
    if (!caption_)
        return {};
    QRectF area({}, QFontMetricsF(captionFont()).size(0, *caption_) + QSizeF(18, 8));
    // Centred at (420, 304) on a canvas of 840 by 320.
    area.moveCenter({PetStageModel::canvas.width() / 2., PetStageModel::canvas.height() - 16});
    return area;
}

QRectF PetStageFrame::area() const {
    // A null rectangle adds nothing to a union, so parts that are absent don't stretch the area.
    return ring_.area() | pet_.area() | occluder_.boundingRect() | captionArea();
}

void PetStageFrame::paint(QPainter &painter) const {
    painter.save();
    painter.fillPath(occluder_, Qt::black);
    // The pet comes second and so lies over the light.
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
