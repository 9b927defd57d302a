/*
 * Plays the D-Bus services of Wayland desktops and checks what the platform code makes of their
 * answers. A Service claims a name on the session bus and passes the calls it gets to a function
 * of the test. For portals that function uses respond(), which sends the result as a separate
 * signal and returns the request's path for the reply. The services are set up before the code
 * that asks them runs, and the functions change or check variables of the test, which is why they
 * run on its thread.
 */
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusVirtualObject>
#include <QDir>
#include <QWindow>

#include "platform/desktop_limits.h"
#include "platform/fake/played_wayland.h"
#include "platform/keyboard.h"
#include "platform/linux/dbus/portal_capture.h"
#include "platform/portal_key.h"
#include "platform/presence.h"
#include "platform/system_keychain.h"
#include "platform/text_bridge.h"
#include "testing/program_window.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A service of the desktop, on a connection of its own. It answers on the main thread.
class Service : public QDBusVirtualObject {
public:
    using Answer = std::function<QVariant(const QDBusMessage &)>;

    Service(const QString &name, Answer answer)
        : name_(name)
        , answer_(std::move(answer)) {
        // Registered before the name is claimed, so that whoever sees the name can already call.
        // SubPath also brings in the calls to paths below the root, so one object answers for the
        // whole service.
        bus.registerVirtualObject("/", this, QDBusConnection::SubPath);
        EXPECT_TRUE(bus.registerService(name));
    }
    ~Service() override {
        // The connection is shared by name and outlives this object, so the name and the path must
        // be given back before another Service can use them.
        bus.unregisterService(name_);
        bus.unregisterObject("/", QDBusConnection::UnregisterTree);
    }

    /// What a portal does with a request. Gives the request's path.
    QVariant respond(const QDBusMessage &call, uint code, const QVariantMap &results) const {
        const auto options = qdbus_cast<QVariantMap>(call.arguments().last());
        // The path follows from the caller's name and its token: ":1.42" with the token "t1" gives
        // the call's path + "/request/1_42/t1". A caller can thus work it out before it calls.
        const QString path = call.path() + "/request/" + call.service().mid(1).replace('.', '_') +
                             '/' + options["handle_token"].toString();
        // Leaves before the reply does, so a caller that starts listening only after the reply
        // would miss it.
        bus.send(QDBusMessage::createSignal(path, "org.freedesktop.portal.Request", "Response")
                 << code << results);
        return QVariant::fromValue(QDBusObjectPath(path));
    }

    QDBusConnection bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, "played");

private:
    QString introspect(const QString &) const override { return {}; }
    bool handleMessage(const QDBusMessage &call, const QDBusConnection &) override {
        // Runs the answer in the thread that this object lives in, with a copy of the call, as
        // this method may have returned by then. Returning true tells QtDBus that the call is
        // taken care of; the reply is sent by hand.
        QMetaObject::invokeMethod(this,
                                  [this, call] { bus.send(call.createReply(answer_(call))); });
        return true;
    }

    QString name_;
    Answer answer_;
};

constexpr const char *portals = "org.freedesktop.portal.Desktop";

TEST(Wayland, OnPlasmaACopyIsNoticedThroughItsHistory) {
    const PlayedWayland wayland("KDE");
    // Each question takes one entry. The first tells what was there at the start, the second is
    // the same and must not count, and "key" is the copy. Once the list is empty, the answer stays
    // "key".
    QStringList history{"before", "before", "key"};
    const Service klipper("org.kde.klipper", [&](const QDBusMessage &) {
        return history.isEmpty() ? QString("key") : history.takeFirst();
    });
    SystemClock clock;
    const auto keyboard = Keyboard::ofSystem(clock);
    const auto text = TextBridge::ofSystem(clock, *keyboard);
    bool isCopied = false;
    const auto watch = text->watchCopies([&] { isCopied = true; });
    ASSERT_TRUE(waitUntil([&] { return isCopied; }));
    EXPECT_EQ(history, QStringList()) << "what lay there before is no copy";
    EXPECT_EQ(runTask(text->snapshot())["text/plain"], "key");
}

TEST(Wayland, KeysArePressedOnlyWhileAnXProgramIsInFront) {
    const PlayedWayland wayland;
    const auto isAllowed = [] { return DesktopLimits::allows(DesktopLimits::Ability::pressKeys); };
    {
        const ProgramWindow editor("editor");
        EXPECT_TRUE(waitUntil(isAllowed));
    }
    // The editor is gone with its block, so no X program is in front any more, and press() has to
    // report a failure.
    EXPECT_TRUE(waitUntil(std::not_fn(isAllowed)));
    SystemClock clock;
    EXPECT_FALSE(Keyboard::ofSystem(clock)->press(Qt::Key_A));
}

TEST(Wayland, PicturesComeFromThePortalWithoutVeboAndLeaveNoFile) {
    const QString file = QDir::home().filePath("Screenshot.png");
    // Stands for the program's own windows: it has to be invisible while the portal takes the
    // picture, and visible again at the end, even after a refusal.
    QWindow own;
    // The portal's code: 0 is success, and 2 a request that ended without a result, for which no
    // file is written.
    uint response = 0;
    Service portal(portals, [&](const QDBusMessage &call) {
        EXPECT_EQ(own.opacity(), 0);
        QImage screen(2880, 1800, QImage::Format_RGB32); // two pixels to a point
        screen.fill(Qt::white);
        screen.setPixelColor(200, 1600, Qt::red);
        if (response == 0)
            screen.save(file);
        return portal.respond(call, response, {{"uri", QUrl::fromLocalFile(file).toString()}});
    });
    SystemClock clock;
    PortalCapture capture(clock);
    // y counts upwards, so the area's upper edge is at 50 + 50 = 100 of 900 points, or 800 from
    // above. At two pixels to a point its corner is (200, 1600), the red pixel, and 30 by 50
    // points become 60 by 100 pixels.
    const auto picture = runTask(capture.grab({100, 50, 30, 50}));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->size(), QSize(60, 100));
    EXPECT_EQ(picture->pixelColor(0, 0), Qt::red);
    EXPECT_FALSE(QFile::exists(file));

    response = 2;
    const auto refused = runTask(capture.grab({0, 0, 10, 10}));
    ASSERT_FALSE(refused);
    EXPECT_EQ(refused.error().message,
              DesktopLimits::refusal(DesktopLimits::Ability::readScreen).error().message);
    EXPECT_EQ(own.opacity(), 1);
}

TEST(Wayland, TheTalkKeyIsTheOneThatThePortalNames) {
    using Shortcuts = QList<std::pair<QString, QVariantMap>>;
    Service portal(portals, [&](const QDBusMessage &call) {
        // Just the answer to BindShortcuts contains the shortcut; other calls get an empty list.
        // The label therefore has to come from what was really bound.
        const Shortcuts bound{{"talk", {{"trigger_description", "Meta+V"}}}};
        return portal.respond(
            call, 0,
            {{"session_handle", "/session"},
             {"shortcuts",
              QVariant::fromValue(call.member() == "BindShortcuts" ? bound : Shortcuts())}});
    });
    PortalKey key;
    runTask(key.bind());
    EXPECT_EQ(key.label(), "Meta+V");

    bool isPressed = false;
    QObject::connect(&key, &PortalKey::pressed, [&] { isPressed = true; });
    // Sent on the connection that owns the portal's name, with the session and the id from the
    // answers above, as a real portal would.
    portal.bus.send(QDBusMessage::createSignal("/org/freedesktop/portal/desktop",
                                               "org.freedesktop.portal.GlobalShortcuts",
                                               "Activated")
                    << QVariant::fromValue(QDBusObjectPath("/session")) << "talk");
    EXPECT_TRUE(waitUntil([&] { return isPressed; }));
}

TEST(Wayland, IdleTimeComesFromGnome) {
    const PlayedWayland wayland;
    const Service monitor("org.gnome.Mutter.IdleMonitor",
                          [](const QDBusMessage &) { return QVariant(qulonglong(3'600'000)); });
    const auto presence = Presence::ofSystem();
    EXPECT_TRUE(waitUntil([&] { return presence->sinceLastInput() == 1h; }));
}

TEST(Plasma, AWalletWithoutTheKeyIsNotOpened) {
    const PlayedWayland plasma("KDE");
    QStringList calls;
    const Service wallet("org.kde.kwalletd5", [&](const QDBusMessage &call) {
        calls += call.member();
        // For keyDoesNotExist, true means that there is no such key.
        return call.member() == "networkWallet" ? QVariant("kdewallet") : QVariant(true);
    });
    SystemClock clock;
    EXPECT_TRUE(runTask(SystemKeychain(clock, "vebo-tests").load({"groq"})));
    // The list is complete: no call to open the wallet, which could ask the user for a password
    // without need. Loading still succeeds, since a missing key is no error.
    EXPECT_EQ(calls, (QStringList{"networkWallet", "keyDoesNotExist"}));
}

} // namespace
