#pragma once

#include <optional>
#include <vector>

#include <QImage>
#include <QPolygonF>

namespace vebo {

/// What goes on by itself on a display, such as a film or a ticker: it answers no action.
class Motion {
public:
    /// One picture of the display after the other, while nobody does anything.
    void add(const QImage &picture);
    bool isAt(int x, int y) const;

private:
    QImage last_;
    int columns_ = 0;
    int pictures_ = 0;
    std::vector<quint8> changes_; ///< of each cell, between one picture and the next
};

/// Compares two pictures of one display. What moves by itself doesn't count, nor does a cursor that
/// blinks.
namespace PictureChange {

/// The part that has changed, in pixels; a pixel counts when its brightness differs by more than
/// the faintest difference.
std::optional<QRect> find(const QImage &before, const QImage &now, const QRect &within,
                          const Motion &motion = {}, int faintest = 16);

enum class Pointer { elsewhere, there };
/// Whether the same thing stands there. It may have lit up, or be marked now; and under the pointer
/// it may have got a line or a frame. A part of a thing where nothing is written, as in the middle
/// of a wide row, is known by the whole of it.
bool isSameThing(const QImage &before, const QImage &now, const QRect &place,
                 const Motion &motion = {}, Pointer pointer = Pointer::elsewhere,
                 const QRect &whole = {});

/// Whether a line has appeared along these pixels, and not just anything in their place.
bool hasLineAlong(const QPolygonF &points, const QImage &before, const QImage &now);

} // namespace PictureChange

} // namespace vebo
