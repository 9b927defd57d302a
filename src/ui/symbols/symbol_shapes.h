#pragma once

#include <string_view>

namespace vebo {

/// The drawing of a symbol, empty when there is none of that name.
///
/// It lies on a field of 24 by 24 units, of which a capital letter's font size is 17. A small
/// letter begins a layer, laid on or cut out of those before it:
///     s  strokes the path in the symbol's weight    k  the same as a cut
///     f  fills it                                   h  the same as a cut
///     p  fills it with soft corners                 g  cuts a stroke with room beside it
/// A number after the letter multiplies the weight ("s0.8"); after "t" it is the stroke's width
/// whatever the weight ("t2.6").
/// Capital letters draw: M, L, Q, C and Z as in SVG; O x y radius, a circle; E x y rx ry, an
/// ellipse; R x y width height radius, a rectangle; A x y radius from sweep, an arc that goes on
/// from the last point, and B one that begins anew (degrees, clockwise, 0 to the right).
std::string_view symbolShape(std::string_view name);

} // namespace vebo
