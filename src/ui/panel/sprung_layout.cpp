/*
 * Moves the ten lengths of a notch layout towards a target, each on a spring. aim() sets the goals
 * and starts the frame clock, whose ticks call follow(), and publish() puts the present lengths
 * together into current_.
 */
#include "ui/panel/sprung_layout.h"

#include "ui/kit/notch_motion.h"

namespace vebo {

namespace {

struct Length {
    double &value;
    Spring spring;
};

// The references point into the given layout, which must outlive the array. The order is also that
// of lengths_, so both are indexed alike.
std::array<Length, 10> lengthsOf(NotchLayout &layout) {
    return {{
        {layout.bodySize.rwidth(), NotchMotion::body},
        {layout.bodySize.rheight(), NotchMotion::body},
        {layout.bottomRadius, NotchMotion::body},
        {layout.shoulders, NotchMotion::body},
        {layout.wingSize.rwidth(), NotchMotion::wing},
        {layout.wingSize.rheight(), NotchMotion::wing},
        {layout.wingSpread, NotchMotion::wing},
        {layout.dripSize.rwidth(), NotchMotion::drip},
        {layout.dripSize.rheight(), NotchMotion::drip},
        {layout.dripTop, NotchMotion::drip},
    }};
}

} // namespace

SprungLayout::SprungLayout(QObject *parent)
    : QObject(parent)
    , clock_([this] { follow(); }) {}

void SprungLayout::aim(const NotchLayout &target) {
    if (target == target_)
        return;
    const bool isFirst = target_ == NotchLayout();
    target_ = target;
    NotchLayout goal = target;
    const auto goals = lengthsOf(goal);
    for (size_t i = 0; i < goals.size(); ++i) {
        if (isFirst)
            lengths_[i].jump(goals[i].value);
        else if (goals[i].value != lengths_[i].target())
            lengths_[i].aim(goals[i].value, goals[i].spring, clock_.now());
    }
    if (!isFirst)
        clock_.start();
    publish();
}

void SprungLayout::follow() {
    const double now = clock_.now();
    // The clock stops once all lengths rest; the last values are still published below.
    if (std::ranges::all_of(lengths_, [now](const Sprung &length) { return length.rests(now); }))
        clock_.stop();
    publish();
}

void SprungLayout::publish() {
    // What isn't a length, such as dripVisible, takes its new value at once.
    current_ = target_;
    const auto lengths = lengthsOf(current_);
    for (size_t i = 0; i < lengths.size(); ++i)
        lengths[i].value = lengths_[i].at(clock_.now());
    Q_EMIT currentChanged();
}

} // namespace vebo
