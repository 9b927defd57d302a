#include "screen/draw/art_renderer.h"

#include <QBuffer>
#include <QPainter>
#include <QPainterPath>
#include <QPdfWriter>

namespace vebo::ArtRenderer {

namespace {

QPainterPath pathOf(const ArtShape &shape) {
    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    switch (shape.kind) {
    case ArtShape::Kind::rectangle:
        path.addRect(shape.box);
        break;
    case ArtShape::Kind::ellipse:
        path.addEllipse(shape.box);
        break;
    case ArtShape::Kind::path:
        path.addPolygon(shape.points);
        if (shape.closed)
            path.closeSubpath();
        break;
    }
    return path;
}

void draw(const SVGArt &art, QPaintDevice &device, double size) {
    QPainter painter(&device);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setTransform(art.into(size));
    for (const ArtShape &shape : art.shapes) {
        const QPainterPath path = pathOf(shape);
        if (shape.fill)
            painter.fillPath(path, *shape.fill);
        if (shape.stroke && shape.strokeWidth > 0) // Qt would draw a hairline
            painter.strokePath(path, QPen(*shape.stroke, shape.strokeWidth, Qt::SolidLine,
                                          Qt::RoundCap, Qt::RoundJoin));
    }
}

} // namespace

QByteArray png(const SVGArt &art, double size, double scale) {
    const int pixels = int(size * scale);
    QImage picture(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    draw(art, picture, size * scale);
    QBuffer buffer;
    picture.save(&buffer, "PNG", 80); // packing it tighter takes twice as long
    return buffer.data();
}

QByteArray pdf(const SVGArt &art, double size) {
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setResolution(72);
    writer.setPageLayout({QPageSize({size, size}, QPageSize::Point, {}, QPageSize::ExactMatch),
                          QPageLayout::Portrait,
                          {}});
    draw(art, writer, size);
    return buffer.data();
}

} // namespace vebo::ArtRenderer
