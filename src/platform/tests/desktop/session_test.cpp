/*
 * Checks what a Session does on Linux: screenshots, the dark style, silence, and the refusals of a
 * desktop that offers nothing. Xfce and Plasma are played by naming them in XDG_CURRENT_DESKTOP
 * and by putting a shell script in the place of their settings program, in a folder that comes
 * first in PATH. Both are set up before the Session is made. The variable is removed when a test
 * ends, so that the next one does not run on the played desktop.
 */
#include "platform/session.h"

#include <QDBusArgument>
#include <QDir>
#include <QImage>
#include <QScopeGuard>

#include "base/vebo_files.h"
#include "platform/linux/dbus/signal_watch.h"
#include "platform/linux/x11/x11_capture.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

TEST(LinuxSession, TakesScreenshots) {
    SystemClock clock;
    const auto session = Session::ofSystem(clock, std::make_shared<X11Capture>(clock));
    const QTemporaryDir folder;
    ASSERT_TRUE(runTask(session->takeScreenshot(folder.path() + "/screen.png")));
    EXPECT_EQ(QImage(folder.path() + "/screen.png").size(), QSize(1440, 900));
    EXPECT_FALSE(runTask(session->takeScreenshot("/no/such/folder/screen.png")));
}

TEST(LinuxSession, ChangesTheStyle) {
    SystemClock clock;
    const auto session = Session::ofSystem(clock, nullptr);
    for (const bool dark : {true, false}) {
        EXPECT_TRUE(runTask(session->setDark(dark)));
        EXPECT_EQ(runTask(session->isDark()), dark);
    }
}

TEST(LinuxSession, SwitchesBetweenTheTwinsOfTheUsersThemeOnXfce) {
    const QDir home = QDir::home();
    // The two Mint folders make each of these themes the twin of the other. "Lonely" gets no
    // folder and so has no twin.
    for (const char *folder : {"bin", ".themes/Mint-Y-Aqua", ".themes/Mint-Y-Dark-Aqua"})
        home.mkpath(folder);
    const QString theme = home.filePath("theme"), program = home.filePath("bin/xfconf-query");
    // With four arguments the script just prints the theme, as a query does. With another number
    // it first stores its sixth argument, the new theme, in the file, so that a later query gives
    // it back.
    ASSERT_TRUE(VeboFiles::write("#!/bin/sh\n[ $# = 4 ] || printf %s $6 >" + theme.toUtf8() +
                                     "\ncat " + theme.toUtf8(),
                                 program));
    QFile::setPermissions(program, QFile::ReadOwner | QFile::ExeOwner);
    qputenv("PATH", home.filePath("bin:").toUtf8() + qgetenv("PATH"));
    qputenv("XDG_CURRENT_DESKTOP", "XFCE");
    const QScopeGuard leave([] { qunsetenv("XDG_CURRENT_DESKTOP"); });

    SystemClock clock;
    const auto session = Session::ofSystem(clock, nullptr);
    const struct {
        QByteArray before;
        bool dark;
        QByteArray after;
    } cases[] = {{"Mint-Y-Aqua", true, "Mint-Y-Dark-Aqua"},
                 {"Mint-Y-Dark-Aqua", false, "Mint-Y-Aqua"},
                 {"Lonely", true, "Lonely"}};
    // Success is expected just where the theme changes: from Mint-Y-Aqua to dark gives
    // Mint-Y-Dark-Aqua, while for Lonely the call fails and the file stays as it was.
    for (const auto &[before, dark, after] : cases) {
        ASSERT_TRUE(VeboFiles::write(before, theme));
        EXPECT_EQ(runTask(session->setDark(dark)).has_value(), after != before);
        EXPECT_EQ(VeboFiles::read(theme), after);
    }
}

TEST(LinuxSession, TellsPlasmaWhenItIsToBeSilent) {
    const QDir home = QDir::home();
    home.mkpath("bin");
    const QString program = home.filePath("bin/kwriteconfig5"), written = home.filePath("written");
    // Keeps the seventh argument alone, which is the value to be written; each call replaces the
    // one before.
    ASSERT_TRUE(VeboFiles::write("#!/bin/sh\necho $7 >" + written.toUtf8(), program));
    QFile::setPermissions(program, QFile::ReadOwner | QFile::ExeOwner);
    qputenv("PATH", home.filePath("bin:").toUtf8() + qgetenv("PATH"));
    qputenv("XDG_CURRENT_DESKTOP", "KDE");
    const QScopeGuard leave([] { qunsetenv("XDG_CURRENT_DESKTOP"); });

    QMap<QString, QByteArrayList> changes;
    // Writing the setting is not enough, as running programs learn of it through this signal. It
    // carries a map from each changed group to the names of its changed keys.
    const DBus::SignalWatch watch(
        {QDBusConnection::sessionBus(), {}, "/plasmanotifyrc", "org.kde.kconfig.notify"},
        "ConfigChanged", [&](const QVariantList &values) {
            changes = qdbus_cast<decltype(changes)>(values.value(0));
        });
    SystemClock clock;
    const auto session = Session::ofSystem(clock, nullptr);
    for (const bool silent : {true, false}) {
        ASSERT_TRUE(runTask(session->setDoNotDisturb(silent)));
        // Silence is stored as the time until which it lasts, so the value starts like a year;
        // turning it off must leave something else.
        EXPECT_EQ(VeboFiles::read(written)->startsWith("20"), silent);
        EXPECT_TRUE(waitUntil([&] { return !changes.isEmpty(); }));
        // Empties the map as well, so that the next round waits for its own signal and does not
        // pass on this one.
        EXPECT_EQ(std::exchange(changes, {}), decltype(changes)({{"DoNotDisturb", {"Until"}}}));
    }
}

TEST(LinuxSession, SaysWhatABareDesktopCannotDo) {
    SystemClock clock;
    const auto session = Session::ofSystem(clock, nullptr);
    // No desktop is named here, so each order has to end in an error instead of a success that
    // changed nothing.
    EXPECT_FALSE(runTask(session->lock()));
    EXPECT_FALSE(runTask(session->sleepDisplay()));
    EXPECT_FALSE(runTask(session->setDoNotDisturb(true)));
}

} // namespace
