#include "platform/linux/dbus/top_edge.h"

#include <QDBusMessage>

#include "base/vebo_files.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo::TopEdge {

namespace {

/// Gets the script's calls.
class Listener : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "vebo.FullScreen")

public:
    explicit Listener(std::function<void(bool)> tell)
        : tell_(std::move(tell)) {
        bus_.registerObject(path, this, QDBusConnection::ExportScriptableSlots);
    }
    ~Listener() override { bus_.unregisterObject(path); }

    QString address() const { return bus_.baseService(); }
    static inline const QString path = "/FullScreen";

public Q_SLOTS:
    Q_SCRIPTABLE void tell(bool isFilled) { tell_(isFilled); }

private:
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
        callDBus("%3", "%4", "vebo.FullScreen", "tell", !!window && window.fullScreen);
}
function watch(window) {
    window.fullScreenChanged.connect(look);
}
(isNew ? workspace.windowActivated : workspace.clientActivated).connect(look);
(isNew ? workspace.windowAdded : workspace.clientAdded).connect(watch);
(isNew ? workspace.windowList() : workspace.clientList()).forEach(watch);
look();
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
    const std::shared_ptr<void> unloading(nullptr, [=](void *) {
        scripting.bus.send(QDBusMessage::createMethodCall(scripting.service, scripting.path,
                                                          scripting.interface, "unloadScript")
                           << file);
    });
    (void)co_await DBus::call(scripting, "unloadScript", {file}); // of a Vebo that has crashed
    (void)co_await DBus::call(scripting, load, {path, file});
    (void)co_await DBus::call(scripting, "start");
    co_await Completion<>();
}

} // namespace

Task<> followOnPlasma(QPoint place, std::function<void(bool isFilled)> tell) {
    const Listener listener(std::move(tell));
    co_await run("vebo-full-screen.js", "loadScript",
                 QString(fullScreen)
                     .arg(QString::number(place.x()), QString::number(place.y()),
                          listener.address(), Listener::path));
}

Task<> drawOnPlasma(QRect strip) {
    return run(
        "vebo-strip.qml", "loadDeclarativeScript",
        QString(blackStrip).arg(strip.x()).arg(strip.y()).arg(strip.width()).arg(strip.height()));
}

} // namespace vebo::TopEdge

#include "kwin_script.moc"
