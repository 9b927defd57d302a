/*
 * Runs the demo tour on a model whose clock is moved by hand, and notes at each picture the phase
 * and page of the notch and whether a permission is asked for. The notes are compared with a
 * table, and the tour must leave no job and a pinned notch behind.
 */
#include "developer/demo_tour.h"

#include <gtest/gtest.h>
#include <QCoreApplication>

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "testing/manual_clock.h"

using namespace vebo;

TEST(DemoTour, ShowsTheNotchInAllItsStates) {
    ManualClock clock;
    AppModel model(clock);
    QMap<QString, QString> pictures; // what was to be seen on each
    TaskSlot tour(DemoTour::run(model, [&](const QString &name) {
        EXPECT_FALSE(pictures.contains(name)) << name.toStdString();
        const bool isAsked = model.jobs().run() && model.jobs().run()->permission();
        pictures[name] = enumName(model.notch().phase()) + " " + enumName(model.notch().page()) +
                         (isAsked ? " asked" : "");
    }));
    // At most 2500 steps of 10 ms, which is 25 seconds on the model's clock: a tour that never
    // ends fails the test and doesn't hang it.
    for (int step = 0; tour.isRunning() && step < 2500; ++step) {
        clock.advance(10ms);
        QCoreApplication::processEvents(); // pages change from the event loop
    }
    EXPECT_FALSE(tour.isRunning());
    // Counts all pictures, while the table below looks at some. It has to come first, since
    // pictures[name] adds an entry for a missing name.
    EXPECT_EQ(pictures.size(), 32);
    const std::pair<const char *, const char *> expected[] = {
        {"0-idle", "idle home"},
        {"1-hover", "hover home"},
        {"2-listening", "listening home"},
        {"3-toast", "toast home"},
        {"4-compact", "compact home"},
        {"5-permission", "expanded jobs asked"},
        {"6-done", "expanded jobs"},
        {"s1-settings", "expanded settings"},
        {"s2-voice", "expanded voice"},
        {"s3-ai", "expanded ai"},
        {"s-pop-mid", "expanded settings"},
        {"s4-general", "expanded general"},
        {"s5-home", "expanded home"},
        {"m-collapse-4", "compact home"},
        {"7-done-compact", "compact home"},
    };
    for (const auto &[name, state] : expected)
        EXPECT_EQ(pictures[name], state) << name;
    EXPECT_FALSE(model.jobs().run());
    EXPECT_TRUE(model.notch().isPinned());
}
