#include "platform/linux/dbus/top_edge.h"

#include "base/vebo_files.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo::TopEdge {

namespace {

/// Gets a script's calls.
class Listener : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "vebo.Listener")

public:
    Listener(QString path, std::function<void(bool)> tell)
        : path_(std::move(path))
        , tell_(std::move(tell)) {
        bus_.registerObject(path_, this, QDBusConnection::ExportScriptableSlots);
    }
    ~Listener() override { bus_.unregisterObject(path_); }

    /// What its script says with `tell(bool)`.
    QString script() const {
        return QString(R"(
function tell(value) {
    callDBus("%1", "%2", "vebo.Listener", "tell", value);
}
const vebo = "%1";
)")
            .arg(bus_.baseService(), path_);
    }

public Q_SLOTS:
    Q_SCRIPTABLE void tell(bool value) { tell_(value); }

private:
    QString path_;
    QDBusConnection bus_ = QDBusConnection::sessionBus();
    std::function<void(bool)> tell_;
};

/// Its names changed with Plasma 6.
constexpr char fullScreen[] = R"(
const isNew = workspace.windowActivated !== undefined;
const front = () => isNew ? workspace.activeWindow : workspace.activeClient;
function look() {
    const window = front(), place = window && window.frameGeometry;
    const isThere = !place || (%1 >= place.x && %1 < place.x + place.width &&
                               %2 >= place.y && %2 < place.y + place.height);
    if (isThere)
        tell(!!window && window.fullScreen);
}
function watch(window) {
    window.fullScreenChanged.connect(look);
}
(isNew ? workspace.windowActivated : workspace.clientActivated).connect(look);
(isNew ? workspace.windowAdded : workspace.clientAdded).connect(watch);
(isNew ? workspace.windowList() : workspace.clientList()).forEach(watch);
look();
)";

constexpr char pointer[] = R"(
let wasThere = true; // a pointer that has stayed there is no news
workspace.cursorPosChanged.connect(() => {
    const at = workspace.cursorPos;
    const isThere = at.x >= %1 && at.x < %2 && at.y >= %3 && at.y < %4;
    if (isThere !== wasThere)
        tell(wasThere = isThere);
});
const heartbeat = new QTimer();
heartbeat.timeout.connect(() => callDBus(
    "org.freedesktop.DBus", "/", "org.freedesktop.DBus", "NameHasOwner", vebo, isAlive => {
        if (!isAlive) // it has crashed
            ["vebo-strip.qml", "vebo-pointer.js"].forEach(script => callDBus(
                "org.kde.KWin", "/Scripting", "org.kde.kwin.Scripting", "unloadScript", script));
    }));
heartbeat.start(5000);
)";

constexpr char blackStrip[] = R"(
import QtQuick 2.15
import QtQuick.Window 2.15
Window {
    property bool outputOnly: true // as the window manager asks
    flags: Qt.FramelessWindowHint | Qt.BypassWindowManagerHint | Qt.WindowDoesNotAcceptFocus
    color: "transparent"
    x: %1; y: %2; width: %3; height: %4
    visible: true
    Rectangle { color: "black"; radius: 2; y: -2; width: parent.width; height: parent.height + 2 }
}
)";

/// Until it is dropped.
Task<> run(QString file, const char *load, QString text) {
    const DBus::Object scripting{QDBusConnection::sessionBus(), "org.kde.KWin", "/Scripting",
                                 "org.kde.kwin.Scripting"};
    const QString path = VeboFiles::path(file);
    if (!VeboFiles::write(text.toUtf8(), path))
        co_return;
    const std::shared_ptr<void> unloading(
        nullptr, [=](void *) { DBus::send(scripting, "unloadScript", {file}); });
    (void)co_await DBus::call(scripting, "unloadScript", {file}); // of a Vebo that has crashed
    (void)co_await DBus::call(scripting, load, {path, file});
    (void)co_await DBus::call(scripting, "start");
    co_await Completion<>();
}

} // namespace

Task<> followOnPlasma(QPoint place, std::function<void(bool isFilled)> tell) {
    const Listener listener("/FullScreen", std::move(tell));
    co_await run("vebo-full-screen.js", "loadScript",
                 listener.script() + QString(fullScreen).arg(place.x()).arg(place.y()));
}

Task<> drawOnPlasma(QRect strip, std::function<void(bool isThere)> tellPointer) {
    const Listener listener("/Strip", std::move(tellPointer));
    const TaskSlot drawing(run(
        "vebo-strip.qml", "loadDeclarativeScript",
        QString(blackStrip).arg(strip.x()).arg(strip.y()).arg(strip.width()).arg(strip.height())));
    co_await run("vebo-pointer.js", "loadScript",
                 listener.script() + QString(pointer)
                                         .arg(strip.x())
                                         .arg(strip.x() + strip.width())
                                         .arg(strip.y())
                                         .arg(strip.y() + strip.height()));
}

} // namespace vebo::TopEdge

#include "kwin_script.moc"
