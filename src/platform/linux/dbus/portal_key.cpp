#include "platform/portal_key.h"

#include <QDBusMetaType>

#include "base/text.h"
#include "platform/linux/dbus/portal.h"
#include "platform/linux/dbus/signal_watch.h"

namespace vebo {

namespace {

constexpr const char *portal = "GlobalShortcuts";
constexpr const char *id = "talk";

/// The id of each shortcut, and what is known of it.
using Shortcuts = QList<std::pair<QString, QVariantMap>>;

QVariant wantedShortcuts() {
    qDBusRegisterMetaType<Shortcuts::value_type>();
    qDBusRegisterMetaType<Shortcuts>();
    // Alt+Space is Plasma's search and GNOME's window menu.
    return QVariant::fromValue(
        Shortcuts{{id,
                   {{"description", localized("Parla con Vebo", "Talk to Vebo")},
                    {"preferred_trigger", "CTRL+ALT+space"}}}});
}

} // namespace

struct PortalKey::Watches {
    DBus::SignalWatch activation, change;
};

PortalKey::PortalKey() = default;
PortalKey::~PortalKey() = default;

Task<> PortalKey::bind() {
    // Plasma 5 takes the shortcuts with the session, and keeps them under the session's token.
    const auto created = co_await Portal::request(
        portal, "CreateSession", {},
        {{"session_handle_token", "Vebo"}, {"shortcuts", wantedShortcuts()}});
    if (!created)
        co_return;
    const QVariant session =
        QVariant::fromValue(QDBusObjectPath(created->value("session_handle").toString()));
    watches_.reset(
        new Watches{{Portal::object(portal), "Activated",
                     [this](const QVariantList &values) {
                         if (values.value(1) == id)
                             Q_EMIT pressed();
                     }},
                    {Portal::object(portal), "ShortcutsChanged",
                     [this](const QVariantList &values) { readLabel(values.value(1)); }}});

    auto known = co_await Portal::request(portal, "ListShortcuts", {session});
    // There, binding would open the settings at every start.
    if (!known || qdbus_cast<Shortcuts>(known->value("shortcuts")).isEmpty())
        known = co_await Portal::request(portal, "BindShortcuts",
                                         {session, wantedShortcuts(), QString()});
    if (known)
        readLabel(known->value("shortcuts"));
}

void PortalKey::readLabel(const QVariant &shortcuts) {
    label_.clear();
    for (const auto &[name, facts] : qdbus_cast<Shortcuts>(shortcuts))
        if (name == id)
            label_ = facts["trigger_description"].toString();
    Q_EMIT labelChanged();
}

} // namespace vebo
