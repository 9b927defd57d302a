#include "ui/kit/notch_motion.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

Sprung sent(double from, double to, Spring spring) {
    Sprung number(from);
    number.aim(to, spring, 0);
    return number;
}

TEST(Spring, FollowsResponseAndDamping) {
    struct {
        Spring spring;
        double after100ms, after200ms, peak, peakTime;
    } cases[] = {
        {NotchMotion::page, 0.536, 0.909, 1.005, 0.37},
        {NotchMotion::control, 0.715, 1.009, 1.020, 0.24},
        {NotchMotion::drip, 0.418, 0.861, 1.038, 0.36},
    };
    for (const auto &[spring, after100ms, after200ms, peak, peakTime] : cases) {
        const Sprung number = sent(0, 1, spring);
        EXPECT_NEAR(number.at(0.1), after100ms, 0.0005);
        EXPECT_NEAR(number.at(0.2), after200ms, 0.0005);
        EXPECT_NEAR(number.at(peakTime), peak, 0.0005);
    }
}

TEST(Spring, KeepsItsSpeedWhenRedirected) {
    Sprung number = sent(0, 100, NotchMotion::body);
    const double step = 1e-5;
    const double before = (number.at(0.1) - number.at(0.1 - step)) / step;
    number.aim(-50, NotchMotion::wing, 0.1);
    const double after = (number.at(0.1 + step) - number.at(0.1)) / step;
    EXPECT_GT(before, 100);
    EXPECT_NEAR(after, before, before / 100);
}

TEST(Spring, EndsExactlyAtItsTargetWithoutAVisibleStep) {
    for (const Spring spring : {NotchMotion::wing, Spring{.response = 0.4, .damping = 1}})
        for (const double way : {1., 620.}) {
            const Sprung number = sent(0, way, spring);
            double end = 0;
            while (!number.rests(end))
                end += 0.001;
            EXPECT_LT(end, 2);
            EXPECT_EQ(number.at(end), way);
            EXPECT_NEAR(number.at(end - 0.001), way, std::min(way / 500, 0.05));
        }
}

} // namespace
