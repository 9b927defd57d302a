#include <set>

#include <gtest/gtest.h>

#include "base/enum_names.h"
#include "ui/mascot/mascot_frame.h"

using namespace vebo;

namespace {

QImage picture(MascotKind kind, const MascotFrame &frame) {
    QImage image(frame.size.toSize(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    paintMascot(painter, kind, frame);
    return image;
}

MascotFrame square(int side, MascotMood mood) {
    return {.size = QSizeF(side, side), .time = 1, .mood = mood};
}

/// The colour at a place given in halves of the side from the middle.
QColor at(const QImage &image, double x, double y) {
    return image.pixelColor(int((1 + x) * image.width() / 2), int((1 + y) * image.height() / 2));
}

TEST(MascotPainters, EachMoodLooksDifferent) {
    for (const auto &[kind, looks] : {std::pair(MascotKind::vebo, 8),
                                      {MascotKind::scintilla, 8},
                                      {MascotKind::mochi, 8},
                                      {MascotKind::classic, 2}}) { // calm and busy
        std::set<QByteArray> pictures;
        for (const MascotMood mood : enumValues<MascotMood>) {
            const QImage image = picture(kind, square(96, mood));
            pictures.emplace(reinterpret_cast<const char *>(image.constBits()),
                             image.sizeInBytes());
        }
        EXPECT_EQ(int(pictures.size()), looks) << enumName(kind).toStdString();
    }
}

TEST(MascotPainters, SmallOnesHaveNoMouth) {
    const auto hasMouth = [](MascotKind kind, double y, int side) {
        const QImage image = picture(kind, square(side, MascotMood::sleeping));
        return at(image, 0, y) != at(image, 0, y + 0.15);
    };
    for (const auto &[kind, mouth] :
         {std::pair(MascotKind::scintilla, 0.2), {MascotKind::mochi, 0.3}}) {
        EXPECT_FALSE(hasMouth(kind, mouth, 29)) << enumName(kind).toStdString();
        EXPECT_TRUE(hasMouth(kind, mouth, 30)) << enumName(kind).toStdString();
    }
}

TEST(MascotPainters, OnlyLargeOnesWithTheirDustHaveABadge) {
    const auto badge = [](int side, bool bare) {
        MascotFrame frame = square(side, MascotMood::waiting);
        frame.bare = bare;
        frame.tint = Qt::blue;
        return at(picture(MascotKind::vebo, frame), 0.58, -0.68);
    };
    EXPECT_EQ(badge(100, false), QColor(0xFF5F1F));
    EXPECT_NE(badge(40, false), QColor(0xFF5F1F));
    EXPECT_EQ(badge(100, true), QColor(Qt::transparent));
}

TEST(MascotPainters, CheeksHaveTheTintUnlessItIsWhite) {
    MascotFrame frame = square(200, MascotMood::speaking);
    frame.bare = true;
    const QColor orange = at(picture(MascotKind::vebo, frame), -0.43, 0.21);
    frame.tint = 0xA78BFA;
    const QColor violet = at(picture(MascotKind::vebo, frame), -0.43, 0.21);
    EXPECT_GT(orange.red(), 2 * orange.blue());
    EXPECT_GT(violet.blue(), violet.red());
}

} // namespace
