/*
 * Checks the drawn app icon pixel by pixel: its size, the shadow below the tile, the round corners
 * and that two drawings are equal.
 */
#include <gtest/gtest.h>

#include "ui/mascot/app_icon_artwork.h"

using namespace vebo;

namespace {

TEST(AppIconArtwork, StandsWithItsShadowInATransparentMargin) {
    const QImage icon = appIconArtwork();
    ASSERT_EQ(icon.size(), QSize(1024, 1024));
    // Counts downwards from row 924, the tile's lower edge, in the middle column.
    const auto opacityBelowTile = [&](int points) {
        return icon.pixelColor(512, 924 + points).alphaF();
    };
    EXPECT_NEAR(opacityBelowTile(10), 0.45 / 2, 0.03);
    EXPECT_GT(opacityBelowTile(20), 0);
    EXPECT_EQ(opacityBelowTile(25), 0);
    EXPECT_EQ(icon.pixelColor(110, 110).alpha(), 0) << "the corners are round";
    EXPECT_EQ(icon, appIconArtwork()) << "it never moves";
}

} // namespace
