/*
 * Works out the orb's place and size from the time since it took off. A flight with a control
 * point follows a curve and swells; one without goes straight and keeps its size.
 */
#include "model/buddy/flight.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include <QLineF>

namespace vebo {

Flight Flight::arc(QPointF from, QPointF to) {
    constexpr double pointsASecond = 1400;
    const double distance = QLineF(from, to).length();
    const QPointF middle = (from + to) / 2;
    const double lift = std::min(0.35 * distance, 220.0);
    // 280 points would take 0.2 seconds, so they get 0.4.
    const double seconds = std::clamp(distance / pointsASecond, 0.4, 1.0);
    Flight flight = glide(from, to, milliseconds(std::lround(1000 * seconds)));
    // The curve stays within its three points, so holding this one at the higher end holds the
    // whole path. Between level ends it is straight.
    flight.pull_ = {middle.x(), std::min(std::max(from.y(), to.y()), middle.y() + lift)};
    return flight;
}

Flight Flight::glide(QPointF from, QPointF to, milliseconds duration) {
    Flight flight;
    flight.from_ = from;
    flight.to_ = to;
    flight.duration_ = duration;
    return flight;
}

double Flight::share(milliseconds elapsed) const {
    return std::min(double(elapsed.count()) / double(duration_.count()), 1.0);
}

QPointF Flight::position(milliseconds elapsed) const {
    const double t = share(elapsed);
    if (!pull_)
        return from_ + t * t * (to_ - from_);
    const double eased = t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    const double left = 1 - eased;
    return left * left * from_ + 2 * eased * left * *pull_ + eased * eased * to_;
}

double Flight::scale(milliseconds elapsed) const {
    // From the end on it is exactly 1, which the sine of a rounded pi would miss.
    return pull_ && elapsed < duration_ ? 1 + 0.25 * std::sin(std::numbers::pi * share(elapsed))
                                        : 1;
}

} // namespace vebo
