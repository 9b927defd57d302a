/*
 * Checks that a missing sound server is named, and that Compositor notices when compositing is
 * suspended or the compositor is replaced. The tests change the session they run in, through the
 * environment, a D-Bus signal or another compositor.
 */
#include "platform/desktop_services.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QProcess>

#include "platform/compositor.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"

using namespace vebo;

TEST(DesktopServices, NamesWhatIsMissing) {
    SystemClock clock;
    EXPECT_EQ(runTask(missingServices(clock)), QList<DesktopService>());
    qputenv("PULSE_SERVER", "/nowhere");
    EXPECT_EQ(runTask(missingServices(clock)), QList{DesktopService::sound});
    // Otherwise later tests in this process would look for the sound server at the wrong place,
    // too.
    qunsetenv("PULSE_SERVER");
}

TEST(Compositor, IsAwayWhilePlasmaSuspendsItThoughItKeepsItsPlace) {
    const Compositor compositor;
    ASSERT_TRUE(compositor.isThere());
    // It begins as there, so false comes first and each turn is a change.
    for (const bool isActive : {false, true}) {
        QDBusConnection::sessionBus().send(QDBusMessage::createSignal("/Compositor",
                                                                      "org.kde.kwin.Compositing",
                                                                      "compositingToggled")
                                           << isActive);
        EXPECT_TRUE(waitUntil([&] { return compositor.isThere() == isActive; }));
    }
}

TEST(Compositor, MayHaveTheNumberOfItsPredecessor) {
    const Compositor compositor;
    bool isReplaced = false;
    QObject::connect(&compositor, &Compositor::replaced, [&] { isReplaced = true; });
    DesktopUser user;
    user.endCompositor();
    ASSERT_TRUE(waitUntil([&] { return !compositor.isThere(); }));
    // With --daemon the command returns once picom is in the background, so execute() doesn't wait
    // for its end.
    ASSERT_EQ(QProcess::execute("picom", {"--daemon", "--backend=xrender", "--config=/dev/null"}),
              0);
    EXPECT_TRUE(waitUntil([&] { return isReplaced; }));
}
