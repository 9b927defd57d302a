/*
 * Checks how Presence and ScreenLock learn of input, of locking and of waking. Input comes from a
 * played user; locks are told over D-Bus, by signals of screen savers on the session bus and by a
 * mock of logind with one session. News arrives with a delay, so the tests wait for a state
 * instead of reading it once. In the ScreenLock test each step starts from the state that the step
 * before it left.
 */
#include "platform/presence.h"

#include <QDBusConnection>
#include <QDBusMessage>

#include "platform/screen_lock.h"
#include "platform/tests/system_service.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

TEST(Presence, SeesTheUserAndTheLock) {
    const auto presence = Presence::ofSystem();
    // The quiet time has to come first, or the press below would prove nothing.
    EXPECT_TRUE(waitUntil([&] { return presence->sinceLastInput() > 100ms; }));
    DesktopUser user;
    EXPECT_TRUE(waitUntil([&] {
        // Pressed again on each try, as one press may be older than 100 ms by the time it is
        // noticed.
        user.press({"Shift_L"});
        return presence->sinceLastInput() < 100ms;
    }));

    QDBusMessage locked = QDBusMessage::createSignal("/org/gnome/ScreenSaver",
                                                     "org.gnome.ScreenSaver", "ActiveChanged");
    QDBusConnection::sessionBus().send(locked << true);
    EXPECT_TRUE(waitUntil([&] { return presence->isLocked(); }));
}

TEST(ScreenLock, FollowsLogindAndKnowsALockFromBeforeItsStart) {
    const SystemService logind("logind", "org.freedesktop.login1");
    const auto mock = logind.object("/org/freedesktop/login1", "org.freedesktop.DBus.Mock");
    ASSERT_TRUE(runTask(DBus::call(mock, "AddSession", {"c1", "seat0", 1000U, "me", true})));
    // Names the mock's session as the one to follow, so it has to be set before the ScreenLock is
    // made.
    qputenv("XDG_SESSION_ID", "c1");
    const QString path = "/org/freedesktop/login1/session/c1";
    const auto session = logind.object(path, "org.freedesktop.login1.Session");
    // Locked before ScreenLock exists: no signal will tell it, so it has to read the hint itself.
    ASSERT_TRUE(runTask(DBus::call(session, "SetLockedHint", {true})));

    const ScreenLock lock;
    EXPECT_TRUE(waitUntil([&] { return lock.isLocked(); }));
    ASSERT_TRUE(runTask(DBus::call(session, "SetLockedHint", {false})));
    EXPECT_TRUE(waitUntil([&] { return !lock.isLocked(); }));
    for (const QString signal : {"Lock", "Unlock"}) {
        ASSERT_TRUE(runTask(DBus::call(logind.object(path, mock.interface), "EmitSignal",
                                       {session.interface, signal, "", QVariantList()})));
        EXPECT_TRUE(waitUntil([&] { return lock.isLocked() == (signal == "Lock"); }));
    }

    // Lock is a request, not a proof. It is believed at first, but taken back after a while if
    // nothing on the desktop really locks.
    ASSERT_TRUE(runTask(DBus::call(logind.object(path, mock.interface), "EmitSignal",
                                   {session.interface, "Lock", "", QVariantList()})));
    EXPECT_TRUE(waitUntil([&] { return lock.isLocked(); }));
    EXPECT_TRUE(waitUntil([&] { return !lock.isLocked(); })) << "no locker has come";
    std::optional<DesktopUser> locker(std::in_place);
    // A grabbed keyboard is the sign of a lock screen that sends no signal. The state stays locked
    // as long as the grab does, and ends with reset().
    locker->grabKeyboard();
    EXPECT_TRUE(waitUntil([&] { return lock.isLocked(); })) << "one that is slow, and says nothing";
    locker.reset();
    EXPECT_TRUE(waitUntil([&] { return !lock.isLocked(); }));

    int wakes = 0;
    QObject::connect(&lock, &ScreenLock::woke, [&] { ++wakes; });
    // logind sends true before the sleep and false after it, so the pair is one sleep and must
    // count as one wake.
    for (const bool begins : {true, false})
        ASSERT_TRUE(runTask(DBus::call(
            mock, "EmitSignal",
            {"org.freedesktop.login1.Manager", "PrepareForSleep", "b", QVariantList{begins}})));
    EXPECT_TRUE(waitUntil([&] { return wakes > 0; }));
    EXPECT_EQ(wakes, 1);

    QDBusConnection::sessionBus().send(
        QDBusMessage::createSignal("/org/xfce/ScreenSaver", "org.xfce.ScreenSaver", "ActiveChanged")
        << true);
    EXPECT_TRUE(waitUntil([&] { return lock.isLocked(); }));
}

} // namespace
