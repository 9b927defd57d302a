/*
 * Checks how SVG text becomes a list of shapes, and which answers of a model ArtStudio takes for a
 * drawing. The first test sends small bodies through SVGReader::plain and SVGReader::read, and
 * compares the shapes with a short text notation. The ArtStudio tests start from the whole answer,
 * prose and code fence included. They share two bodies, one a shape too short to be accepted and
 * one just long enough, so that a refusal or a pass can be traced to what each case adds.
 */
#include "screen/draw/svg_art.h"

#include <gtest/gtest.h>

#include "screen/draw/art_studio.h"
#include "screen/draw/svg_reader.h"

namespace vebo {
namespace {

QString document(const QString &body, const QString &size = "viewBox='0 0 400 400'") {
    return "<svg " + size + '>' + body + "</svg>";
}

// A dash stands for no colour, so a shape without a fill reads differently from one filled in
// black, "#000000".
std::string name(const std::optional<QColor> &color) {
    return color ? color->name().toStdString() : "-";
}

/// "kind x,y wxh fill stroke width" of each, where the kind of a path is its number of points.
std::string shapes(const QString &body) {
    QStringList lines;
    // Calling value() needs a document that plain() accepts, so refusals can't be tested through
    // this helper.
    const SVGArt art = SVGReader::read(SVGReader::plain(document(body)).value());
    for (const ArtShape &shape : art.shapes) {
        // The kind is used as an index, so this list has to keep the order of the enum: box,
        // ellipse, path. A closed path of four points reads "4z", an open one of three "3".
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
    // In the second case the inner shift of 1 is doubled by the scale and 10 is added, which gives
    // x 12; the stroke of 2 grows by the root of 2 × 8, to 8. A turn by 45° makes a box a path,
    // while one by 180° leaves it a box. The odd 9 at the end of the polygon is dropped. The last
    // case expects nothing at all: shapes without a size, without area or stroke, or of an unknown
    // radius leave no entry.
    const std::pair<const char *, const char *> cases[] = {
        {"<g fill='red' style='fill: blue'><circle r='5'/></g><circle r='1px' cx='1' cy='1'/>",
         "ellipse -5,-5 10x10 #0000ff - 1; ellipse 0,0 2x2 #000000 - 1"},
        {"<g transform='translate(10,0) scale(2,8)' stroke-width='2'><rect width='5' height='5' "
         "stroke='#000' fill-opacity='0' transform='translate(1)'/></g>",
         "box 12,0 10x40 - #000000 8"},
        {"<rect width='10' height='10' transform='rotate(45)'/>", "4z -7,0 14x14 #000000 - 1"},
        {"<rect width='10' height='20' transform='rotate(180 20 20)'/>",
         "box 30,20 10x20 #000000 - 1"},
        {"<ellipse rx='4' ry='3' transform='skewX(45)'/>", "54z -5,-3 10x6 #000000 - 1"},
        {"<line x2='3' y2='4' stroke='red'/><polygon points='0,0 4,0 4,4 9'/>",
         "2 0,0 3x4 - #ff0000 1; 3z 0,0 4x4 #000000 - 1"},
        {"<path d='M0 0h5v5 M9 9l1 1z'/>", "3 0,0 5x5 #000000 - 1"},
        {"<rect width='0' height='9'/><circle r='-1'/><line x2='3'/><polyline points='0 0 1 1'/>"
         "<text>cat</text><circle r='nan'/>",
         ""},
    };
    for (const auto &[body, expected] : cases)
        EXPECT_EQ(shapes(body), expected) << body;
}

const QString two = "<circle r='50'/><rect width='90' height='9'/>";
// Built from the constant above, which works because globals of one file are initialized in the
// order they are written.
const QString three = two + "<path d='M0 0 Q99 0 99 99' stroke='red'/>";

TEST(ArtStudio, TakesTheDocumentOutOfAnAnswer) {
    // There is no viewBox here, so the expected 400 by 300 has to come from the width and height,
    // with or without "px".
    const QString svg =
        document(three, "xmlns='http://www.w3.org/2000/svg' width='400px' height='300'");
    const auto work = ArtStudio::read("a cat", "Here it is:\n```xml\n" + svg + "\n```\nEnjoy!");
    ASSERT_TRUE(work);
    EXPECT_EQ(work->svg, SVGReader::plain(svg));
    EXPECT_EQ(work->art.viewBox, QRectF(0, 0, 400, 300));
}

TEST(ArtStudio, RefusesWhatIsNoDrawing) {
    // Cutting nine characters takes "</svg>" and the end of the path's tag. In the case with
    // scale(1e300) there are three shapes, but 1e300 times 1e300 is more than a double can hold.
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
    // The yardstick for the cases below: the SVG handed on must equal this one to the letter, so
    // an extra element, attribute or level of nesting may leave no trace in it.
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
        // Stops the test at the first refusal, since the next line reads through the result. The
        // message is cut to 200 characters because the nested case runs to tens of thousands.
        ASSERT_TRUE(work) << qPrintable(answer.left(200));
        EXPECT_EQ(work->svg, plain.svg) << qPrintable(answer.left(200));
    }
}

} // namespace
} // namespace vebo
