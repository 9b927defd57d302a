/*
 * Writes a drawing as JSON for Excalidraw's clipboard. One generator, seeded with the time, passes
 * through all shapes in turn, so the same drawing at the same millisecond gives the same text.
 * Shapes keep their order and share one group identifier, which is drawn before the elements' own.
 */
#include "screen/draw/excalidraw_clipboard.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace vebo::ExcalidrawClipboard {

namespace {

/// A linear congruential generator, with Knuth's constants.
class SeededRandom {
public:
    explicit SeededRandom(quint64 seed)
        : state_(seed + 11400714819323198485U) {}

    // Dropping 33 of 64 bits leaves 31, so the number fits an int and is never negative.
    int number() { return int(next() >> 33); }
    QString id() {
        constexpr std::string_view letters =
            "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
        QString id;
        while (id.size() < 20)
            id += letters[(next() >> 58) % letters.size()];
        return id;
    }

private:
    // The overflow is wanted: unsigned arithmetic wraps, which is the generator's modulus of 2^64.
    quint64 next() { return state_ = state_ * 6364136223846793005U + 1442695040888963407U; }

    quint64 state_;
};

QString paint(const std::optional<QColor> &color) {
    return color ? color->name() : "transparent";
}

/// Excalidraw fills a line only when it ends where it began.
void addPoints(QJsonObject &element, const ArtShape &shape, QPolygonF points) {
    // Needs at least one point. It is copied before the polygon grows.
    const QPointF first = points.first();
    if ((shape.fill || shape.closed) && !points.isClosed())
        points << first;
    QJsonArray offsets;
    // Offsets count from the first point, rounded to hundredths: (10, 20) and (13.456, 20) become
    // [0, 0] and [3.46, 0].
    for (const QPointF point : points.translated(-first))
        offsets.append(
            QJsonArray{std::round(point.x() * 100) / 100, std::round(point.y() * 100) / 100});
    element["x"] = first.x();
    element["y"] = first.y();
    element["points"] = offsets;
    for (const char *key :
         {"lastCommittedPoint", "startBinding", "endBinding", "startArrowhead", "endArrowhead"})
        element[key] = QJsonValue::Null;
}

QJsonObject elementOf(const ArtShape &shape, const QTransform &fit, SeededRandom &random) {
    // In the order of ArtShape::Kind, whose value is the index.
    constexpr const char *types[] = {"rectangle", "ellipse", "line"};
    // Boxes and points go through the same transform. The stroke's width is scaled by its
    // horizontal factor, then rounded and kept at 1 or more: 3 at a scale of 0.5 gives 2.
    const QRectF box = fit.mapRect(shape.box);
    QJsonObject element{
        {"id", random.id()},
        {"seed", random.number()},
        {"versionNonce", random.number()},
        {"type", types[int(shape.kind)]},
        {"x", box.x()},
        {"y", box.y()},
        {"width", box.width()},
        {"height", box.height()},
        {"strokeColor", paint(shape.stroke)},
        {"backgroundColor", paint(shape.fill)},
        {"strokeWidth",
         shape.stroke ? std::max(std::round(fit.m11() * shape.strokeWidth), 1.0) : 1},
        {"angle", 0},
        {"fillStyle", "solid"},
        {"strokeStyle", "solid"},
        {"roughness", 0},
        {"opacity", 100},
        {"version", 1},
        {"isDeleted", false},
        {"locked", false},
    };
    for (const char *key : {"frameId", "roundness", "boundElements", "link"})
        element[key] = QJsonValue::Null;
    // Comes after the common fields, because it replaces x and y, the corner of the box, with the
    // first point.
    if (shape.kind == ArtShape::Kind::path)
        addPoints(element, shape, fit.map(shape.points));
    return element;
}

} // namespace

QByteArray json(const SVGArt &art, double size, const QDateTime &now) {
    SeededRandom random(quint64(now.toMSecsSinceEpoch()));
    const QString group = random.id();
    QJsonArray elements;
    for (const ArtShape &shape : art.shapes) {
        QJsonObject element = elementOf(shape, art.into(size), random);
        element["groupIds"] = QJsonArray{group};
        element["updated"] = now.toMSecsSinceEpoch();
        elements += element;
    }
    const QJsonObject document{
        {"type", "excalidraw/clipboard"}, {"elements", elements}, {"files", QJsonObject()}};
    return QJsonDocument(document).toJson(QJsonDocument::Compact);
}

} // namespace vebo::ExcalidrawClipboard
