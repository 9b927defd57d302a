/*
 * Draws the light round the notch into a canvas. Each highlight becomes a piece of the outline,
 * and all pieces go through the same passes: a dark backing, a haze, the bright line. A last pass
 * fades the whole towards the top, so the order of the passes matters.
 */
#include "ui/pet/ring_painter.h"

#include <cmath>
#include <numbers>

#include "ui/kit/color_mix.h"
#include "ui/mascot/mascot_shapes.h"

namespace vebo::PetPainter {

namespace {

/// Times a highlight's width. A line of less than a point can't be seen from across a room.
constexpr double boldness = 2.5;

/// A highlight and where it lies.
struct Piece : PetRing::Highlight {
    QPolygonF line;
    Qt::PenCapStyle cap;
};

// Both ends are fractions of the number of segments. On an outline of 11 points, 0.25 to 0.45 runs
// from the middle of segment 2 over points 3 and 4 to the middle of segment 4.
QPolygonF partOf(const QPolygonF &outline, double from, double to) {
    const double steps = double(outline.size() - 1);
    const auto at = [&](double part) {
        // Never beyond the last segment, as the next point is read too.
        const auto index = qsizetype(std::min(part * steps, steps - 1));
        return QLineF(outline[index], outline[index + 1]).pointAt(part * steps - double(index));
    };
    QPolygonF line{at(from)};
    for (auto index = qsizetype(from * steps) + 1; double(index) < to * steps; ++index)
        line += outline[index];
    return line << at(to);
}

void stroke(QPainter &painter, const Piece &piece, const QColor &color, double opacity,
            double width) {
    // The cap matters for the bright line: an opacity of 1.4 at an intensity of 0.8 would make
    // 1.12.
    painter.setPen(QPen(MascotShapes::seenThrough(color, std::min(opacity * piece.intensity, 1.)),
                        width, Qt::SolidLine, piece.cap, Qt::RoundJoin));
    painter.drawPolyline(piece.line);
}

/// A blurred line is a row of blurred dots that hold as much colour.
void glow(DustCanvas &canvas, const Piece &piece) {
    const double width = 3 * piece.width, radius = width / std::numbers::sqrt3;
    for (qsizetype index = 1; index < piece.line.size(); ++index) {
        const QLineF step(piece.line[index - 1], piece.line[index]);
        // The step's area over that of the dot, so long steps get stronger dots and the haze
        // doesn't depend on how finely the outline is divided.
        const double share = step.length() * width / (std::numbers::pi * radius * radius);
        canvas.hazeDot(step.center(), radius, 1.6, 0.55 * piece.intensity * share);
    }
}

} // namespace

void drawRing(DustCanvas &canvas, double scale, PetRingKind kind, const PetSpace &space,
              double time) {
    const QPolygonF outline = PetRing::outline(space);
    std::vector<Piece> pieces;
    QRectF area;
    for (const PetRing::Highlight &light : PetRing::light(kind, time)) {
        pieces.push_back({light, partOf(outline, light.from, light.to), Qt::FlatCap});
        // Before any pass, as backing, haze and line all go by this width.
        pieces.back().width *= boldness;
        area |= pieces.back().line.boundingRect().adjusted(-10, -10, 10, 10);
    }
    // The area has to be known by now, so the pieces are gathered first.
    canvas.start(area, scale);
    if (pieces.empty())
        return;
    pieces.front().cap = pieces.back().cap = Qt::RoundCap;

    const QColor color = PetRing::style(kind).color, core = mixColors(color, Qt::white, 0.25);
    canvas.paint([&](QPainter &painter) {
        for (const Piece &piece : pieces) // on a light wallpaper light alone can't be seen
            stroke(painter, piece, Qt::black, 0.5, piece.width + 2);
    });
    for (const Piece &piece : pieces)
        glow(canvas, piece);
    // The dots carry strength only; their colour comes in here.
    canvas.addHaze(color.rgb());
    canvas.paint([&](QPainter &painter) {
        // The first two pieces are drawn in the paler colour.
        for (size_t index = 0; index < pieces.size(); ++index)
            stroke(painter, pieces[index], index < 2 ? core : color, 1.4, pieces[index].width);
        QLinearGradient fade(0, -space.height, 0, 0); // out towards the top of the screen
        fade.setStops({{0.3, Qt::transparent}, {0.9, Qt::white}});
        // Multiplies what is there by the gradient's alpha, which is why it follows all strokes.
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        painter.fillRect(canvas.area(), fade);
    });
}

} // namespace vebo::PetPainter
