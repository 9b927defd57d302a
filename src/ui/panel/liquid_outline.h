#pragma once

#include <QPainterPath>
#include <QRgb>

#include "model/notch/notch_layout.h"

namespace vebo {

/// Finds the outline of the notch's black shape. Its parts are blurred together and cut off where
/// half of the brightness is left: what comes close grows together with a smooth neck, like drops
/// of water, and parts again.
class LiquidOutline {
public:
    /// The notch's centre is at x = 0 and the screen's edge at y = 0; the outline closes above it.
    QPainterPath trace(NotchLayout layout);

private:
    void drawParts(const NotchLayout &layout);
    void blur();
    QPainterPath followEdge();

    // A coarse picture, as the blur leaves nothing fine. Cells follow each other down the columns.
    int columns_ = 0;
    int rows_ = 0;
    /// In a tall body many rows are alike: `cut_` points below `fold_` are left out of the picture.
    double fold_ = 0;
    double cut_ = 0;

    // Kept from frame to frame, because new memory is slow.
    std::vector<QRgb> pixels_;
    std::vector<float> brightness_;
    std::vector<float> scratch_;
    std::vector<int> next_;
};

} // namespace vebo
