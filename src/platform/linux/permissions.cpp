#include "platform/permissions.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusReply>
#include <QDBusVariant>
#include <QProcess>
#include <QStandardPaths>

#include "base/enum_names.h"

namespace vebo {

namespace {

constexpr const char *a11yService = "org.a11y.Bus";
constexpr const char *a11yPath = "/org/a11y/bus";
constexpr const char *properties = "org.freedesktop.DBus.Properties";

/// Programs offer their controls to others only while this is on.
QDBusMessage accessibilityStatus(const char *method, const QVariantList &value = {}) {
    auto call = QDBusMessage::createMethodCall(a11yService, a11yPath, properties, method);
    call.setArguments(QVariantList{"org.a11y.Status", "IsEnabled"} + value);
    return call;
}

Completion<QDBusMessage> send(const QDBusMessage &call) {
    const Completion<QDBusMessage> answer;
    auto *watcher =
        new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call, 2000));
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [answer, watcher] {
        answer.complete(watcher->reply());
        watcher->deleteLater();
    });
    return answer;
}

bool openPane(const QString &gnomePanel, const QString &kdeModule) {
    const std::pair<const char *, QString> programs[] = {
        {"gnome-control-center", gnomePanel},
        {"systemsettings", kdeModule},
        {"cinnamon-settings", {}},
        {"xfce4-settings-manager", {}},
        {"mate-control-center", {}},
        {"lxqt-config", {}},
    };
    for (const auto &[name, pane] : programs) {
        const QString program = QStandardPaths::findExecutable(name);
        if (!program.isEmpty())
            return QProcess::startDetached(program,
                                           pane.isEmpty() ? QStringList() : QStringList{pane});
    }
    return false;
}

} // namespace

Permissions::Permissions() {
    setSource(PermissionKind::accessibility,
              {[this] { return isAccessible_; }, [this] { return enableAccessibility(); }});
    const auto always = [] { return true; }; // X11 lets every program see the screen
    setSource(PermissionKind::screen, {always, []() -> Task<bool> { co_return true; }});

    QDBusConnection::sessionBus().connect(a11yService, a11yPath, properties, "PropertiesChanged",
                                          this, SLOT(readAccessibility()));
    readAccessibility();
}

void Permissions::readAccessibility() {
    auto *watcher = new QDBusPendingCallWatcher(
        QDBusConnection::sessionBus().asyncCall(accessibilityStatus("Get"), 2000), this);
    connect(watcher, &QDBusPendingCallWatcher::finished, this, [this, watcher] {
        const QDBusReply<QDBusVariant> reply = watcher->reply();
        isAccessible_ = reply.isValid() && reply.value().variant().toBool();
        watcher->deleteLater();
    });
}

Task<bool> Permissions::enableAccessibility() {
    const auto on = QVariant::fromValue(QDBusVariant(true));
    const QDBusMessage answer = co_await send(accessibilityStatus("Set", {on}));
    isAccessible_ = answer.type() == QDBusMessage::ReplyMessage;
    if (!isAccessible_)
        openSettings(PermissionKind::accessibility);
    co_return isAccessible_;
}

bool Permissions::isGranted(PermissionKind kind) const {
    const auto source = sources_.find(kind);
    return source != sources_.end() && source->isGranted();
}

bool Permissions::allGranted() const {
    return std::ranges::all_of(enumValues<PermissionKind>, [this](PermissionKind kind) {
        return !isNeeded(kind) || isGranted(kind);
    });
}

Task<bool> Permissions::request(PermissionKind kind) {
    const Source source = sources_.value(kind);
    co_return source.request &&co_await source.request();
}

bool Permissions::openSettings(PermissionKind kind) {
    switch (kind) {
    case PermissionKind::microphone:
    case PermissionKind::speech:
        return openPane("sound", "kcm_pulseaudio");
    case PermissionKind::accessibility:
        return openPane("universal-access", "kcm_access");
    case PermissionKind::calendars:
    case PermissionKind::reminders:
        return openPane("online-accounts", "kcm_kaccounts");
    case PermissionKind::screen:
        return openPane({}, {});
    }
    Q_UNREACHABLE();
}

bool Permissions::openAutomationSettings() {
    return openPane({}, {});
}

} // namespace vebo
