#include "screen/draw/svg_reader.h"

#include <QRegularExpression>
#include <QtMath>

#include "screen/draw/number_scanner.h"
#include "screen/draw/path_data.h"
#include "screen/draw/svg_values.h"

namespace vebo {

namespace {

// Beyond these, a document is too much for other programs.
constexpr int deepestPlain = 64;
constexpr double widestPlain = 10'000;

const QStringList styleKeys{"fill",         "stroke",         "stroke-width",
                            "fill-opacity", "stroke-opacity", "opacity"};

QPolygonF outline(ArtShape::Kind kind, const QRectF &box) {
    if (kind == ArtShape::Kind::rectangle)
        return QList{box.topLeft(), box.topRight(), box.bottomRight(), box.bottomLeft()};
    QPolygonF points;
    for (int step = 0; step < 48; ++step) {
        const double angle = 2 * M_PI * step / 48;
        points << box.center() +
                      QPointF(std::cos(angle) * box.width(), std::sin(angle) * box.height()) / 2;
    }
    return points;
}

/// A shape a hundred times the size of its drawing is a mistake, as is one that lies nowhere.
bool isSane(const ArtShape &shape, const QTransform &toUnitSquare) {
    const auto isNear = [&](QPointF point) {
        return toUnitSquare.map(point).manhattanLength() < 100;
    };
    return isNear(shape.box.topLeft()) && isNear(shape.box.bottomRight()) &&
           std::ranges::all_of(shape.points, isNear) &&
           std::abs(shape.strokeWidth) * toUnitSquare.m11() < 100;
}

} // namespace

SVGReader::SVGReader(const QString &document)
    : xml_(document) {
    xml_.setNamespaceProcessing(false);
}

std::optional<SVGArt> SVGReader::read() {
    while (!xml_.atEnd()) {
        xml_.readNext();
        if (xml_.isStartElement())
            enterElement();
        else if (xml_.isEndElement())
            open_.removeLast();
        else if (xml_.isProcessingInstruction()) // it may name a style sheet
            art_.isPlain = false;
    }
    if (xml_.hasError() || !hasViewBox_)
        return std::nullopt;
    const QTransform fit = art_.into(1);
    if (art_.shapes.removeIf([&](const ArtShape &shape) { return !isSane(shape, fit); }) > 0)
        art_.isPlain = false;
    return art_;
}

void SVGReader::enterElement() {
    const QXmlStreamAttributes attributes = xml_.attributes();
    Context context = open_.last();
    for (const QString &key : styleKeys)
        if (attributes.hasAttribute(key))
            context.style[key] = attributes.value(key).toString();
    for (const QString &declaration : attributes.value("style").toString().split(';')) {
        const QString key = declaration.section(':', 0, 0).trimmed();
        const QString text = declaration.section(':', 1);
        if (styleKeys.contains(key) && !text.isEmpty())
            context.style[key] = text;
    }
    context.matrix = SVGValues::transform(attributes.value("transform")) * context.matrix;
    open_ += context;

    if (xml_.qualifiedName() == u"svg")
        readViewBox();
    else
        readShape(xml_.qualifiedName());
    art_.isPlain = art_.isPlain && isPlainElement();
}

bool SVGReader::isPlainElement() const {
    static const QStringList names{"svg",  "g",        "rect",    "circle", "ellipse", "line",
                                   "path", "polyline", "polygon", "title",  "desc"};
    static const QRegularExpression active("^on|href|^(?!xml).*:",
                                           QRegularExpression::CaseInsensitiveOption);
    // A backslash could spell either of the others.
    static const QRegularExpression reference(R"(url|@|\\)",
                                              QRegularExpression::CaseInsensitiveOption);
    return names.contains(xml_.qualifiedName()) && open_.size() <= deepestPlain &&
           std::max({value("width"), value("height"), art_.viewBox.width(),
                     art_.viewBox.height()}) <= widestPlain &&
           std::ranges::none_of(xml_.attributes(), [](const QXmlStreamAttribute &attribute) {
               return attribute.qualifiedName().toString().contains(active) ||
                      attribute.value().toString().contains(reference);
           });
}

void SVGReader::readViewBox() {
    const QXmlStreamAttributes attributes = xml_.attributes();
    const QList<double> box = NumberScanner(attributes.value("viewBox")).numbers();
    const auto width = SVGValues::length(attributes.value("width"));
    const auto height = SVGValues::length(attributes.value("height"));
    if (box.size() == 4)
        art_.viewBox = {box[0], box[1], box[2], box[3]};
    else if (width && height)
        art_.viewBox = {0, 0, *width, *height};
    else
        return;
    hasViewBox_ = true;
}

void SVGReader::readShape(QStringView name) {
    const QXmlStreamAttributes attributes = xml_.attributes();
    if (name == u"rect") {
        const QRectF box(value("x"), value("y"), value("width"), value("height"));
        addBox(ArtShape::Kind::rectangle, box.normalized());
    } else if (name == u"circle" || name == u"ellipse") {
        const QPointF center(value("cx"), value("cy"));
        const QPointF radii =
            name == u"circle" ? QPointF(value("r"), value("r")) : QPointF(value("rx"), value("ry"));
        addBox(ArtShape::Kind::ellipse, {center - radii, center + radii});
    } else if (name == u"line") {
        addPath(painted(Filled::no),
                QList<QPointF>{{value("x1"), value("y1")}, {value("x2"), value("y2")}});
    } else if (name == u"polyline" || name == u"polygon") {
        NumberScanner scanner(attributes.value("points"));
        QPolygonF points;
        while (const auto point = scanner.point())
            points << *point;
        ArtShape shape = painted(name == u"polygon" ? Filled::yes : Filled::no);
        shape.closed = name == u"polygon";
        addPath(shape, points);
    } else if (name == u"path") {
        ArtShape shape = painted(Filled::yes);
        for (const PathData::Subpath &subpath : PathData::flatten(attributes.value("d"))) {
            shape.closed = subpath.closed;
            addPath(shape, subpath.points);
        }
    }
}

double SVGReader::value(const char *attribute) const {
    return SVGValues::length(xml_.attributes().value(attribute)).value_or(0);
}

ArtShape SVGReader::painted(Filled filled) const {
    const auto &[style, matrix] = open_.last();
    const auto isZero = [&](const char *key) { return SVGValues::length(style[key]) == 0.0; };
    ArtShape shape;
    if (!isZero("fill-opacity") && !isZero("opacity"))
        shape.fill = SVGValues::color(style.value("fill", filled == Filled::yes ? "black" : ""));
    if (!isZero("stroke-opacity"))
        shape.stroke = SVGValues::color(style["stroke"]);
    shape.strokeWidth = SVGValues::length(style["stroke-width"]).value_or(1) *
                        std::sqrt(std::abs(matrix.determinant()));
    return shape;
}

void SVGReader::addBox(ArtShape::Kind kind, const QRectF &box) {
    if (box.isEmpty())
        return;
    const QTransform &matrix = open_.last().matrix;
    ArtShape shape = painted(Filled::yes);
    if (std::abs(matrix.m12()) < 1e-9 && std::abs(matrix.m21()) < 1e-9) {
        shape.kind = kind;
        shape.box = matrix.mapRect(box);
    } else {
        shape.points = matrix.map(outline(kind, box));
        shape.box = shape.points.boundingRect();
        shape.closed = true;
    }
    art_.shapes += shape;
}

void SVGReader::addPath(ArtShape shape, const QPolygonF &points) {
    if (points.size() < 2 || !(shape.fill || shape.stroke))
        return;
    shape.points = open_.last().matrix.map(points);
    shape.box = shape.points.boundingRect();
    art_.shapes += shape;
}

} // namespace vebo
