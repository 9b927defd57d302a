#include "system/line_buffer.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(LineBuffer, JoinsPiecesIntoLines) {
    LineBuffer buffer;
    QByteArrayList lines;
    for (const char *piece : {"ab", "c\nde\n\nf", "g"}) {
        buffer.append(piece);
        while (const auto line = buffer.takeLine())
            lines.append(*line);
    }
    EXPECT_EQ(lines, QByteArrayList({"abc", "de", ""}));
    EXPECT_EQ(buffer.takeRest(), "fg");
    EXPECT_EQ(buffer.takeRest(), "");
}

TEST(LineBuffer, CutsALineWithoutEnd) {
    LineBuffer buffer;
    for (int i = 0; i < 100; ++i)
        buffer.append(QByteArray(1 << 20, 'x'));
    buffer.append("y\nnext\n");
    EXPECT_EQ(buffer.takeLine()->size(), LineBuffer::longestLine);
    EXPECT_EQ(buffer.takeLine(), "next");
}
