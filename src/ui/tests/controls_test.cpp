#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

TEST(NotchToggle, FlipsWhereverItsRowIsTapped) {
    ShownView view(R"(
        Item {
            required property var model
            width: 300; height: 60
            NotchToggle {
                objectName: "toggle"
                title: "Sounds"
                isOn: false
                onEdited: on => isOn = on
            }
        })");
    QQuickItem &toggle = view.item("toggle");
    view.tap(toggle, {200, 5});
    EXPECT_TRUE(toggle.property("isOn").toBool());
    view.tap(toggle, {2, 2});
    EXPECT_FALSE(toggle.property("isOn").toBool());
}

TEST(NotchSegmented, GivesTheValueOfTheTappedOption) {
    ShownView view(R"(
        Item {
            required property var model
            width: 300; height: 60
            NotchSegmented {
                objectName: "choice"
                options: [{ value: "all", label: "All" }, { value: "ai", label: "AI" }, { value: "off", label: "Off" }]
                selection: "something else"
                onEdited: value => selection = value
            }
        })");
    QQuickItem &choice = view.item("choice");
    EXPECT_EQ(choice.property("chosen"), -1);
    view.tap(choice, {250, 10});
    EXPECT_EQ(choice.property("selection"), "off");
    view.tap(choice, {150, 10});
    EXPECT_EQ(choice.property("selection"), "ai");
}

TEST(NotchSlider, MovesInWholeStepsBetweenItsBounds) {
    ShownView view(R"(
        Item {
            required property var model
            width: 1000; height: 60
            NotchSlider {
                objectName: "slider"
                label: "Speed"
                from: 0; to: 100; value: 50
                onEdited: number => value = number
            }
        })");
    QQuickItem &slider = view.item("slider");
    view.press(slider, {374, 10});
    EXPECT_EQ(slider.property("value"), 37);
    view.drag(slider, {375, 10});
    EXPECT_EQ(slider.property("value"), 38);
    view.drag(slider, {-40, 10});
    EXPECT_EQ(slider.property("value"), 0);
    view.drag(slider, {1300, 40});
    EXPECT_EQ(slider.property("value"), 100);
}

} // namespace
