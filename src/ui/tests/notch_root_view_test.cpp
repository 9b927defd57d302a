#include "model/notch/notch.h"
#include "ui/kit/hand_moved_time.h"
#include "ui/tests/shown_view.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

TEST(NotchRootView, ATapOpensItOnce) {
    HandMovedTime time;
    ShownView view("NotchRootView { width: 720; height: 560 }");
    for (const double x : {360., 300.}) { // on the hidden drip and beside it
        time.pass(1s);
        view.tap(view.root(), {x, 15});
        EXPECT_TRUE(view.model.notch().isExpanded());
        view.model.notch().collapse();
    }
}

} // namespace
