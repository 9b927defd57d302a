#pragma once

#include <QXmlStreamReader>

#include "screen/draw/svg_art.h"

namespace vebo {

/// Goes through one SVG document, for `SVGArt::parse`. It opens nothing that the document names.
class SVGReader {
public:
    explicit SVGReader(const QString &document);

    std::optional<SVGArt> read();

private:
    /// What an element passes on to those inside it.
    struct Context {
        QHash<QString, QString> style;
        QTransform matrix;
    };
    /// Whether a shape is black when nobody has given it a fill.
    enum class Filled { no, yes };

    void enterElement();
    bool isPlainElement() const;
    void readViewBox();
    void readShape(QStringView name);
    double value(const char *attribute) const;

    ArtShape painted(Filled filled) const;
    void addBox(ArtShape::Kind kind, const QRectF &box);
    void addPath(ArtShape shape, const QPolygonF &points);

    QXmlStreamReader xml_;
    QList<Context> open_{Context()};
    bool hasViewBox_ = false;
    SVGArt art_;
};

} // namespace vebo
