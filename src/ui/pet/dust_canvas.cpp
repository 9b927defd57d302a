/*
 * Draws dots and blurred haze straight into a pixel buffer. start() sizes the buffers and has to
 * come first; dot() blends into the pixels at once, while hazeDot() only gathers strength in haze_
 * until addHaze() colours it all in one go. paint() opens a QPainter on the same pixels for
 * everything else.
 */
#include "ui/pet/dust_canvas.h"

#include <algorithm>
#include <cmath>

#include "ui/kit/after_painter.h"

namespace vebo {

/// `kept` of what the pixel was and `added` of the opaque colour, both in 256ths.
static QRgb blend(QRgb pixel, int kept, QRgb color, int added) {
    const auto mix = [=](int old, int fresh) {
        // The 128 rounds to the nearest: half of 200 and half of 100 give 38528 >> 8, which is
        // 150. The limit is needed when kept and added make more than 256, as in addHaze().
        return std::min((old * kept + fresh * added + 128) >> 8, 255);
    };
    return qRgba(mix(qRed(pixel), qRed(color)), mix(qGreen(pixel), qGreen(color)),
                 mix(qBlue(pixel), qBlue(color)), mix(qAlpha(pixel), 255));
}

void DustCanvas::start(const QRectF &area, double scale) {
    // The box grows outwards to whole pixels, and area_ follows it: at scale 2, an area from 0.3
    // that is 10.1 wide covers pixels 0 to 21 and becomes 10.5 wide.
    const QRect box = area.isEmpty()
                          ? QRect()
                          : QRectF(area.topLeft() * scale, area.size() * scale).toAlignedRect();
    area_ = {QPointF(box.topLeft()) / scale, QSizeF(box.size()) / scale};
    scale_ = scale;
    pixels_.assign(size_t(box.width()) * size_t(box.height()), 0);
    haze_.assign(pixels_.size(), 0);
    // The image owns no memory but looks into pixels_, so whenever that is assigned anew the image
    // must be made again too.
    image_ = QImage(reinterpret_cast<uchar *>(pixels_.data()), box.width(), box.height(),
                    QImage::Format_ARGB32_Premultiplied);
    image_.setDevicePixelRatio(scale);
}

QRect DustCanvas::around(QPointF place, double reach) const {
    const QPointF corner(reach, reach);
    // Cut to the image, so the loops over the box need no check of their own.
    return QRectF(place - corner, place + corner).toAlignedRect() & image_.rect();
}

void DustCanvas::dot(QPointF middle, double radius, QRgb color, double opacity) {
    // Its edge is a pixel wide. One that is smaller than a pixel grows fainter instead of smaller.
    const QPointF place = inPixels(middle);
    const double wanted = radius * scale_;
    const double drawn = std::max(wanted, 0.5);
    // A disk with this soft edge holds as much colour as one of area pi * (drawn² + 1/12), so the
    // division keeps the total right. At full opacity, a radius of 0.25 pixels is drawn with 0.5
    // and a strength of 48 of 256.
    const double strength = 256 * opacity * wanted * wanted / (drawn * drawn + 1. / 12);
    const QRect box = around(place, drawn);
    for (int y = box.top(); y <= box.bottom(); ++y) {
        QRgb *row = pixels_.data() + qsizetype(y) * image_.width();
        for (int x = box.left(); x <= box.right(); ++x) {
            const QPointF way = QPointF(x + 0.5, y + 0.5) - place;
            const double distance = std::sqrt(QPointF::dotProduct(way, way));
            const int cover = int(strength * std::clamp(drawn + 0.5 - distance, 0., 1.));
            row[x] = blend(row[x], 256 - cover, color, cover);
        }
    }
}

void DustCanvas::hazeDot(QPointF middle, double radius, double blur, double opacity) {
    // A small disk that is blurred is a bell curve, with as much colour in it as the disk had.
    const double variance = blur * blur + radius * radius / 4;
    const double peak = std::min(opacity * radius * radius / (2 * variance), 1.);
    const double spread = std::sqrt(variance) * scale_;
    const auto bell = [spread](double distance) {
        return std::exp(float(-distance * distance / (2 * spread * spread)));
    };
    const QPointF place = inPixels(middle);
    // At 2.8 spreads the bell has fallen to about 2 % of its peak, so the cut hardly shows.
    const QRect box = around(place, 2.8 * spread);
    const int width = box.width();
    bell_.resize(width);
    float *across = bell_.data();
    // The bell is the product of one across and one down, so exp() is needed once for each column
    // and row, not for each pixel.
    for (int x = 0; x < width; ++x)
        across[x] = bell(box.left() + x + 0.5 - place.x());
    for (int y = box.top(); y <= box.bottom(); ++y) {
        const float height = float(peak) * bell(y + 0.5 - place.y());
        float *row = haze_.data() + qsizetype(y) * image_.width() + box.left();
        // Each dot fills a share of what is still free, so haze never passes 1: two of 0.5 make
        // 0.75.
        for (int x = 0; x < width; ++x)
            row[x] += height * across[x] * (1 - row[x]);
    }
}

void DustCanvas::addHaze(QRgb color) {
    // The pixel is kept whole and the haze comes on top, so it brightens and never covers.
    // Clearing haze_ afterwards keeps the next colour from adding it again.
    for (size_t index = 0; index < pixels_.size(); ++index)
        if (const int added = int(256 * haze_[index]); added > 0)
            pixels_[index] = blend(pixels_[index], 256, color, added);
    std::ranges::fill(haze_, 0);
}

void DustCanvas::paint(const std::function<void(QPainter &)> &draw) {
    if (image_.isNull())
        return;
    QPainter painter(&image_);
    painter.setRenderHint(QPainter::Antialiasing);
    // The callback draws in the coordinates given to start(); the image's pixel ratio does the
    // scaling.
    painter.translate(-area_.topLeft());
    draw(painter);
    afterPainter();
}

} // namespace vebo
