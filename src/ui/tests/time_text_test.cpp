#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

TEST(TimeText, CountsWhileItIsShown) {
    ShownView view(R"(
        Item {
            id: root
            property alias countdown: countdown.text
            property alias age: age.text
            property date noon: new Date(2026, 2, 5, 12, 1, 1)
            width: 9; height: 9
            TimeText { id: countdown; date: root.noon; countsDown: true }
            TimeText { id: age; date: root.noon }
        })");
    Settings::shared().setLocaleID("en-US");
    const auto texts = [&] {
        return view.root().property("countdown").toString() + ", " +
               view.root().property("age").toString();
    };
    EXPECT_EQ(texts(), "1:01, now");
    view.clock.advance(1s);
    EXPECT_EQ(texts(), "1:00, now");
    view.clock.advance(999ms);
    EXPECT_EQ(texts(), "1:00, now");
    view.clock.advance(1ms);
    EXPECT_EQ(texts(), "0:59, now");
    view.clock.advance(5min);
    EXPECT_EQ(texts(), "0:00, 4 min ago");
}

} // namespace
