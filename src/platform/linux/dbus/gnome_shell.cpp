#include "platform/linux/dbus/top_edge.h"

#include <QRect>

#include "platform/linux/atspi/atspi_calls.h"
#include "platform/linux/atspi/atspi_terms.h"
#include "platform/linux/dbus/signal_watch.h"

namespace vebo::TopEdge {

namespace {

using AtSpi::Object;

const QString registry = "org.a11y.atspi.Registry";

DBus::Object of(const QDBusConnection &bus, const Object &object, const char *interface) {
    return {bus, object.program, object.path, QString("org.a11y.atspi.") + interface};
}

Task<QList<Object>> children(QDBusConnection bus, Object object) {
    co_return qdbus_cast<QList<Object>>(
        co_await DBus::ask(of(bus, object, "Accessible"), "GetChildren"));
}

Task<bool> isShell(QDBusConnection bus, Object program) {
    const auto told = co_await DBus::properties(of(bus, program, "Accessible"));
    co_return told && told->value("Name") == "gnome-shell";
}

Task<QRect> place(QDBusConnection bus, Object object) {
    co_return qdbus_cast<QRect>(
        co_await DBus::ask(of(bus, object, "Component"), "GetExtents", {AtSpi::onScreen}));
}

/// As wide as a screen and as high as a line.
Task<bool> isBar(QDBusConnection bus, Object object) {
    const QRect at = co_await place(bus, object);
    co_return at.height() > 10 && at.width() > 10 * at.height();
}

/// What the shell shows over the programs.
Task<QList<Object>> parts(QDBusConnection bus) {
    for (const Object &program :
         co_await children(bus, {registry, "/org/a11y/atspi/accessible/root"})) {
        if (!co_await isShell(bus, program))
            continue;
        for (const Object &window : co_await children(bus, program))
            for (const Object &stage : co_await children(bus, window))
                co_return co_await children(bus, stage);
    }
    co_return QList<Object>();
}

/// Where the notification ends that is shown in this part; 0 without one.
Task<int> notificationEnd(QDBusConnection bus, Object part) {
    constexpr quint32 notification = 101;
    for (const Object &frame : co_await children(bus, part))
        for (const Object &inside : co_await children(bus, frame))
            if (co_await DBus::ask(of(bus, inside, "Accessible"), "GetRole") == notification)
                co_return (co_await place(bus, inside)).bottom() + 1;
    co_return 0;
}

/// It slides into its place, and grows under the pointer.
Task<> followNotification(Clock &clock, QDBusConnection bus, Object part,
                          std::function<void(int end)> tell) {
    int last = 0;
    do {
        co_await clock.pause(300ms);
        const int end = co_await notificationEnd(bus, part);
        if (std::exchange(last, end) != end)
            tell(end);
    } while (last > 0);
}

} // namespace

Task<> followOnGnome(Clock &clock, std::function<void(bool isFilled)> tell,
                     std::function<void(int end)> tellNotification) {
    const QVariant address = co_await DBus::ask(
        {QDBusConnection::sessionBus(), "org.a11y.Bus", "/org/a11y/bus", "org.a11y.Bus"},
        "GetAddress");
    if (!address.isValid())
        co_return;
    const QDBusConnection bus = QDBusConnection::connectToBus(address.toString(), "vebo-top-bar");
    const QList<Object> all = co_await parts(bus);
    if (all.isEmpty())
        co_return;
    // Asks the shell alone: else every program would have to tell of each change.
    (void)co_await DBus::call({bus, registry, "/org/a11y/atspi/registry", registry},
                              "RegisterEvent",
                              {"object:state-changed:visible", QStringList(), all[0].program});
    TaskGroup notifications;
    std::deque<DBus::SignalWatch> watches;
    for (const Object &part : all) {
        const bool isTopBar = co_await isBar(bus, part);
        const auto changed = [&, part, isTopBar](const QVariantList &change) {
            if (change.value(0) != "visible")
                return;
            if (isTopBar)
                tell(!change.value(1).toBool());
            else if (change.value(1).toBool())
                notifications.start(followNotification(clock, bus, part, tellNotification));
        };
        watches.emplace_back(of(bus, part, "Event.Object"), "StateChanged", changed);
        if (const auto states = co_await DBus::call(of(bus, part, "Accessible"), "GetState"))
            changed({"visible",
                     AtSpi::States{qdbus_cast<QList<quint32>>(states->value(0)).value(0)}.has(
                         AtSpi::State::visible)});
    }
    co_await Completion<>();
}

} // namespace vebo::TopEdge
