/*
 * Tries the toggle, the choice and the slider with taps and drags at chosen points. Each view is a
 * small piece of QML whose handlers write the new value back to the property shown, as a model
 * would, so a test sees the whole way from the pointer to the changed control.
 */
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

TEST(ToggleRow, FlipsWhereverItsRowIsTapped) {
    ShownView view(R"(
        Item {
            id: page
            property bool value: false
            width: 300; height: 60
            ToggleRow {
                objectName: "toggle"
                width: 300
                row: ({ shows: { title: "Sounds", subtitle: "", subtitleColor: "white", tint: "blue", value: page.value },
                        act: (action, value) => page.value = value })
            }
        })");
    QQuickItem &toggle = view.item("toggle");
    // Both points lie away from the middle, the second almost in the corner: the whole row must
    // react, not just the switch.
    view.tap(toggle, {200, 5});
    EXPECT_TRUE(toggle.property("isOn").toBool());
    view.tap(toggle, {2, 2});
    EXPECT_FALSE(toggle.property("isOn").toBool());
}

TEST(ChoiceRow, GivesTheValueOfTheTappedOption) {
    ShownView view(R"(
        Item {
            id: page
            property string value: "something else"
            width: 300; height: 60
            ChoiceRow {
                objectName: "choice"
                width: 300
                row: ({ shows: { value: page.value,
                                 options: ["all", "ai", "off"].map(value => ({ value: value, label: value })) },
                        act: (action, value) => page.value = value })
            }
        })");
    QQuickItem &choice = view.item("choice");
    // The starting value is none of the options, so none is marked.
    EXPECT_EQ(choice.property("chosen"), -1);
    // Three options share 300 points, 100 each: 250 falls into the third and 150 into the second.
    view.tap(choice, {250, 10});
    EXPECT_EQ(view.root().property("value"), "off");
    view.tap(choice, {150, 10});
    EXPECT_EQ(view.root().property("value"), "ai");
}

TEST(NotchSlider, MovesInWholeStepsBetweenItsBounds) {
    ShownView view(R"(
        Item {
            width: 1000; height: 60
            NotchSlider {
                objectName: "slider"
                label: "Speed"
                from: 0; to: 100; value: 50
                onEdited: number => value = number
            }
        })");
    QQuickItem &slider = view.item("slider");
    // A point is a tenth of a step: 374 stands for 37.4 and gives 37, and 375 stands for 37.5 and
    // gives 38.
    view.press(slider, {374, 10});
    EXPECT_EQ(slider.property("value"), 37);
    view.drag(slider, {375, 10});
    EXPECT_EQ(slider.property("value"), 38);
    // The pointer may leave the slider on either side while dragging; the value stops at the
    // bound.
    view.drag(slider, {-40, 10});
    EXPECT_EQ(slider.property("value"), 0);
    view.drag(slider, {1300, 40});
    EXPECT_EQ(slider.property("value"), 100);
}

} // namespace
