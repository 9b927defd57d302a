/*
 * Tests Windows and Keyboard on real windows under a window manager. The fixture opens a browser
 * and then an editor, so the editor starts in front. Orders are run to their end, but their effect
 * is awaited, because the window manager and the programs act in their own time. The windows
 * record the keys and the wishes to close that reach them, and DesktopUser plays someone at the
 * keyboard.
 */
#include "platform/windows.h"

#include "platform/keyboard.h"
#include "testing/desktop_user.h"
#include "testing/program_window.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct OpenWindows : ::testing::Test {
    // Gives the first class of each window in the order of the list, the front one first, and
    // marks those that are not visible.
    QStringList listed() {
        QStringList names;
        for (const AppWindow &window : windows->list())
            names += window.classes.first() + (window.isVisible ? "" : " (hidden)");
        return names;
    }

    SystemClock clock;
    std::unique_ptr<Windows> windows = Windows::ofSystem(clock);
    std::unique_ptr<Keyboard> keyboard = Keyboard::ofSystem(clock);
    ProgramWindow browser{"browser"};
    ProgramWindow editor{"editor"};
};

TEST_F(OpenWindows, AreListedAndBroughtToTheFront) {
    EXPECT_TRUE(waitUntil([&] { return listed() == QStringList{"editor", "browser"}; }));
    EXPECT_TRUE(runTask(windows->arrange(browser.id(), WindowAction::minimize)));
    EXPECT_TRUE(waitUntil([&] { return listed() == QStringList{"editor", "browser (hidden)"}; }));
    EXPECT_TRUE(runTask(windows->activate(browser.id())));
    EXPECT_TRUE(waitUntil([&] { return listed() == QStringList{"browser", "editor"}; }));

    const auto failed = runTask(windows->activate(12345));
    ASSERT_FALSE(failed);
    // No window has this id, so none ever comes to the front, and the wait for it runs out.
    EXPECT_EQ(failed.error().code, Error::Code::timedOut);
}

TEST_F(OpenWindows, GetKeysAndAreAskedToClose) {
    DesktopUser user;
    EXPECT_TRUE(runTask(windows->activate(browser.id())));
    // The held Alt must not mix with the keys that are sent: Ctrl+T has to arrive without it.
    user.hold("Alt_L"); // and lets it go only after the order that it gave
    for (const QKeyCombination keys :
         {Qt::CTRL | Qt::Key_T, Qt::CTRL | Qt::SHIFT | Qt::Key_T, Qt::ALT | Qt::Key_Left,
          Qt::CTRL | Qt::Key_Plus}) // which stands above "="
        EXPECT_TRUE(keyboard->press(keys));
    QStringList received;
    EXPECT_TRUE(waitUntil([&] { return (received += browser.received()).size() >= 4; }));
    // Plus needs Shift on the US layout, so Ctrl+Plus arrives as Ctrl+Shift+equal.
    EXPECT_EQ(received, (QStringList{"Ctrl+t", "Ctrl+Shift+t", "Alt+Left", "Ctrl+Shift+equal"}));

    user.letGo("Alt_L");
    // Just a request, which the window records like a key; Alt is let go before it.
    windows->close(browser.id());
    EXPECT_TRUE(waitUntil([&] { return (received += browser.received()).contains("close"); }));
    EXPECT_TRUE(editor.received().isEmpty());
}

TEST_F(OpenWindows, GetTheKeysOfTheLayoutInUse) {
    // The option puts ISO_Next_Group on a key, so that the played user can switch to the second
    // layout, the German one.
    QProcess::execute("setxkbmap", {"us,de", "-option", "grp:sclk_toggle"});
    DesktopUser user;
    user.press({"ISO_Next_Group"});
    // Runs even if an assertion ends the test early. The group is switched back first, while there
    // is still a key for it.
    const QScopeGuard leaving([&] {
        user.press({"ISO_Next_Group"});
        QProcess::execute("setxkbmap", {"us", "-option", ""});
    });
    EXPECT_TRUE(runTask(windows->activate(browser.id())));
    for (const QKeyCombination keys : {Qt::CTRL | Qt::Key_Z, Qt::CTRL | Qt::Key_Plus})
        EXPECT_TRUE(keyboard->press(keys));
    QStringList received; // by their names in the first layout
    EXPECT_TRUE(waitUntil([&] { return (received += browser.received()).size() >= 2; }));
    // The German Z is on the key that the US layout calls y, and the German plus, which needs no
    // Shift, on bracketright.
    EXPECT_EQ(received, (QStringList{"Ctrl+y", "Ctrl+bracketright"}));
}

// Each arrangement starts from the one before it, so "right" also has to undo maximizing, and
// "top" the full screen. Here y counts downwards: the lower half of 900 begins at 450.
TEST_F(OpenWindows, AreArranged) {
    struct {
        WindowAction action;
        QRect place;
    } const cases[] = {
        {WindowAction::left, {0, 0, 720, 900}},        {WindowAction::bottom, {0, 450, 1440, 450}},
        {WindowAction::maximize, {0, 0, 1440, 900}},   {WindowAction::right, {720, 0, 720, 900}},
        {WindowAction::fullscreen, {0, 0, 1440, 900}}, {WindowAction::top, {0, 0, 1440, 450}},
    };
    for (const auto &[action, place] : cases) {
        EXPECT_TRUE(runTask(windows->arrange(editor.id(), action)));
        EXPECT_TRUE(waitUntil([&] { return editor.frame() == place; }, 2s))
            << "action " << int(action) << ": " << editor.frame().x() << ' ' << editor.frame().y()
            << ' ' << editor.frame().width() << ' ' << editor.frame().height();
    }
    // There is no other display to move to, so the order must fail.
    EXPECT_FALSE(runTask(windows->arrange(editor.id(), WindowAction::nextDisplay)));
}

} // namespace
