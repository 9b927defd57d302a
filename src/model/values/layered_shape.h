#pragma once

#include <string_view>
#include <vector>

#include <QPainterPath>
#include <QPen>

namespace vebo {

/// A drawing of one colour, written as text on a field of 24 by 24 units.
///
/// A small letter begins a layer, laid on or cut out of those before it:
///     s  strokes the path in the symbol's weight    k  the same as a cut
///     f  fills it                                   h  the same as a cut
///     p  fills it with soft corners                 g  cuts a stroke with room beside it
/// A number after the letter multiplies the weight ("s0.8"); after "t" it is the stroke's width
/// whatever the weight ("t2.6").
/// Capital letters draw: M, L, Q, C and Z as in SVG; O x y radius, a circle; E x y rx ry, an
/// ellipse; R x y width height radius, a rectangle; A x y radius from sweep, an arc that goes on
/// from the last point, and B one that begins anew (degrees, clockwise, 0 to the right).
/// X adds the mirror image of the layer so far, across the field's upright middle.
class LayeredShape {
public:
    static constexpr double field = 24;

    explicit LayeredShape(std::string_view notation);

    /// The weight is the width of an ordinary stroke.
    QRectF ink(double weight) const;
    /// Paints it in white; the picture must be transparent.
    void paint(QPainter &painter, double weight) const;
    /// Around all that it paints.
    QPainterPath outline(double weight) const;

private:
    class Reader;
    struct Layer {
        QPainterPath path;
        char kind = 'f';
        double factor = 1;

        bool cuts() const { return kind == 'k' || kind == 'h' || kind == 'g'; }
        bool fills() const { return kind == 'f' || kind == 'h' || kind == 'p'; }
        double strokeWidth(double weight) const;
        QPen pen(double weight) const;
    };

    std::vector<Layer> layers_;
};

} // namespace vebo
