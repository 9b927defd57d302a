#include "platform/devices.h"

#include <QDir>

#include "platform/tests/system_service.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

// If the call fails, the result is an invalid QVariant, which equals neither true nor false, so a
// comparison with either fails.
QVariant get(const DBus::Object &object, const QString &property) {
    return runTask(DBus::properties(object)).value_or(QVariantMap())[property];
}

// Success gives nullopt, so comparing with a code fails both on success and on another error.
template <typename T>
std::optional<Error::Code> fault(const Result<T> &result) {
    return result ? std::nullopt : std::optional(result.error().code);
}

TEST(LinuxDevices, AreMissingWithoutTheirServices) {
    const auto devices = Devices::ofSystem("/no/such/folder");
    EXPECT_EQ(fault(runTask(devices->battery())), Error::Code::notFound);
    EXPECT_EQ(fault(runTask(devices->setWifi(true))), Error::Code::notFound);
    EXPECT_EQ(fault(runTask(devices->setBluetooth(true))), Error::Code::notFound);
    EXPECT_EQ(fault(runTask(devices->stepBrightness(10))), Error::Code::notFound);
}

TEST(LinuxDevices, TellAboutTheBattery) {
    const SystemService power("upower", "org.freedesktop.UPower");
    const auto device = power.object("/org/freedesktop/UPower/devices/DisplayDevice",
                                     "org.freedesktop.UPower.Device");
    const auto devices = Devices::ofSystem();
    // The service alone is not enough: until its device says it is present, there is no battery.
    EXPECT_EQ(fault(runTask(devices->battery())), Error::Code::notFound);

    // 41.6 is to be rounded to 42. The state is unsigned because the property has that type on
    // D-Bus.
    const QVariantMap charging{{"IsPresent", true}, {"Percentage", 41.6}, {"State", 1u}};
    for (const auto &[name, value] : charging.asKeyValueRange())
        EXPECT_TRUE(runTask(DBus::setProperty(device, name, value)));
    const auto battery = runTask(devices->battery());
    ASSERT_TRUE(battery);
    EXPECT_EQ(battery->percent, 42);
    EXPECT_TRUE(battery->isCharging);
}

TEST(LinuxDevices, SwitchWifiAndBluetooth) {
    const auto devices = Devices::ofSystem();
    const QString manager = "org.freedesktop.NetworkManager";
    const SystemService network("networkmanager", manager);
    const auto isWifiOn = [&] {
        return get(network.object("/org/freedesktop/NetworkManager", manager), "WirelessEnabled");
    };
    // The first turn finds Wi-Fi on, and its last line leaves it off for the second.
    for (const bool wasOn : {true, false}) {
        const auto wayBack = runTask(devices->setWifi(false));
        ASSERT_TRUE(wayBack);
        EXPECT_EQ(isWifiOn(), false);
        // The way back is empty if nothing had to change, so it must be checked before it is
        // called, as the next line does.
        EXPECT_EQ(bool(*wayBack), wasOn);
        EXPECT_TRUE(!*wayBack || runTask((*wayBack)()));
        EXPECT_EQ(isWifiOn(), wasOn);
        EXPECT_TRUE(runTask(devices->setWifi(false)));
    }

    const SystemService bluetooth("bluez5", "org.bluez");
    // The service runs, but has no adapter yet.
    EXPECT_EQ(fault(runTask(devices->setBluetooth(false))), Error::Code::notFound);
    EXPECT_TRUE(runTask(DBus::call(bluetooth.object("/org/bluez", "org.bluez.Mock"), "AddAdapter",
                                   {"hci0", "computer"})));
    EXPECT_TRUE(runTask(devices->setBluetooth(false)));
    EXPECT_EQ(get(bluetooth.object("/org/bluez/hci0", "org.bluez.Adapter1"), "Powered"), false);
}

TEST(LinuxDevices, DimTheScreen) {
    const QTemporaryDir screens;
    const QString screen = screens.path() + "/panel";
    // The name brings its own slash, as it is appended to the folder's path.
    const auto write = [&](const char *name, int value) {
        QFile file(screen + name);
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(QByteArray::number(value)) > 0);
    };
    QDir().mkdir(screen);

    const SystemService login("logind", "org.freedesktop.login1");
    const auto call = [&](const char *path, const char *method, const QVariantList &arguments) {
        const auto done =
            runTask(DBus::call(login.object(path, "org.freedesktop.DBus.Mock"), method, arguments));
        EXPECT_TRUE(done) << method;
    };
    call("/org/freedesktop/login1", "AddSession", {"auto", "seat0", 1000u, "user", true});
    call("/org/freedesktop/login1/session/auto", "AddMethod",
         {"org.freedesktop.login1.Session", "SetBrightness", "ssu", "",
          "open('" + screens.path() + "/' + args[1] + '/brightness', 'w').write(str(args[2]))"});

    const auto brightness = [&] {
        QFile file(screen + "/brightness");
        // No brightness is negative, so -1 can't be mistaken for a value.
        return file.open(QFile::ReadOnly) ? file.readAll().toInt() : -1;
    };
    const auto devices = Devices::ofSystem(screens.path());
    // 500 of 1000 is 50 percent, plus 10 gives 60. 95 plus 10 stops at 100, and 8 minus 10 at 5.
    // With 7 steps, 4 is 57 percent; 67 percent is nearest to step 5, which is 71. Step 1 is kept
    // rather than going dark, and is 14.
    struct {
        int most, now, step, percent;
    } const cases[] = {
        {1000, 500, 10, 60}, {1000, 950, 10, 100}, {1000, 80, -10, 5},
        {7, 4, 10, 71},      {7, 1, -10, 14},
    };
    for (const auto &[most, now, step, percent] : cases) {
        write("/max_brightness", most);
        write("/brightness", now);
        const auto change = runTask(devices->stepBrightness(step));
        ASSERT_TRUE(change);
        EXPECT_EQ(change->now, percent);
        EXPECT_EQ(qRound(brightness() * 100.0 / most), percent);
        EXPECT_TRUE(runTask(change->back()));
        // The raw value must return exactly; going back by percent could miss it by a step.
        EXPECT_EQ(brightness(), now);
    }
}

} // namespace
