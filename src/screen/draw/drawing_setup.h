#pragma once

#include <optional>

#include <QKeyCombination>
#include <QRectF>

namespace vebo {

/// Where a model found the canvas and the pen, in thousandths of its picture.
struct DrawingSetup {
    std::optional<QRectF> area;
    std::optional<QPointF> pen;
    /// That picks the pen. The model read it off a screen on which anybody may write, so it is a
    /// letter or a digit, with Shift at most.
    std::optional<QKeyCombination> key;

    /// What makes no sense is left out.
    static DrawingSetup parse(const QString &reply);

    bool operator==(const DrawingSetup &) const = default;
};

} // namespace vebo
