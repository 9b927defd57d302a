#include "screen/draw/svg_art.h"

#include "screen/draw/svg_reader.h"

namespace vebo {

namespace {

QString geometry(const ArtShape &shape, const QTransform &fit) {
    const QRectF box = fit.mapRect(shape.box);
    if (shape.kind == ArtShape::Kind::rectangle)
        return QString::asprintf(R"(rect x="%g" y="%g" width="%g" height="%g")", box.x(), box.y(),
                                 box.width(), box.height());
    if (shape.kind == ArtShape::Kind::ellipse)
        return QString::asprintf(R"(ellipse cx="%g" cy="%g" rx="%g" ry="%g")", box.center().x(),
                                 box.center().y(), box.width() / 2, box.height() / 2);
    QStringList points;
    for (const QPointF point : fit.map(shape.points))
        points += QString::asprintf("%g,%g", point.x(), point.y());
    return QString(R"(%1 points="%2")")
        .arg(shape.closed ? "polygon" : "polyline", points.join(' '));
}

} // namespace

QString SVGArt::extract(const QString &text) {
    const QString closing = "</svg>";
    const qsizetype start = text.indexOf("<svg"), end = text.lastIndexOf(closing);
    return start < 0 || end < start ? QString() : text.sliced(start, end + closing.size() - start);
}

std::optional<SVGArt> SVGArt::parse(const QString &text) {
    return SVGReader(extract(text)).read();
}

QTransform SVGArt::into(double side) const {
    const double scale = side / std::max({viewBox.width(), viewBox.height(), 1.0});
    return QTransform::fromScale(scale, scale).translate(-viewBox.x(), -viewBox.y());
}

bool SVGArt::isBlank() const {
    return std::ranges::none_of(shapes, [this](const ArtShape &shape) {
        const double edge = shape.stroke ? shape.strokeWidth / 2 : 0;
        const QRectF seen =
            into(ArtWork::side).mapRect(shape.box.adjusted(-edge, -edge, edge, edge) & viewBox);
        return (shape.fill || shape.stroke) && seen.width() * seen.height() >= 1;
    });
}

QString SVGArt::document() const {
    const QTransform fit = into(400);
    const auto paint = [](const std::optional<QColor> &color) {
        return color ? color->name() : "none";
    };
    QString text = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400">)"
                   "\n"
                   R"(<g stroke-linecap="round" stroke-linejoin="round">)";
    for (const ArtShape &shape : shapes)
        text += '\n' + QString(R"(<%1 fill="%2" stroke="%3" stroke-width="%4"/>)")
                           .arg(geometry(shape, fit), paint(shape.fill), paint(shape.stroke))
                           .arg(shape.strokeWidth * fit.m11());
    return text + "\n</g>\n</svg>";
}

} // namespace vebo
