#pragma once

#include <QObject>

namespace vebo {

/// How a movement feels. `response` sets its pace, in seconds; with a `damping` below 1 it swings
/// past its end before it settles.
struct Spring {
    Q_GADGET

public:
    double response = 0.38;
    double damping = 1;

    bool operator==(const Spring &) const = default;
};

/// One number on its way to another. Times are seconds of any clock that only grows.
class Sprung {
public:
    explicit Sprung(double value = 0)
        : target_(value) {}

    double target() const { return target_; }
    double at(double now) const;
    bool rests(double now) const { return now >= end_; }

    /// Sends it elsewhere; what is already moving keeps its speed.
    void aim(double target, Spring spring, double now);
    void jump(double value) { *this = Sprung(value); }

private:
    double speed(double now) const;

    // Until end_ the distance to the target is e^(-decay t) (cosine_ cos(pace t) + sine_ sin(pace
    // t)).
    double target_;
    double start_ = 0;
    double end_ = 0;
    double decay_ = 1;
    double pace_ = 1;
    double cosine_ = 0;
    double sine_ = 0;
};

} // namespace vebo
