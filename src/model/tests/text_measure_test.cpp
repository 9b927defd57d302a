/*
 * Checks that a long text loses its beginning, not its end, to fit a number of lines.
 */
#include "model/notch/text_measure.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

TEST(TextMeasure, KeepsTheLastLinesOfALongText) {
    const auto lastLines = [](const QString &text) {
        return TextMeasure::lastLines(text, 13, QFont::Medium, 200, 2);
    };
    QStringList words;
    for (int i = 100; i < 200; ++i)
        words += QString::number(i);
    const QString end = lastLines(words.join(' '));
    // Every number begins with 1, so no space may follow the ellipsis.
    EXPECT_TRUE(end.startsWith("…1"));
    EXPECT_TRUE(end.endsWith(" 198 199"));
    EXPECT_GT(TextMeasure::width(end, 13, QFont::Medium), 250) << "both lines are used";
    EXPECT_EQ(lastLines(end), end);

    // Without a space to cut at, even 500 letters come back whole.
    for (const QString &text : {QString(), QString("short"), QString(500, 'x')})
        EXPECT_EQ(lastLines(text), text);
}

} // namespace
