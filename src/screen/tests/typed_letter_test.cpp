/*
 * Checks that lookAtTyped tells from two pictures of a text field, before and after a key, whether
 * the letter itself appeared, a mask for it, or nothing. The pictures are painted here in several
 * fonts and sizes, with letters that are round or small and so easily taken for a dot.
 */
#include "screen/perceive/typed_letter.h"

#include <gtest/gtest.h>
#include <QPainter>

namespace vebo {
namespace {

/// With a cursor behind the text.
QImage field(const QString &text, const QFont &font) {
    QImage picture(300, 40, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setFont(font);
    painter.drawText(10, 28, text);
    // The text starts at 10, so the cursor stands one pixel beyond its advance and moves on with
    // each character.
    const int end = 11 + QFontMetrics(font).horizontalAdvance(text);
    painter.drawLine(end, 14, end, 32);
    return picture;
}

TEST(TypedLetter, TellsLettersFromWhatStandsForThem) {
    const QString letters = "aceghostxfMOWX018";
    for (const char *family : {"DejaVu Sans", "DejaVu Serif", "DejaVu Sans Mono", "Inter"})
        for (const int size : {11, 16, 22}) {
            QFont font(family);
            font.setPixelSize(size);
            const QImage empty = field("", font);
            for (const QChar letter : letters) {
                // Compares by the order of the enum: shown or whatever ranks above it will do.
                EXPECT_GE(lookAtTyped(letter, empty, field(letter, font)), TypedLetter::shown)
                    << QString(letter).toStdString() << family << size;
                for (const QChar mask : QString("•●*"))
                    EXPECT_EQ(lookAtTyped(letter, empty, field(mask, font)), TypedLetter::masked)
                        << QString(letter).toStdString() << QString(mask).toStdString() << family
                        << size;
            }
            EXPECT_EQ(lookAtTyped('a', empty, empty), TypedLetter::hidden);
            // Two spaces move the cursor but leave no ink, so a cursor that moved must not count
            // as a letter.
            EXPECT_EQ(lookAtTyped('a', empty, field("  ", font)), TypedLetter::hidden);
        }
}

} // namespace
} // namespace vebo
