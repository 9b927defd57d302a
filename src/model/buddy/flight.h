#pragma once

#include <chrono>
#include <optional>

#include <QPointF>

namespace vebo {

/// The orb's way from one place to another.
class Flight {
public:
    using milliseconds = std::chrono::milliseconds;

    /// Bows upwards, but never above its higher end, and swells the orb on the way.
    static Flight arc(QPointF from, QPointF to);
    /// Straight, and ever faster.
    static Flight glide(QPointF from, QPointF to, milliseconds duration);

    milliseconds duration() const { return duration_; }
    QPointF position(milliseconds elapsed) const;
    double scale(milliseconds elapsed) const;

private:
    double share(milliseconds elapsed) const;

    QPointF from_;
    QPointF to_;
    std::optional<QPointF> pull_; ///< the control point of an arc
    milliseconds duration_{};
};

} // namespace vebo
