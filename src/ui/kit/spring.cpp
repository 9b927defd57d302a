#include "ui/kit/spring.h"

#include <cmath>
#include <numbers>

namespace vebo {

double Sprung::at(double now) const {
    if (rests(now))
        return target_;
    const double time = now - start_;
    return target_ + std::exp(-decay_ * time) *
                         (cosine_ * std::cos(pace_ * time) + sine_ * std::sin(pace_ * time));
}

double Sprung::speed(double now) const {
    if (rests(now))
        return 0;
    const double time = now - start_;
    return std::exp(-decay_ * time) * ((sine_ * pace_ - decay_ * cosine_) * std::cos(pace_ * time) -
                                       (cosine_ * pace_ + decay_ * sine_) * std::sin(pace_ * time));
}

void Sprung::aim(double target, Spring spring, double now) {
    const double from = at(now);
    const double speedNow = speed(now);
    const double frequency = 2 * std::numbers::pi / spring.response;
    target_ = target;
    start_ = now;
    decay_ = spring.damping * frequency;
    // The formula needs some swing; critical damping is its limit, which this much comes close to.
    pace_ = frequency * std::sqrt(std::max(1 - spring.damping * spring.damping, 1e-6));
    cosine_ = from - target;
    sine_ = (speedNow + decay_ * cosine_) / pace_;

    // It rests when what is left can't be seen, be it points on the screen or a share of 1.
    const double reach = std::max(std::abs(cosine_), std::abs(speedNow) / frequency);
    const double unseen = std::min(reach / 1000, 0.05);
    end_ = reach > 0 ? now + std::log(std::hypot(cosine_, sine_) / unseen) / decay_ : now;
}

} // namespace vebo
