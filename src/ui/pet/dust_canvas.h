#pragma once

#include <functional>
#include <vector>

#include <QColor>
#include <QImage>
#include <QPainter>

namespace vebo {

/// A picture of just that part of the stage where something is, with the two things that QPainter
/// is too slow at: hundreds of tiny dots, and blur. Its memory is kept from frame to frame.
class DustCanvas {
public:
    /// Starts a transparent picture of this area, which may be empty, with so many pixels a point.
    void start(const QRectF &area, double scale);

    const QRectF &area() const { return area_; }
    const QImage &image() const { return image_; }

    void dot(QPointF middle, double radius, QRgb color, double opacity);

    /// Gathers a dot that is blurred by `blur` points. Nothing shows before `addHaze`.
    void hazeDot(QPointF middle, double radius, double blur, double opacity);
    /// Adds what was gathered to the picture, as light adds up.
    void addHaze(QRgb color);

    /// For all else. The painter counts in the points of the area.
    void paint(const std::function<void(QPainter &)> &draw);

private:
    /// The pixels within reach of this place, which is in pixels too.
    QRect around(QPointF place, double reach) const;
    QPointF inPixels(QPointF point) const { return (point - area_.topLeft()) * scale_; }

    QRectF area_;
    double scale_ = 1;
    std::vector<QRgb> pixels_;
    std::vector<float> haze_;
    std::vector<float> bell_; ///< across one blurred dot
    QImage image_;            ///< of `pixels_`
};

} // namespace vebo
