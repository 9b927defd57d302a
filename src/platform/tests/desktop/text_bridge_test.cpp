/*
 * Checks TextBridge on the real clipboard: pasting into another program, giving back what was
 * there before, and noticing copies. A paste lends its text to the clipboard while the other
 * program gets Ctrl+V, then restores the old content unless the user has copied something in
 * between. The editor window records the keys that arrive, and copy() plays the user.
 */
#include "platform/text_bridge.h"

#include <QClipboard>
#include <QGuiApplication>

#include "platform/keyboard.h"
#include "testing/program_window.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct Clipboards : ::testing::Test {
    /// As the user copies something.
    static void copy(const TextBridge::Content &content) {
        auto *const data = new QMimeData;
        for (const auto &[type, bytes] : content.asKeyValueRange())
            data->setData(type, bytes);
        // The clipboard takes ownership of the data, so it is not deleted here.
        QGuiApplication::clipboard()->setMimeData(data);
    }

    SystemClock clock;
    std::unique_ptr<Keyboard> keyboard = Keyboard::ofSystem(clock);
    // Uses the keyboard, so it has to stay below it: members are destroyed in reverse order.
    std::unique_ptr<TextBridge> text = TextBridge::ofSystem(clock, *keyboard);
    ProgramWindow editor{"editor"};
};

TEST_F(Clipboards, HoldAfterAPasteWhatTheyHeldBefore) {
    // A picture of 3 MB beside the text shows that other types, and large ones, come back too.
    const TextBridge::Content drawing{{"text/plain", "è"},
                                      {"image/png", QByteArray(3'000'000, 'x')}};
    copy(drawing);
    EXPECT_EQ(runTask(text->snapshot()), drawing);
    EXPECT_TRUE(runTask(text->paste("one")));
    EXPECT_EQ(editor.received(), QStringList("Ctrl+v"));
    EXPECT_EQ(runTask(text->snapshot()), drawing);

    // Emptiness has to be restored as well: "two" must not stay behind.
    QGuiApplication::clipboard()->clear();
    EXPECT_EQ(runTask(text->clipboardText()), std::nullopt);
    EXPECT_TRUE(runTask(text->paste("two")));
    EXPECT_EQ(runTask(text->clipboardText()), std::nullopt);
}

// Takes the text by value, so that it lives in the coroutine while the paste waits; a reference to
// the caller's temporary would dangle.
Task<> paste(TextBridge &bridge, QString text) {
    co_await bridge.paste(text);
}

TEST_F(Clipboards, KeepWhatTheUserCopiesMeanwhile) {
    copy({{"text/plain", "old"}});
    TaskSlot pasting(paste(*text, "one"));
    QStringList keys;
    // received() gives just the keys that came since the last call, so they are added up. The
    // counts are totals of the test: the paste of "three" is the third Ctrl+V.
    const auto gotKeys = [&](int times) {
        return waitUntil([&] { return (keys += editor.received()).count("Ctrl+v") >= times; });
    };
    ASSERT_TRUE(gotKeys(1));
    EXPECT_EQ(runTask(text->clipboardText()), "old") << "the other is only lent";
    EXPECT_TRUE(runTask(text->paste("two"))) << "before the first is over";
    EXPECT_EQ(runTask(text->clipboardText()), "old");

    pasting.start(paste(*text, "three"));
    ASSERT_TRUE(gotKeys(3));
    // Comes while "three" is still lent. The paste must notice that the clipboard is no longer its
    // own and not put "old" back over it.
    copy({{"text/plain", "new"}});
    ASSERT_TRUE(waitUntil([&] { return !pasting.isRunning(); }));
    EXPECT_EQ(runTask(text->clipboardText()), "new");
}

TEST_F(Clipboards, TellOfEachCopyInAnotherProgram) {
    int copies = 0;
    const auto watch = text->watchCopies([&] { ++copies; });
    copy({{"text/plain", "Vebo's own"}});
    std::array<QProcess, 2> programs;
    for (int count = 0; QProcess & program : programs) {
        // With -quiet, xclip stays in the foreground and serves the clipboard until it ends. Both
        // programs offer the same text, so the second copy cannot be noticed by comparing texts.
        program.start("xclip", {"-selection", "clipboard", "-quiet"});
        program.write("the same");
        program.closeWriteChannel();
        ++count;
        ASSERT_TRUE(waitUntil([&] { return copies >= count; }));
        EXPECT_EQ(runTask(text->clipboardText()), "the same");
    }
    for (QProcess &program : programs) {
        program.kill();
        program.waitForFinished();
    }
    EXPECT_EQ(runTask(text->clipboardText()), std::nullopt);
    EXPECT_EQ(copies, 2) << "a program that ends copies nothing";
}

} // namespace
