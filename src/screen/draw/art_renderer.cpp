/*
 * Renders a drawing's SVG into memory, as PNG pixels or as a one-page PDF. Both go through `draw`,
 * which fits the viewBox into a square whose side is given in the device's own units.
 */
#include "screen/draw/art_renderer.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QSvgRenderer>

namespace vebo::ArtRenderer {

namespace {

void draw(const ArtWork &work, QPaintDevice &device, double size) {
    QPainter painter(&device);
    painter.setRenderHint(QPainter::Antialiasing);
    QSvgRenderer(work.svg.toUtf8()).render(&painter, work.art.into(size).mapRect(work.art.viewBox));
}

} // namespace

QByteArray png(const ArtWork &work, double size, double scale) {
    const int pixels = int(size * scale);
    QImage picture(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
    // A new QImage has undefined pixels, and they would stay wherever the drawing leaves the
    // square bare.
    picture.fill(Qt::transparent);
    // The side is in pixels here: 200 points at a scale of 2 are drawn 400 wide.
    draw(work, picture, size * scale);
    QBuffer buffer;
    picture.save(&buffer, "PNG", 80); // packing it tighter takes twice as long
    return buffer.data();
}

QByteArray pdf(const ArtWork &work, double size) {
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setResolution(72);
    writer.setPageLayout({QPageSize({size, size}, QPageSize::Point, {}, QPageSize::ExactMatch),
                          QPageLayout::Portrait,
                          {}});
    draw(work, writer, size);
    return buffer.data();
}

} // namespace vebo::ArtRenderer
