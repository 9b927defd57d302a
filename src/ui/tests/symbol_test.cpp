#include <QDirIterator>
#include <QFile>
#include <QRegularExpression>

#include <gtest/gtest.h>

#include "ui/symbols/symbol_picture.h"
#include "ui/symbols/symbol_shapes.h"

using namespace vebo;

namespace {

bool isDrawn(const QString &name) {
    const std::string text = name.toStdString();
    return !symbolShape(text).empty();
}

/// Texts in quotes that name a symbol: those given to something called a symbol, and dotted ones of
/// the set's kind wherever they stand.
QStringList symbolNames(const QString &source) {
    static const QRegularExpression place(
        R"re((?:[sS]ymbol\w* *[:=(]|\bSymbol \{[^}]*?\bname:|\bstatus\()([^\n,;]*))re"
        R"re(|("[a-z0-9.]+\.(?:fill|slash|circle|rays|right|forward)"))re");
    static const QRegularExpression name(R"re("([a-z0-9.]+)")re");
    QStringList names;
    for (auto places = place.globalMatch(source); places.hasNext();)
        for (auto found = name.globalMatch(places.next().capturedTexts().last()); found.hasNext();)
            names += found.next().captured(1);
    return names;
}

} // namespace

TEST(Symbol, EveryNameInTheSourcesHasADrawing) {
    // What the pen draws is a set of its own, with a test of its own.
    const QRegularExpression skipped(
        "/tests/|symbol_shapes.cpp|draw/silhouettes.cpp|vocabulary/drawing.h");
    int found = 0;
    QDirIterator files(VEBO_SOURCES, {"*.cpp", "*.h", "*.qml"}, QDir::Files,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        if (file.fileName().contains(skipped))
            continue;
        ASSERT_TRUE(file.open(QFile::ReadOnly));
        for (const QString &name : symbolNames(QString::fromUtf8(file.readAll()))) {
            ++found;
            EXPECT_TRUE(isDrawn(name)) << qPrintable(file.fileName() + ": " + name);
        }
    }
    EXPECT_GT(found, 0);
}

TEST(Symbol, BolderAndLargerHasMoreInk) {
    const auto ink = [](const SymbolStyle &style, double pixelRatio) {
        const QImage picture = symbolPicture("xmark", style, pixelRatio);
        double sum = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                sum += qAlpha(picture.pixel(x, y)) / 255.0;
        return sum;
    };
    const double plain = ink({.size = 12}, 1);
    EXPECT_GT(ink({.size = 12, .weight = QFont::Bold}, 1), plain * 1.2);
    EXPECT_NEAR(ink({.size = 12}, 2), plain * 4, plain * 0.2);
}
