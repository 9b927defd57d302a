#include <gmock/gmock.h>

#include "model/buddy/buddy_controller.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "screen/guide/screen_guide.h"
#include "screen/tests/drawing_codex.h"
#include "screen/tests/real_screen.h"

namespace vebo {
namespace {

struct NoBrain : Brain {
    Task<Result<BrainAnswer>> ask(BrainQuestion) override {
        co_return failure(Error::Code::unavailable, {});
    }
};

struct DrawingDesktopTest : testing::Test, RealScreen {
    FakeSkillIO io{clock};
    BuddyController buddy{clock,
                          {.notch = [this] { return NotchGeometry::on(display); },
                           .pointer = [] { return QPointF(); }}};
    NoBrain brain;
    ScreenGuide guide{io, eyes, buddy, brain};

    // A failed ASSERT leaves drawIn but not the test that called it.
    void drawIn(const QString &title) {
        installDrawingCodex();
        program.start(standIn("fake-canvas"), {title});
        ASSERT_TRUE(waitUntil([&] { return eyes.apps.active().has_value(); }, 60s));
        guide.draw("a cat");
        ASSERT_TRUE(waitUntil([&] { return guide.isWaiting(); }));
        guide.tools().question.answer(ScreenGuide::Grant::once);
    }
    [[nodiscard]] bool ends() {
        return waitUntil([&] { return !guide.isBusy(); }, 30s);
    }
};

TEST_F(DrawingDesktopTest, APictureArrivesAndTheClipboardComesBackAfterEscape) {
    const TextBridge::Content mine{{"text/plain", "mine"}, {"image/png", "my picture"}};
    desktop.text->put(mine);
    drawIn("Paint");
    EXPECT_TRUE(reports("picture 280"));
    guide.stop();
    EXPECT_TRUE(waitUntil([&] { return runTask(desktop.text->snapshot()) == mine; }));
}

TEST_F(DrawingDesktopTest, ItsOwnPasteIsNoTouchButAnyLaterKeyIs) {
    const auto redraw = [&] {
        return ends() && guide.handleDrawingFeedback("make it red", intent::None()) && ends();
    };
    drawIn("Excalidraw");
    ASSERT_TRUE(redraw());
    EXPECT_TRUE(reports("delete"));
    ASSERT_TRUE(desktop.keyboard->press(Qt::CTRL | Qt::Key_A));
    ASSERT_TRUE(redraw());
    // One text for the first drawing and one for each redraw make three. The single "delete"
    // belongs to the first redraw, as Ctrl+A counts as a touch.
    EXPECT_TRUE(waitUntil([&] { return reported().count("text {\"elements\"") == 3; }));
    EXPECT_EQ(reported().count("delete"), 1);
}

} // namespace
} // namespace vebo
