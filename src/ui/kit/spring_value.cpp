/*
 * Moves a number on a spring: aim() gives the spring a new target and starts the clock, which
 * calls follow() until the spring rests, and publish() passes the value on.
 */
#include "ui/kit/spring_value.h"

namespace vebo {

SpringValue::SpringValue()
    : clock_([this] { follow(); }) {}

void SpringValue::aim(double target) {
    // While QML is still setting properties, a target is taken at once, without movement.
    if (!isComplete_)
        return jump(target);
    if (target == sprung_.target())
        return;
    sprung_.aim(target, spring_, clock_.now());
    Q_EMIT targetChanged();
    if (!clock_.isRunning()) {
        clock_.start();
        Q_EMIT movingChanged();
    }
}

void SpringValue::jump(double value) {
    sprung_.jump(value);
    Q_EMIT targetChanged();
    publish();
}

void SpringValue::componentComplete() {
    isComplete_ = true;
    publish();
}

void SpringValue::follow() {
    if (sprung_.rests(clock_.now())) {
        clock_.stop();
        Q_EMIT movingChanged();
    }
    // Needed after the stop too, since at rest the value is exactly the target.
    publish();
}

void SpringValue::publish() {
    if (property_.isValid())
        property_.write(value());
    Q_EMIT valueChanged();
}

} // namespace vebo
