#include "platform/devices.h"

#include <QDBusArgument>
#include <QDir>
#include <QtMath>

#include "base/content_of.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo {

namespace {

std::unexpected<Error> missing(const char *what) {
    return failure(Error::Code::notFound, {}, QString("this computer has no ") + what);
}

int readNumber(const QString &path) {
    return contentOf(path).trimmed().toInt();
}

/// A switch that is a property.
Task<Result<WayBack>> flip(DBus::Object object, QString name, bool wasOn, bool on) {
    if (wasOn == on)
        co_return WayBack();
    CO_TRY(co_await DBus::setProperty(object, name, on));
    co_return [=] { return DBus::setProperty(object, name, wasOn); };
}

Task<Result<>> setBacklight(QString name, int level) {
    CO_TRY(co_await DBus::call({QDBusConnection::systemBus(), "org.freedesktop.login1",
                                "/org/freedesktop/login1/session/auto",
                                "org.freedesktop.login1.Session"},
                               "SetBrightness", {"backlight", name, uint(level)}));
    co_return Result<>();
}

/// The services that look after batteries, networks and screens.
class LinuxDevices : public Devices {
public:
    /// A test has its own folder of screens.
    explicit LinuxDevices(QString backlights)
        : backlights_(std::move(backlights)) {}

    Task<Result<BatteryState>> battery() override {
        const QVariantMap all = CO_TRY(co_await DBus::properties(
            {QDBusConnection::systemBus(), "org.freedesktop.UPower",
             "/org/freedesktop/UPower/devices/DisplayDevice", "org.freedesktop.UPower.Device"}));
        if (!all["IsPresent"].toBool())
            co_return missing("battery");
        constexpr uint charging = 1;
        co_return BatteryState{qRound(all["Percentage"].toDouble()),
                               all["State"].toUInt() == charging};
    }

    Task<Result<WayBack>> setWifi(bool on) override {
        const DBus::Object manager =
            DBus::named(QDBusConnection::systemBus(), "org.freedesktop.NetworkManager");
        const QVariantMap state = CO_TRY(co_await DBus::properties(manager));
        constexpr uint hasWifi = 1; // it can be "on" without
        if (!(state.value("RadioFlags", hasWifi).toUInt() & hasWifi))
            co_return missing("Wi-Fi");
        if (on && !state.value("WirelessHardwareEnabled", true).toBool())
            co_return failure(Error::Code::refused, {}, "switched off by a key or switch");
        const QString enabled = "WirelessEnabled";
        co_return co_await flip(manager, enabled, state[enabled].toBool(), on);
    }

    Task<Result<WayBack>> setBluetooth(bool on) override {
        const auto bus = QDBusConnection::systemBus();
        const QVariantList answer = CO_TRY(co_await DBus::call(
            {bus, "org.bluez", "/", "org.freedesktop.DBus.ObjectManager"}, "GetManagedObjects"));
        using Interfaces = QMap<QString, QVariantMap>;
        const auto objects = qdbus_cast<QMap<QDBusObjectPath, Interfaces>>(answer.value(0));
        for (auto object = objects.begin(); object != objects.end(); ++object)
            if (const QString adapter = "org.bluez.Adapter1"; object->contains(adapter))
                co_return co_await flip({bus, "org.bluez", object.key().path(), adapter}, "Powered",
                                        object->value(adapter)["Powered"].toBool(), on);
        co_return missing("Bluetooth");
    }

    Task<Result<BrightnessChange>> stepBrightness(int step) override {
        const QString name =
            QDir(backlights_).entryList(QDir::Dirs | QDir::NoDotAndDotDot).value(0);
        const QString folder = backlights_ + '/' + name;
        const int most = readNumber(folder + "/max_brightness");
        if (name.isEmpty() || most <= 0)
            co_return missing("screen that can be dimmed");
        const int now = readNumber(folder + "/brightness");
        // At least one step of the screen's own, and never black.
        int next = now + qRound(step * most / 100.0);
        if (next == now)
            next += step > 0 ? 1 : -1;
        next = std::clamp(next, qCeil(most * 0.05), most);
        CO_TRY(co_await setBacklight(name, next));
        co_return BrightnessChange{.before = qRound(100.0 * now / most),
                                   .now = qRound(100.0 * next / most),
                                   .back = [=] { return setBacklight(name, now); }};
    }

private:
    QString backlights_;
};

} // namespace

std::unique_ptr<Devices> Devices::ofSystem(const QString &backlights) {
    return std::make_unique<LinuxDevices>(backlights);
}

} // namespace vebo
