#include "platform/linux/dbus/full_screen.h"

#include <QDBusMessage>

#include "base/vebo_files.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo::FullScreen {

namespace {

const QString name = "vebo-full-screen";

/// Gets the script's calls.
class Listener : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "vebo.FullScreen")

public:
    explicit Listener(std::function<void(bool)> tell)
        : tell_(std::move(tell)) {
        bus_.registerObject(path, this, QDBusConnection::ExportScriptableSlots);
    }
    ~Listener() override {
        bus_.unregisterObject(path);
        bus_.send(QDBusMessage::createMethodCall("org.kde.KWin", "/Scripting",
                                                 "org.kde.kwin.Scripting", "unloadScript")
                  << name);
    }

    QString address() const { return bus_.baseService(); }
    static inline const QString path = "/FullScreen";

public Q_SLOTS:
    Q_SCRIPTABLE void tell(bool isFilled) { tell_(isFilled); }

private:
    QDBusConnection bus_ = QDBusConnection::sessionBus();
    std::function<void(bool)> tell_;
};

/// Its names changed with Plasma 6.
constexpr char script[] = R"(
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

} // namespace

Task<> followOnPlasma(QPoint place, std::function<void(bool isFilled)> tell) {
    const Listener listener(std::move(tell));
    const QString file = VeboFiles::path("full-screen.js");
    const QString text = QString(script).arg(QString::number(place.x()), QString::number(place.y()),
                                             listener.address(), Listener::path);
    if (!VeboFiles::write(text.toUtf8(), file))
        co_return;
    const DBus::Object scripting{QDBusConnection::sessionBus(), "org.kde.KWin", "/Scripting",
                                 "org.kde.kwin.Scripting"};
    (void)co_await DBus::call(scripting, "unloadScript", {name}); // of a Vebo that has crashed
    (void)co_await DBus::call(scripting, "loadScript", {file, name});
    (void)co_await DBus::call(scripting, "start");
    co_await Completion<>();
}

} // namespace vebo::FullScreen

#include "kwin_script.moc"
