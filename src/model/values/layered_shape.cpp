/*
 * Turns the notation into layers once, then measures, paints or outlines them for any weight.
 * Reader walks through the text: a small letter opens a layer, and the capitals after it add to
 * that layer's path. The order of the layers matters, because a cut takes away only from what was
 * laid before it. Paint and outline treat kinds and pens alike, so a new kind has to be made known
 * to strokeWidth, cuts and fills.
 */
#include "model/values/layered_shape.h"

#include <charconv>

#include <QPainter>

namespace vebo {

static constexpr double softCorner = 1.3;
static constexpr double roomBesideCut = 1.5;

double LayeredShape::Layer::strokeWidth(double weight) const {
    switch (kind) {
    case 's':
    case 'k':
        return weight * factor;
    // The room is added on both sides: a weight of 2 with factor 1 cuts 2 + 2 * 1.5 = 5 units.
    case 'g':
        return weight * factor + 2 * roomBesideCut;
    case 't':
        return factor;
    case 'p':
        // The pen's round joins soften the corners, and the shape grows by half of this, 0.65
        // units, all round.
        return softCorner;
    default:
        return 0;
    }
}

// Qt draws a pen of width 0 as a hairline, so layers without a stroke need NoPen.
QPen LayeredShape::Layer::pen(double weight) const {
    const double width = strokeWidth(weight);
    return width > 0 ? QPen(Qt::white, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)
                     : QPen(Qt::NoPen);
}

class LayeredShape::Reader {
public:
    explicit Reader(std::string_view text)
        : rest_(text) {}

    // The notation must begin with a small letter, since a capital draws into the last layer.
    std::vector<Layer> layers() {
        std::vector<Layer> layers;
        while (skipSpaces(), !rest_.empty()) {
            const char letter = rest_.front();
            rest_.remove_prefix(1);
            if (std::islower(letter)) {
                layers.push_back({.kind = letter});
                layers.back().path.setFillRule(Qt::WindingFill);
                // A factor has to follow its letter directly; without one it stays 1.
                if (!rest_.empty() && std::isdigit(rest_.front()))
                    layers.back().factor = number();
            } else {
                draw(layers.back().path, letter);
            }
        }
        return layers;
    }

private:
    void skipSpaces() {
        while (!rest_.empty() && rest_.front() == ' ')
            rest_.remove_prefix(1);
    }
    // Where no number can be read it gives 0 and moves no further than the spaces.
    double number() {
        skipSpaces();
        double value = 0;
        const auto end = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value).ptr;
        rest_.remove_prefix(size_t(end - rest_.data()));
        return value;
    }
    QPointF point() {
        const double x = number();
        return {x, number()};
    }
    void draw(QPainterPath &path, char command) {
        switch (command) {
        case 'M':
            path.moveTo(point());
            return;
        case 'L':
            path.lineTo(point());
            return;
        case 'Q': {
            // Read in a statement of its own, because C++ leaves open which argument of a call is
            // evaluated first.
            const QPointF control = point();
            path.quadTo(control, point());
            return;
        }
        case 'C': {
            const QPointF first = point(), second = point();
            path.cubicTo(first, second, point());
            return;
        }
        case 'O': {
            const QPointF centre = point();
            const double radius = number();
            path.addEllipse(centre, radius, radius);
            return;
        }
        case 'E': {
            const QPointF centre = point(), radii = point();
            path.addEllipse(centre, radii.x(), radii.y());
            return;
        }
        case 'R': {
            const QPointF corner = point(), extent = point();
            const double radius = number();
            path.addRoundedRect({corner, QSizeF(extent.x(), extent.y())}, radius, radius);
            return;
        }
        case 'A':
        case 'B': {
            const QPointF centre = point();
            const double radius = number(), from = number(), sweep = number();
            const QRectF circle(centre - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
            // Without the move, arcTo joins the arc to the last point by a line. Qt counts angles
            // counter-clockwise and the notation clockwise, hence the minus signs: from 0 with a
            // sweep of 90 goes from the right to the bottom.
            if (command == 'B')
                path.arcMoveTo(circle, -from);
            path.arcTo(circle, -from, -sweep);
            return;
        }
        case 'X': // reversed, or it would cut where the two overlap
            // Maps x to 24 - x, so a point at 5 gets its mirror image at 19. Only what was drawn
            // before the X is mirrored.
            path.addPath(QTransform(-1, 0, 0, 1, field, 0).map(path).toReversed());
            return;
        default:
            path.closeSubpath();
            return; // Z
        }
    }

    std::string_view rest_;
};

LayeredShape::LayeredShape(std::string_view notation)
    : layers_(Reader(notation).layers()) {}

QRectF LayeredShape::ink(double weight) const {
    QRectF ink;
    for (const Layer &layer : layers_) {
        // A cut adds no ink, and what it removes isn't subtracted, so the rectangle may be larger
        // than what remains.
        if (layer.cuts())
            continue;
        // A stroke lies half on each side of its path: a width of 2 reaches 1 unit beyond it.
        const double reach = layer.strokeWidth(weight) / 2;
        ink |= layer.path.boundingRect().adjusted(-reach, -reach, reach, reach);
    }
    return ink;
}

void LayeredShape::paint(QPainter &painter, double weight) const {
    for (const Layer &layer : layers_) {
        // DestinationOut erases by the opacity of pen and brush, so the white here only has to be
        // opaque. It would erase a background as well.
        painter.setCompositionMode(layer.cuts() ? QPainter::CompositionMode_DestinationOut
                                                : QPainter::CompositionMode_SourceOver);
        painter.setPen(layer.pen(weight));
        painter.setBrush(layer.fills() ? QBrush(Qt::white) : QBrush(Qt::NoBrush));
        painter.drawPath(layer.path);
    }
}

QPainterPath LayeredShape::outline(double weight) const {
    constexpr double finer = 40; // Qt makes lines of curves, each some units long
    const auto larger = QTransform::fromScale(finer, finer);
    QPainterPath outline;
    outline.setFillRule(Qt::WindingFill);
    for (const Layer &layer : layers_) {
        const QPainterPath path = larger.map(layer.path);
        QPainterPath drawn = layer.fills() ? path : QPainterPath();
        if (QPen pen = layer.pen(weight); pen.style() != Qt::NoPen) {
            // The pen must grow with the path: a width of 2 units becomes 80.
            pen.setWidthF(finer * pen.widthF());
            drawn |= QPainterPathStroker(pen).createStroke(path);
        }
        // Follows the order of painting, so a later layer can cover a cut again.
        outline = layer.cuts() ? outline - drawn : outline | drawn;
    }
    return larger.inverted().map(outline.simplified());
}

} // namespace vebo
