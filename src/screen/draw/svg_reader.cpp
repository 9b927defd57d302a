/*
 * Cuts an SVG document down to plain shapes, and lists the shapes of such a document by letting Qt
 * paint it onto a device that takes notes. plain() streams the text from an XML reader to a writer
 * and drops elements and attributes on the way. read() has QSvgRenderer paint into a Recorder,
 * which is both the device and its engine. Boxes that are moved or scaled stay boxes, other
 * outlines become polygons in drawPath(), and both end in add().
 */
#include "screen/draw/svg_reader.h"

#include <QPaintEngine>
#include <QPainter>
#include <QPainterPath>
#include <QRegularExpression>
#include <QSvgRenderer>
#include <QXmlStreamWriter>

namespace vebo::SVGReader {

namespace {

/// Paints nothing, and notes the shapes that it is to paint.
class Recorder : public QPaintEngine, public QPaintDevice {
public:
    // With all features claimed, QPainter emulates none of them and passes coordinates on
    // untransformed, so toViewBox() has to be applied here.
    explicit Recorder(SVGArt &art)
        : QPaintEngine(AllFeatures)
        , art_(art) {}

    bool begin(QPaintDevice *) override { return true; }
    bool end() override { return true; }
    void updateState(const QPaintEngineState &) override {}
    Type type() const override { return User; }
    QPaintEngine *paintEngine() const override { return const_cast<Recorder *>(this); }
    int metric(PaintDeviceMetric metric) const override {
        return metric == PdmDepth ? 32 : metric == PdmNumColors ? 0 : 100;
    }

    void drawPixmap(const QRectF &, const QPixmap &, const QRectF &) override {}
    void drawRects(const QRectF *rects, int count) override {
        for (const QRectF &rect : std::span(rects, size_t(count)))
            addBox(ArtShape::Kind::rectangle, rect);
    }
    void drawEllipse(const QRectF &box) override { addBox(ArtShape::Kind::ellipse, box); }
    void drawPolygon(const QPointF *points, int count, PolygonDrawMode mode) override {
        QPainterPath path;
        path.addPolygon(QPolygonF(QList(points, points + count)));
        if (mode != PolylineMode)
            path.closeSubpath();
        drawPath(path);
    }
    void drawPath(const QPainterPath &path) override {
        // Qt flattens a curve by its size in the target, so a circle 2 units wide is flattened as
        // if it were 40 wide and then scaled back by 1/20.
        constexpr double finer = 20; // a curve of a small drawing is to stay one
        const QTransform back = QTransform::fromScale(1 / finer, 1 / finer);
        for (const QPolygonF &points :
             path.toSubpathPolygons(toViewBox() * QTransform::fromScale(finer, finer))) {
            ArtShape shape{.points = back.map(points), .closed = points.isClosed()};
            // A triangle arrives as four points, the last equal to the first; three are kept, and
            // `closed` stands for the fourth.
            if (shape.closed)
                shape.points.removeLast();
            shape.box = shape.points.boundingRect();
            add(shape);
        }
    }

private:
    QTransform toViewBox() const { return painter()->combinedTransform(); }

    void addBox(ArtShape::Kind kind, const QRectF &box) {
        if (box.isEmpty())
            return;
        // Transform types are ordered by complexity: up to TxScale a box maps to an upright box,
        // while a rotated or sheared one has to go on as a path.
        if (toViewBox().type() <= QTransform::TxScale)
            return add({.kind = kind, .box = toViewBox().mapRect(box)});
        QPainterPath path;
        kind == ArtShape::Kind::ellipse ? path.addEllipse(box) : path.addRect(box);
        drawPath(path);
    }

    /// Qt paints the inside of a shape and then its edge.
    void add(ArtShape shape) {
        const QPen pen = painter()->pen();
        const QBrush brush = painter()->brush();
        // Two points enclose nothing, so a brush that is still set while a line is painted must
        // not count as its fill.
        const bool isLine = shape.kind == ArtShape::Kind::path && shape.points.size() < 3;
        if (brush.style() != Qt::NoBrush && !isLine && painter()->opacity() > 0)
            shape.fill = brush.color();
        if (pen.style() != Qt::NoPen && pen.brush() != Qt::NoBrush && painter()->opacity() > 0)
            shape.stroke = pen.color();
        // The root of the determinant is the mean scale: stretched 2 by 8, the determinant is 16
        // and a pen of 1 becomes 4.
        shape.strokeWidth = pen.widthF() * std::sqrt(std::abs(toViewBox().determinant()));
        ArtShape *const last = art_.shapes.isEmpty() ? nullptr : &art_.shapes.last();
        // An edge that repeats the box and points of the latest shape, which has no stroke yet, is
        // joined to it, so a filled and edged outline is one entry and not two.
        if (last && !last->stroke && !shape.fill && last->box == shape.box &&
            last->points == shape.points) {
            last->stroke = shape.stroke;
            last->strokeWidth = shape.strokeWidth;
        } else if (shape.fill || shape.stroke) {
            art_.shapes += shape;
        }
    }

    SVGArt &art_;
};

bool isPlain(const QXmlStreamAttribute &attribute) {
    // Event handlers, links and prefixed names go, and xmlns too, because plain() writes its own
    // and a second one would break the XML.
    static const QRegularExpression active("^on|href|:|^xmlns$",
                                           QRegularExpression::CaseInsensitiveOption);
    // A backslash could spell either of the others.
    static const QRegularExpression reference(R"(url|@|\\)",
                                              QRegularExpression::CaseInsensitiveOption);
    return !attribute.qualifiedName().toString().contains(active) &&
           !attribute.value().toString().contains(reference);
}

/// What is a thousand times the size of a drawing is a mistake, and too much for other programs.
bool isHuge(const QXmlStreamAttribute &attribute) {
    // Matches six digits in a row or an exponent that isn't negative: 100000 and 1e3 match, 99999
    // and 1e-3 don't. The look-behind spares colours such as #123456.
    static const QRegularExpression number(R"((?<![#\w.])\d+(\d{5}|(\.\d+)?e\+?\d))",
                                           QRegularExpression::CaseInsensitiveOption);
    return attribute.value().toString().contains(number);
}

} // namespace

std::optional<QString> plain(const QString &document) {
    static const QStringList shapes{"svg",  "g",    "rect",     "circle", "ellipse",
                                    "line", "path", "polyline", "polygon"};
    constexpr qsizetype deepest = 64;
    QXmlStreamReader xml(document);
    xml.setNamespaceProcessing(false);
    QString text;
    QXmlStreamWriter writer(&text);
    // A stack with an entry for each open element: whether its start was written, and so whether
    // its end must be. Children of a dropped element are still looked at and move up to the
    // nearest kept one.
    QList<bool> isKept;
    bool hasSize = false;
    while (!xml.atEnd()) {
        xml.readNext();
        if (xml.isStartElement()) {
            QXmlStreamAttributes attributes = xml.attributes();
            const bool isRoot = isKept.isEmpty();
            // Asked before the attributes are thinned out: a child with a huge number goes as a
            // whole, while the root merely loses that attribute.
            const bool isSane = isRoot || std::ranges::none_of(attributes, isHuge);
            attributes.removeIf([](auto &one) { return !isPlain(one) || isHuge(one); });
            if (isRoot)
                hasSize =
                    attributes.hasAttribute("viewBox") ||
                    (attributes.hasAttribute("width") && !attributes.value("width").endsWith('%'));
            // count(true) is the depth in the written text, root included, so at most 64 kept
            // elements nest.
            isKept += isRoot || (shapes.contains(xml.qualifiedName()) && isSane &&
                                 !attributes.isEmpty() && isKept.count(true) < deepest);
            if (!isKept.last())
                continue;
            writer.writeStartElement(xml.qualifiedName().toString());
            if (isRoot) {
                writer.writeAttribute("xmlns", "http://www.w3.org/2000/svg");
                writer.writeAttribute("stroke-linecap", "round");
                writer.writeAttribute("stroke-linejoin", "round");
            }
            writer.writeAttributes(attributes);
        } else if (xml.isEndElement() && isKept.takeLast()) {
            writer.writeEndElement();
        }
    }
    // After an error the text breaks off in the middle, so it is thrown away.
    return xml.hasError() || !hasSize ? std::nullopt : std::optional(text);
}

SVGArt read(const QString &plain) {
    SVGArt art;
    QSvgRenderer renderer(plain.toUtf8());
    art.viewBox = renderer.viewBoxF();
    Recorder recorder(art);
    QPainter painter(&recorder);
    renderer.render(&painter, art.viewBox);
    return art;
}

} // namespace vebo::SVGReader
