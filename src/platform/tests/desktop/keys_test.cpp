/*
 * Presses keys as a user would and checks who hears of them: hot keys, the watch for keys, the
 * watch for input, and the watch for Return. Callbacks append words to one shared list, so a test
 * can compare both what came and in which order. eventsUntil() waits for a word and empties the
 * list, so each check starts from nothing.
 */
#include "platform/hot_key.h"
#include "platform/key_watch.h"
#include "platform/press_watch.h"

#include <gmock/gmock.h>
#include <QAbstractNativeEventFilter>
#include <QGuiApplication>

#include "platform/input_watch.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct KeysTest : testing::Test {
    std::function<void()> log(const QString &event) {
        return [this, event] { events += event; };
    }
    /// Waits until this has come, and gives all that came.
    QStringList eventsUntil(const QString &last) {
        EXPECT_TRUE(waitUntil([&] { return events.contains(last); })) << last.toStdString();
        // Gives the whole list, not just the awaited word, so an event too many shows up in the
        // comparison.
        return std::exchange(events, {});
    }

    DesktopUser user;
    QStringList events;
};

using HotKeyTest = KeysTest;
using KeyWatchTest = KeysTest;

const Shortcut escape{Qt::Key_Escape, "Esc"};

TEST_F(HotKeyTest, TakesTheNextShortcutWhenTheFirstIsTaken) {
    // The window manager has its menu on Alt+Space. It lets go of that for a moment when another
    // keyboard is used, so this comes before the first key.
    EXPECT_FALSE(HotKey::take({{Qt::ALT | Qt::Key_Space, ""}}, {}));
    // The first choice is taken, as just shown, so this one falls to the next.
    const auto key = HotKey::registerDefault(log("talk"));
    ASSERT_TRUE(key);
    EXPECT_EQ(key->label(), "Ctrl+Alt+Space");
    const auto other =
        HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_Space, "Alt+Shift+Space"}}, log("dictate"));
    // Caps Lock is on for the first shortcut and off for the second. X11 counts it among the
    // modifiers, and a shortcut must work either way.
    user.press({"Caps_Lock"});
    user.press({"Control_L", "Alt_L", "space"});
    user.press({"Caps_Lock"});
    user.press({"Alt_L", "Shift_L", "space"});
    EXPECT_EQ(eventsUntil("dictate"), (QStringList{"talk", "dictate"}));
}

TEST_F(HotKeyTest, IsPressedOnceHoweverLongItIsHeld) {
    struct Presses : QAbstractNativeEventFilter {
        int count = 0;
        bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override {
            // The first byte of an X11 event is its type, and 2 is a key press. The mask drops the
            // top bit, which marks events sent by a program.
            count += (*static_cast<quint8 *>(message) & 0x7F) == 2;
            return false;
        }
    } presses;
    qGuiApp->installNativeEventFilter(&presses);
    const auto key = HotKey::take({escape}, log("pressed"));
    user.hold("Escape");
    // Three presses prove that the key did repeat; without them, a single call would say nothing.
    EXPECT_TRUE(waitUntil([&] { return presses.count == 3; })) << "the key repeats";
    user.letGo("Escape");
    EXPECT_EQ(eventsUntil("pressed"), QStringList{"pressed"});
}

TEST_F(HotKeyTest, GivesTheKeyBack) {
    auto key = HotKey::take({escape}, log("old"));
    // The new hot key is made while the old one still holds Escape, and the old one goes with the
    // assignment. The callback then destroys the very hot key that is calling it, which must be
    // possible.
    key = HotKey::take({escape}, [&] {
        events += "new";
        key.reset();
    });
    user.press({"Escape"});
    EXPECT_EQ(eventsUntil("new"), QStringList{"new"});
    EXPECT_EQ(user.received(), QStringList());
    // The key may not be free at once, so it is pressed anew on each try until it reaches the
    // user's window.
    EXPECT_TRUE(waitUntil([&] {
        user.press({"Escape"});
        return user.received().contains("Escape");
    }));
}

TEST_F(HotKeyTest, TellsOfPressesThatAnotherProgramKeepsFromIt) {
    const auto key =
        HotKey::take({{Qt::CTRL | Qt::ALT | Qt::Key_Space, "Ctrl+Alt+Space"}}, log("pressed"));
    // The watch gets the missed press as a function, and the hot key's own callback runs when that
    // is called. So "missed" comes before "pressed".
    const auto note = [&](const std::function<void()> &press) {
        events += "missed";
        press();
    };
    auto watch = HotKey::watchMissed(note);
    user.press({"Control_L", "Alt_L", "space"});
    EXPECT_EQ(eventsUntil("pressed"), QStringList{"pressed"});
    watch = HotKey::watchMissed(note);
    // While another program holds the keyboard, the hot key itself gets nothing, and the press has
    // to come through the watch.
    user.grabKeyboard();
    user.press({"Control_L", "Alt_L", "space"});
    EXPECT_EQ(eventsUntil("pressed"), (QStringList{"missed", "pressed"}));
}

TEST_F(KeyWatchTest, HearsTheUserAndNotOtherPrograms) {
    const auto keys = KeyWatch::ofSystem();
    QObject::connect(keys.get(), &KeyWatch::keyPressed,
                     [&](bool isEscape) { events += isEscape ? "escape" : "key"; });
    // In hexadecimal, Control is 4000000, Alt is 8000000, and both together are c000000.
    QObject::connect(keys.get(), &KeyWatch::modifiersChanged, [&](Qt::KeyboardModifiers held) {
        events += QString::number(held.toInt(), 16);
    });
    watchPresses([](bool) {}).reset(); // comes and goes, and leaves the keys alone
    user.type("abc");                  // as a program does
    user.hold("Control_L");
    // Had the typed letters been heard, "key" would stand before this.
    EXPECT_EQ(eventsUntil("4000000"), QStringList{"4000000"});
    user.hold("Alt_L");
    EXPECT_EQ(eventsUntil("c000000"), QStringList{"c000000"});
    // Told first, whoever watches can end what it began before the hot key begins something.
    // Not the default one: the window manager lets go of Alt+Space while keyboards change.
    const auto talk =
        HotKey::take({{Qt::CTRL | Qt::ALT | Qt::Key_Space, "Ctrl+Alt+Space"}}, log("talk"));
    user.press({"space"});
    EXPECT_EQ(eventsUntil("talk"), (QStringList{"key", "talk"}));
    user.letGo("Control_L");
    EXPECT_EQ(eventsUntil("8000000"), QStringList{"8000000"});
    user.letGo("Alt_L");
    user.press({"Escape"});
    // Letting go of Alt is an event as well and comes first, so just the last one is compared.
    EXPECT_EQ(eventsUntil("escape").last(), "escape");
}

TEST_F(KeysTest, AreNotInputForOthersWhenVeboTakesThem) {
    const auto dictate =
        HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_Space, "Alt+Shift+Space"}}, log("dictate"));
    const auto earlier = KeyWatch::ofSystem();
    user.press({"a"}); // which is over when the watch begins, and only hasn't been heard of
    user.received();
    const auto watch = InputWatch::ofSystem()->watch(InputWatch::Posted::yes,
                                                     [&](UserInput) { events += "input"; });
    user.press({"Alt_L", "Shift_L", "space"}); // up again before anybody hears of it
    // "input" would be in the list if the shortcut's keys had counted as input for others.
    EXPECT_EQ(eventsUntil("dictate"), QStringList{"dictate"});
    user.press({"space"});
    EXPECT_EQ(eventsUntil("input"), QStringList{"input"});
}

TEST(ReturnWatch, HearsOfReturnAndEnterAlone) {
    DesktopUser user;
    int presses = 0;
    const auto watch = watchReturns([&] { ++presses; });
    const std::unique_ptr<KeyWatch> all = KeyWatch::ofSystem();
    int keys = 0;
    QObject::connect(all.get(), &KeyWatch::keyPressed, [&] { ++keys; });
    for (const char *key : {"Return", "Tab", "KP_Enter", "a"})
        user.press({key});
    // The second watch tells when all four keys have arrived. Checking sooner could miss a wrong
    // count for the last one.
    ASSERT_TRUE(waitUntil([&] { return keys == 4; }));
    EXPECT_EQ(presses, 2);
}

} // namespace
