#include "platform/linux/xdg/desktop_settings.h"

#include <QDate>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDir>
#include <QStandardPaths>

#include "base/text.h"
#include "platform/desktop_limits.h"
#include "system/process/process_runner.h"

namespace vebo::DesktopSettings {

namespace {

/// One setting of one desktop.
struct Setting {
    const char *desktop; ///< its name in XDG_CURRENT_DESKTOP
    QStringList write;   ///< a command that lacks only the value
    QStringList read;    ///< prints the value
    const char *on, *off;
};

Setting inSchema(const char *desktop, const char *schema, const char *key, const char *on,
                 const char *off) {
    return {desktop, {"gsettings", "set", schema, key}, {"gsettings", "get", schema, key}, on, off};
}

const QList<Setting> &darkStyles() {
    static const QList<Setting> all{
        {"KDE",
         {"plasma-apply-colorscheme"},
         {"kreadconfig5", "--group", "General", "--key", "ColorScheme"},
         "BreezeDark",
         "BreezeLight"},
        // What most programs look at, also without a desktop around them.
        inSchema("", "org.gnome.desktop.interface", "color-scheme", "prefer-dark", "default"),
    };
    return all;
}

const QList<Setting> &doNotDisturb() {
    static const QList<Setting> all{
        inSchema("GNOME", "org.gnome.desktop.notifications", "show-banners", "false", "true"),
        inSchema("X-Cinnamon", "org.cinnamon.desktop.notifications", "display-notifications",
                 "false", "true"),
        inSchema("MATE", "org.mate.NotificationDaemon", "do-not-disturb", "true", "false"),
        {"XFCE",
         {"xfconf-query", "-c", "xfce4-notifyd", "-p", "/do-not-disturb", "-n", "-t", "bool", "-s"},
         {"xfconf-query", "-c", "xfce4-notifyd", "-p", "/do-not-disturb"},
         "true",
         "false"},
    };
    return all;
}

const QList<Setting> &animations() {
    static const QList<Setting> all{
        {"KDE",
         {},
         {"kreadconfig5", "--group", "KDE", "--key", "AnimationDurationFactor"},
         "1",
         "0"},
        {"XFCE",
         {},
         {"xfconf-query", "-c", "xsettings", "-p", "/Gtk/EnableAnimations"},
         "true",
         "false"},
        inSchema("X-Cinnamon", "org.cinnamon.desktop.interface", "enable-animations", "true",
                 "false"),
        inSchema("MATE", "org.mate.interface", "enable-animations", "true", "false"),
        inSchema("", "org.gnome.desktop.interface", "enable-animations", "true", "false"),
    };
    return all;
}

const Setting *forThisDesktop(const QList<Setting> &settings) {
    for (const Setting &setting : settings)
        if (!*setting.desktop || DesktopLimits::isDesktop(setting.desktop))
            return &setting;
    return nullptr;
}

std::unexpected<Error> missing() {
    return failure(Error::Code::notFound, {}, "this desktop has no such setting");
}

Task<Result<QString>> run(QStringList command) {
    const QString program = QStandardPaths::findExecutable(command.takeFirst());
    if (program.isEmpty())
        co_return missing();
    const ProcessResult result = co_await ProcessRunner::run(program, command, {}, 5s);
    if (result.status != 0)
        co_return failure(Error::Code::unavailable, {}, result.error);
    co_return result.output.trimmed();
}

/// The way back, when that command restores the value.
Task<Result<>> restore(QStringList command) {
    CO_TRY(co_await run(command));
    co_return Result<>();
}

Task<Result<bool>> isOn(const Setting &setting) {
    const QString value = CO_TRY(co_await run(setting.read));
    co_return value.contains(QLatin1StringView(setting.on));
}

Task<Result<WayBack>> set(const QList<Setting> &settings, bool on) {
    const Setting *setting = forThisDesktop(settings);
    if (!setting)
        co_return missing();
    const QString before = (co_await run(setting->read)).value_or(QString());
    CO_TRY(co_await run(setting->write + QStringList(on ? setting->on : setting->off)));
    // Without a service that keeps settings, the command succeeds and changes nothing.
    if (CO_TRY(co_await isOn(*setting)) != on)
        co_return failure(Error::Code::unavailable, {}, "the setting doesn't change");
    if (before.contains(QLatin1StringView(setting->on)) == on)
        co_return WayBack();
    co_return [command = setting->write + QStringList(before.isEmpty() ? setting->off : before)] {
        return restore(command);
    };
}

// XFCE has no dark mode, but most of its themes have a twin: "Greybird" and "Greybird-dark".

const QStringList xfceTheme{"xfconf-query", "-c", "xsettings", "-p", "/Net/ThemeName"};

bool isDarkTheme(const QString &theme) {
    return theme.contains("-dark", Qt::CaseInsensitive);
}

/// Empty when none is installed.
QString twinOf(const QString &theme) {
    const auto family = [](QString name) { return name.remove("-dark", Qt::CaseInsensitive); };
    QStringList folders = QStandardPaths::locateAll(QStandardPaths::GenericDataLocation, "themes",
                                                    QStandardPaths::LocateDirectory);
    folders += QDir::home().filePath(".themes");
    for (const QString &folder : folders)
        for (const QString &other : QDir(folder).entryList(QDir::Dirs))
            if (family(other) == family(theme) && isDarkTheme(other) != isDarkTheme(theme))
                return other;
    return {};
}

Task<Result<WayBack>> setXfceDark(bool dark) {
    const QString theme = CO_TRY(co_await run(xfceTheme));
    if (isDarkTheme(theme) == dark)
        co_return WayBack();
    const QString twin = twinOf(theme);
    if (twin.isEmpty())
        co_return failure(Error::Code::unavailable,
                          (dark ? localized("il tema %1 non ha una versione scura",
                                            "the theme %1 has no dark version")
                                : localized("il tema %1 non ha una versione chiara",
                                            "the theme %1 has no light version"))
                              .arg(theme));
    CO_TRY(co_await run(xfceTheme + QStringList{"-s", twin}));
    co_return [theme] { return restore(xfceTheme + QStringList{"-s", theme}); };
}

const QStringList plasmaSilence{"--file",       "plasmanotifyrc", "--group",
                                "DoNotDisturb", "--key",          "Until"};

/// Plasma is silent until a date in a file, which it reads again when told of a change.
Task<Result<>> silencePlasmaUntil(QString date) {
    CO_TRY(co_await run(QStringList("kwriteconfig5") + plasmaSilence +
                        QStringList(date.isEmpty() ? "--delete" : date)));
    using Changes = QMap<QString, QByteArrayList>;
    qDBusRegisterMetaType<QByteArrayList>();
    qDBusRegisterMetaType<Changes>();
    QDBusConnection::sessionBus().send(
        QDBusMessage::createSignal("/plasmanotifyrc", "org.kde.kconfig.notify", "ConfigChanged")
        << QVariant::fromValue(Changes{{"DoNotDisturb", {"Until"}}}));
    co_return Result<>();
}

Task<Result<WayBack>> setPlasmaSilent(bool silent) {
    const QString before =
        (co_await run(QStringList("kreadconfig5") + plasmaSilence)).value_or(QString());
    const QString inAYear = QDate::currentDate().addYears(1).toString("yyyy,M,d,0,0,0");
    CO_TRY(co_await silencePlasmaUntil(silent ? inAYear : QString()));
    co_return [before] { return silencePlasmaUntil(before); };
}

} // namespace

Task<Result<bool>> isDark() {
    if (DesktopLimits::isDesktop("XFCE"))
        co_return isDarkTheme(CO_TRY(co_await run(xfceTheme)));
    co_return co_await isOn(*forThisDesktop(darkStyles()));
}

Task<Result<WayBack>> setDark(bool dark) {
    return DesktopLimits::isDesktop("XFCE") ? setXfceDark(dark) : set(darkStyles(), dark);
}

Task<Result<WayBack>> setDoNotDisturb(bool on) {
    return DesktopLimits::isDesktop("KDE") ? setPlasmaSilent(on) : set(doNotDisturb(), on);
}

Task<Result<bool>> reducesMotion() {
    const Setting &setting = *forThisDesktop(animations());
    co_return CO_TRY(co_await run(setting.read)) == setting.off;
}

} // namespace vebo::DesktopSettings
