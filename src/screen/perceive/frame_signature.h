#pragma once

#include <array>
#include <optional>

#include <QImage>

namespace vebo {

/// The brightness of a picture in a coarse grid: enough to tell where it has changed.
struct FrameSignature {
    static constexpr int columns = 128;
    static constexpr int rows = 80;

    std::array<quint8, size_t(columns) * rows> cells{};

    /// Costs the same for a picture of any size.
    static FrameSignature sample(const QImage &picture);

    /// One rectangle round all cells that differ by more than the threshold, in fractions of the
    /// picture from its top left corner.
    std::optional<QRectF> changedRegion(const FrameSignature &since, int threshold = 12) const;
};

} // namespace vebo
