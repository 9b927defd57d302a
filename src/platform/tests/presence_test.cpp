/*
 * Checks on a real desktop that a key press and the screen saver's signal reach `Presence`.
 */
#include "platform/presence.h"

#include <QDBusConnection>
#include <QDBusMessage>

#include "testing/desktop_user.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

TEST(Presence, SeesTheUserAndTheLock) {
    const auto presence = Presence::ofSystem();
    // Without this quiet time first, the fall below 100 ms later wouldn't prove that the key press
    // was seen.
    EXPECT_TRUE(waitUntil([&] { return presence->sinceLastInput() > 100ms; }));
    DesktopUser user;
    EXPECT_TRUE(waitUntil([&] {
        // Pressed again in each round of the wait.
        user.press({"Shift_L"});
        return presence->sinceLastInput() < 100ms;
    }));

    QDBusMessage locked = QDBusMessage::createSignal("/org/gnome/ScreenSaver",
                                                     "org.gnome.ScreenSaver", "ActiveChanged");
    QDBusConnection::sessionBus().send(locked << true);
    EXPECT_TRUE(waitUntil([&] { return presence->isLocked(); }));
}

} // namespace
