#include "platform/linux/dbus/full_screen.h"

#include <QRect>

#include "platform/linux/atspi/atspi_calls.h"
#include "platform/linux/atspi/atspi_terms.h"
#include "platform/linux/dbus/signal_watch.h"

namespace vebo::FullScreen {

namespace {

using AtSpi::Object;

const QString registry = "org.a11y.atspi.Registry";

DBus::Object of(const QDBusConnection &bus, const Object &object, const char *interface) {
    return {bus, object.program, object.path, QString("org.a11y.atspi.") + interface};
}

Task<QList<Object>> children(QDBusConnection bus, Object object) {
    const auto answer = co_await DBus::call(of(bus, object, "Accessible"), "GetChildren");
    co_return answer ? qdbus_cast<QList<Object>>(answer->value(0)) : QList<Object>();
}

Task<bool> isShell(QDBusConnection bus, Object program) {
    const auto told = co_await DBus::properties(of(bus, program, "Accessible"));
    co_return told && told->value("Name") == "gnome-shell";
}

/// As wide as a screen and as high as a line.
Task<bool> isBar(QDBusConnection bus, Object object) {
    const auto answer =
        co_await DBus::call(of(bus, object, "Component"), "GetExtents", {AtSpi::onScreen});
    const QRect place = answer ? qdbus_cast<QRect>(answer->value(0)) : QRect();
    co_return place.height() > 10 && place.width() > 10 * place.height();
}

Task<std::optional<Object>> find(QDBusConnection bus) {
    for (const Object &program :
         co_await children(bus, {registry, "/org/a11y/atspi/accessible/root"})) {
        if (!co_await isShell(bus, program))
            continue;
        for (const Object &window : co_await children(bus, program))
            for (const Object &stage : co_await children(bus, window))
                for (const Object &part : co_await children(bus, stage))
                    if (co_await isBar(bus, part))
                        co_return part;
    }
    co_return std::nullopt;
}

} // namespace

Task<> followOnGnome(std::function<void(bool isFilled)> tell) {
    const auto address = co_await DBus::call(
        {QDBusConnection::sessionBus(), "org.a11y.Bus", "/org/a11y/bus", "org.a11y.Bus"},
        "GetAddress");
    if (!address)
        co_return;
    const QDBusConnection bus =
        QDBusConnection::connectToBus(address->value(0).toString(), "vebo-top-bar");
    const std::optional<Object> bar = co_await find(bus);
    if (!bar)
        co_return;
    const DBus::SignalWatch watch(of(bus, *bar, "Event.Object"), "StateChanged",
                                  [&tell](const QVariantList &change) {
                                      if (change.value(0) == "visible")
                                          tell(!change.value(1).toBool());
                                  });
    // Asks the shell alone: else every program would have to tell of each change.
    (void)co_await DBus::call({bus, registry, "/org/a11y/atspi/registry", registry},
                              "RegisterEvent",
                              {"object:state-changed:visible", QStringList(), bar->program});
    if (const auto states = co_await DBus::call(of(bus, *bar, "Accessible"), "GetState"))
        tell(!AtSpi::States{qdbus_cast<QList<quint32>>(states->value(0)).value(0)}.has(
            AtSpi::State::visible));
    co_await Completion<>();
}

} // namespace vebo::FullScreen
