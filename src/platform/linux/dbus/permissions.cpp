/*
 * Tells whether a permission is granted, requests it and opens the settings page that belongs to
 * it. A kind is answered by its source in sources_, a pair of functions to check and to request;
 * the constructor sets those for accessibility and the screen. The state of accessibility is kept
 * in isAccessible_, refreshed at the start and at each change signal, so that isGranted() needn't
 * wait for the bus.
 */
#include "platform/permissions.h"

#include "base/case_table.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo {

/// Programs offer their controls to others only while this is on.
static DBus::Object accessibilityStatus() {
    return {QDBusConnection::sessionBus(), "org.a11y.Bus", "/org/a11y/bus", "org.a11y.Status"};
}

static QString settingsPage(PermissionKind kind) {
    static constexpr CaseTable<PermissionKind, const char *> pages({
        {PermissionKind::microphone, "sound"},
        {PermissionKind::speech, "sound"},
        {PermissionKind::accessibility, "accessibility"},
        {PermissionKind::calendars, "privacy"},
        {PermissionKind::reminders, "privacy"},
        {PermissionKind::screen, "privacy"},
    });
    return pages[kind];
}

Permissions::Permissions(Applications &applications)
    : applications_(applications) {
    setSource(PermissionKind::accessibility,
              {[this] { return isAccessible_; }, [this] { return enableAccessibility(); }});
    const auto always = [] { return true; }; // X11 lets every program see the screen
    setSource(PermissionKind::screen, {always, []() -> Task<bool> { co_return true; }});

    DBus::Object status = accessibilityStatus();
    // The signal is connected before the first reading, so a change between the two isn't missed.
    status.bus.connect(status.service, status.path, "org.freedesktop.DBus.Properties",
                       "PropertiesChanged", this, SLOT(readAccessibility()));
    readAccessibility();
}

void Permissions::readAccessibility() {
    reading_.start(updateAccessibility());
}

Task<> Permissions::updateAccessibility() {
    const auto status = co_await DBus::properties(accessibilityStatus());
    // If the bus gives no answer, accessibility counts as off.
    isAccessible_ = status && status->value("IsEnabled").toBool();
}

Task<bool> Permissions::enableAccessibility() {
    // A write that succeeds counts as granted at once, without waiting for the change signal.
    isAccessible_ =
        (co_await DBus::setProperty(accessibilityStatus(), "IsEnabled", true)).has_value();
    if (!isAccessible_)
        (void)co_await openSettings(PermissionKind::accessibility); // refused all the same
    co_return isAccessible_;
}

bool Permissions::isGranted(PermissionKind kind) const {
    const auto source = sources_.find(kind);
    return source != sources_.end() && source->isGranted();
}

Task<bool> Permissions::request(PermissionKind kind) {
    // The copy keeps the function alive while its task is awaited, even if sources_ changes. A
    // kind without a source yields an empty one and so false.
    const Source source = sources_.value(kind);
    if (!source.request)
        co_return false;
    co_return co_await source.request();
}

Task<Result<>> Permissions::openSettings(PermissionKind kind) {
    return applications_.openSettings(settingsPage(kind));
}

} // namespace vebo
