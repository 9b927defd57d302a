#include "screen/draw/svg_art.h"

#include <gtest/gtest.h>
#include <QImage>
#include <QLineF>

#include "screen/draw/art_paste.h"
#include "screen/draw/art_studio.h"
#include "screen/draw/path_data.h"
#include "screen/draw/svg_values.h"

namespace vebo {
namespace {

QString document(const QString &body, const QString &size = "viewBox='0 0 400 400'") {
    return "<svg " + size + '>' + body + "</svg>";
}

std::string name(const std::optional<QColor> &color) {
    return color ? color->name().toStdString() : "-";
}

/// "kind x,y wxh fill stroke width" of each, where the kind of a path is its number of points.
std::string shapes(const QString &body) {
    QStringList lines;
    const SVGArt art = SVGArt::parse(document(body)).value();
    for (const ArtShape &shape : art.shapes) {
        const QStringList kinds{"box", "ellipse",
                                QString::number(shape.points.size()) + (shape.closed ? "z" : "")};
        lines += kinds[int(shape.kind)] +
                 QString::asprintf(" %.0f,%.0f %.0fx%.0f %s %s %g", shape.box.x(), shape.box.y(),
                                   shape.box.width(), shape.box.height(), name(shape.fill).c_str(),
                                   name(shape.stroke).c_str(), shape.strokeWidth);
    }
    return lines.join("; ").toStdString();
}

TEST(SVGArt, ResolvesStylesAndTransforms) {
    const std::pair<const char *, const char *> cases[] = {
        {"<g fill='red' style='fill: blue'><circle r='5'/></g><circle r='1px' cx='1' cy='1'/>",
         "ellipse -5,-5 10x10 #0000ff - 1; ellipse 0,0 2x2 #000000 - 1"},
        {"<g transform='translate(10,0) scale(2,8)' stroke-width='2'><rect width='5' height='5' "
         "stroke='#000' opacity='0' transform='translate(1)'/></g>",
         "box 12,0 10x40 - #000000 8"},
        {"<rect width='10' height='10' transform='rotate(45)'/>", "4z -7,0 14x14 #000000 - 1"},
        {"<rect width='10' height='20' transform='rotate(180 20 20)'/>",
         "box 30,20 10x20 #000000 - 1"},
        {"<ellipse rx='4' ry='3' transform='skewX(45)'/>", "48z -5,-3 10x6 #000000 - 1"},
        {"<rect width='-10' height='10' fill='none'/>", "box -10,0 10x10 - - 1"},
        {"<line x2='3' y2='4' stroke='red'/><polygon points='0,0 4,0 4,4 9'/>",
         "2 0,0 3x4 - #ff0000 1; 3z 0,0 4x4 #000000 - 1"},
        {"<path d='M0 0h5v5 M9 9l1 1z'/>", "3 0,0 5x5 #000000 - 1; 2z 9,9 1x1 #000000 - 1"},
        {"<rect width='0' height='9'/><circle r='-1'/><line x2='3'/><polyline points='0 0 1 1'/>"
         "<text>cat</text><circle r='nan'/>",
         ""},
    };
    for (const auto &[body, expected] : cases)
        EXPECT_EQ(shapes(body), expected) << body;
}

TEST(SVGArt, ReadsColours) {
    const std::pair<QString, const char *> cases[] = {
        {"#ABC", "#aabbcc"},
        {" Red", "#ff0000"},
        {"#11223380", "#112233"},
        {"rgba(0,128,255,0.5)", "#0080ff"},
        {"rgb(50%, 1e99, -4)", "#7fff00"},
        {"currentColor", "#000000"},
        {"#1234", "-"},
        {"#xyzxyz", "-"},
        {"hsl(0,0%,0%)", "-"},
        {"transparent", "-"},
        {"url(#sky)", "-"},
    };
    for (const auto &[text, expected] : cases)
        EXPECT_EQ(name(SVGValues::color(text)), expected) << qPrintable(text);
}

TEST(PathData, FollowsEveryCommand) {
    const struct {
        QString data;
        int count; ///< of the points of its only subpath
        QPointF middle, last;
    } cases[] = {
        {"m10 10 1.5.5-2-1e1", 3, {11.5, 10.5}, {9.5, 0.5}},
        {"M0 0 C0 8 8 8 8 0", 17, {4, 6}, {8, 0}},
        {"M0 0 Q4 8 8 0 t8 0 8 0", 37, {12, -4}, {24, 0}},
        {"M0 0 c0 8 8 8 8 0 s8-8 8 0 s8 8 8 0", 49, {12, -6}, {24, 0}},
        {"M0 0 a5 5 0 0110 0", 13, {5, -5}, {10, 0}},
        {"M0 0 A1 2 0 0 0 10 0", 13, {5, 10}, {10, 0}},
        {"M0 0 A5 5 0 1 1 8 0", 18, {4.9, -7.9}, {8, 0}},
        {"M0 0 A10 5 90 0 1 10 0", 13, {5, -10}, {10, 0}},
        {"M0 0 A0 5 0 0 1 10 0", 2, {10, 0}, {10, 0}},
        {"M0 0 L10 10 M5 5 L6", 2, {10, 10}, {10, 10}},
        {"M0 0 L5 5 Z 7 7", 2, {5, 5}, {5, 5}},
        {"M0 0 L5 5 M1 1 X#", 2, {5, 5}, {5, 5}},
    };
    for (const auto &[data, count, middle, last] : cases) {
        SCOPED_TRACE(qPrintable(data));
        const QList<PathData::Subpath> subpaths = PathData::flatten(data);
        ASSERT_EQ(subpaths.size(), 1);
        const QPolygonF &points = subpaths[0].points;
        ASSERT_EQ(points.size(), count);
        EXPECT_LT(QLineF(points[count / 2], middle).length(), 0.3);
        EXPECT_EQ(points.last(), last);
    }
}

const QString two = "<circle r='50'/><rect width='90' height='9'/>";
const QString three = two + "<path d='M0 0 Q99 0 99 99' stroke='red'/>";

TEST(ArtStudio, TakesTheDocumentOutOfAnAnswer) {
    const QString svg =
        document(three, "xmlns='http://www.w3.org/2000/svg' width='400px' height='300'");
    const auto work = ArtStudio::read("a cat", "Here it is:\n```xml\n" + svg + "\n```\nEnjoy!");
    ASSERT_TRUE(work);
    EXPECT_EQ(work->svg, svg);
    EXPECT_EQ(work->art.viewBox, QRectF(0, 0, 400, 300));
}

TEST(ArtStudio, RefusesWhatIsNoDrawing) {
    for (const QString &answer : {
             QString(),
             document(two),
             document(three).chopped(9),
             document(three) + document(three),
             document(three + "<g>"),
             document(three, "width='100%' height='100%'"),
             document(three, "viewBox='0 0 1e9 1e9'"), // nothing of it would be seen
             document(two + "<rect width='1e300' height='1' transform='scale(1e300)'/>"),
             "<!DOCTYPE svg [<!ENTITY x SYSTEM 'file:///etc/passwd'>]>" + document(three + "&x;"),
         })
        EXPECT_FALSE(ArtStudio::read("a cat", answer)) << qPrintable(answer);
}

TEST(ArtStudio, HandsOnOnlyTheShapesOfADocumentThatHoldsMore) {
    const auto picture = [](const ArtWork &work) {
        return ArtPaste::content(work, ArtPaste::Target::svgText, {})["image/png"];
    };
    const ArtWork plain = ArtStudio::read({}, document(three)).value();
    for (const QString &answer : {
             document(three + "<image href='file:///etc/passwd'/>"),
             document(three + "<script>go()</script>"),
             document(three + "<?xml-stylesheet href='http://example.org/a.css'?>"),
             document(three + "<line x2='1e9' stroke='red'/>"),
             document("<g style='filter: URL(http://example.org/a#b)'>" + three + "</g>"),
             document(three, "viewBox='0 0 400 400' onload='go()'"),
             document(three, "viewBox='0 0 400 400' width='1000000000'"),
             document(QString("<g>").repeated(10'000) + three + QString("</g>").repeated(10'000)),
         }) {
        const auto work = ArtStudio::read({}, answer);
        ASSERT_TRUE(work) << qPrintable(answer.left(200));
        EXPECT_EQ(work->svg, plain.art.document()) << qPrintable(answer.left(200));
    }
    const auto drawn = [&](const QString &svg) {
        return QImage::fromData(picture(ArtStudio::read({}, svg).value())).scaled(30, 30);
    };
    EXPECT_EQ(drawn(plain.art.document()), drawn(plain.svg));
}

} // namespace
} // namespace vebo
