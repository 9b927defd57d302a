/*
 * Checks how one small drawing is turned into clipboard content for different programs: which form
 * each program gets, how the picture is placed and which elements Excalidraw receives. The tests
 * share `svg` and go through `content`, whose time is fixed so that results can be repeated.
 */
#include <gmock/gmock.h>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "screen/draw/art_paste.h"
#include "screen/draw/svg_reader.h"

namespace vebo {
namespace {

using ArtPaste::Target;
using testing::ElementsAre;

// The view box starts at 100, so a forgotten shift would show. It is 200 wide and becomes 420, a
// scale of 2.1.
const QString svg = "<svg viewBox='100 0 200 100'>"
                    "<rect x='110' y='10' width='50' height='20' stroke='red' stroke-width='.2'/>"
                    "<path d='M200 0 h100 v100' fill='blue' stroke='lime' stroke-width='4'/></svg>";

TextBridge::Content content(Target target, qint64 time = 1) {
    return ArtPaste::content({"shapes", svg, SVGReader::read(svg)}, target,
                             QDateTime::fromMSecsSinceEpoch(time), {.ratio = 2});
}

TEST(ArtPaste, KnowsWhatEachProgramTakes) {
    const std::tuple<const char *, const char *, Target> cases[] = {
        {"chromium", "Excalidraw | Hand-drawn look", Target::excalidraw},
        {"com.Excalidraw.app", "", Target::excalidraw},
        {"org.inkscape.Inkscape", "excalidraw.svg", Target::svgText},
        {"firefox", "tldraw", Target::svgText},
        {"tldraw", "Board", Target::image},
        {"gimp", "inkscape.png", Target::image},
    };
    // A program's name can outweigh the title: Inkscape with “excalidraw.svg” open still gets the
    // SVG text.
    for (const auto &[app, title, target] : cases)
        EXPECT_EQ(ArtPaste::target(app, title), target) << app;
    EXPECT_THAT(content(Target::image).keys(), ElementsAre("application/pdf", "image/png"));
    EXPECT_EQ(content(Target::svgText)["image/svg+xml"], svg);
}

TEST(ArtPaste, APictureIsAnchoredAtTheTopLeftAndTransparent) {
    const QImage picture = QImage::fromData(content(Target::image)["image/png"]);
    // 420 points at a ratio of 2. One unit of the drawing is 4.2 pixels, so its 100 units of
    // height fill only the upper 420.
    ASSERT_EQ(picture.size(), QSize(840, 840));
    EXPECT_EQ(picture.pixelColor(100, 80), QColor(Qt::black));
    EXPECT_EQ(picture.pixelColor(836, 200), QColor(Qt::green));
    // Lies within a unit of the diagonal, where a closing stroke 4 wide would have painted it
    // lime.
    EXPECT_EQ(picture.pixelColor(632, 207), QColor(Qt::blue)); // the open side has no outline
    EXPECT_EQ(picture.pixelColor(420, 600).alpha(), 0);
    EXPECT_TRUE(content(Target::image)["application/pdf"].contains("/MediaBox [0 0 420"));
}

TEST(ArtPaste, ExcalidrawGetsOneGroupOfElements) {
    const auto elements = [](qint64 time) {
        const auto json = QJsonDocument::fromJson(content(Target::excalidraw, time)["text/plain"]);
        EXPECT_EQ(json["type"], "excalidraw/clipboard");
        return json["elements"].toArray();
    };
    const auto fields = [](const QJsonValue &element) {
        QJsonArray values;
        for (const char *key : {"type", "x", "y", "width", "height", "strokeColor", "strokeWidth"})
            values += element[key];
        // A rectangle has no points, and the missing value becomes an empty array.
        values.append(element["points"].toArray());
        return QJsonDocument(values).toJson(QJsonDocument::Compact).toStdString();
    };
    const QJsonArray all = elements(1);
    ASSERT_EQ(all.size(), 2);
    // The x is (110 - 100) * 2.1 = 21 and the width 50 * 2.1 = 105. The thin stroke, 0.42, is
    // expected as 1.
    EXPECT_EQ(fields(all[0]), R"(["rectangle",21,21,105,42,"#ff0000",1,[]])");
    EXPECT_EQ(fields(all[1]),
              R"(["line",210,0,210,210,"#00ff00",8,[[0,0],[210,0],[210,210],[0,0]]])");
    EXPECT_EQ(all[0]["groupIds"], all[1]["groupIds"]);
    EXPECT_NE(all[0]["id"], all[1]["id"]);
    // Another time gives other ids, so a second paste doesn't repeat those of the first.
    EXPECT_NE(all[0]["id"], elements(2).at(0)["id"]);
}

} // namespace
} // namespace vebo
