#include <gtest/gtest.h>
#include <QQmlComponent>
#include <QQmlEngine>

#include "ui/kit/hand_moved_time.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

TEST(SpringValue, MovesThePropertyItStandsOnAndThenSleeps) {
    HandMovedTime time;
    QQmlEngine engine;
    engine.addImportPath("qrc:/");
    QQmlComponent component(&engine);
    component.setData(R"(
        import QtQuick
        import Vebo
        Item {
            property bool open: false
            property alias moving: spring.moving
            SpringValue on x { id: spring; target: open ? 110 : 10; spring: NotchMotion.control }
        })",
                      {});
    const std::unique_ptr<QObject> item(component.create());
    ASSERT_TRUE(item) << component.errorString().toStdString();
    EXPECT_EQ(item->property("x"), 10);

    for (const bool open : {true, false}) { // its second journey is as its first
        const double from = open ? 10 : 110, to = open ? 110 : 10;
        item->setProperty("open", open);
        EXPECT_EQ(item->property("moving"), true);
        time.pass(100ms);
        EXPECT_NEAR(item->property("x").toDouble(), from + 0.715 * (to - from), 0.1);
        time.pass(2s);
        EXPECT_EQ(item->property("x"), to);
        EXPECT_EQ(item->property("moving"), false);
    }
}

} // namespace
