#pragma once

#include <QDBusConnection>
#include <QVariant>

namespace vebo {

/// Reads the programs of the private desktop as a screen reader does, over its accessibility bus.
class ScreenReader {
public:
    ScreenReader();

    /// Whether there is a text or a control of this name.
    bool finds(const QString &name) { return !find(name, root()).isEmpty(); }
    /// False when there is none to press.
    bool press(const QString &name);

private:
    struct Item {
        QString program;
        QString path;

        bool isEmpty() const { return path.isEmpty(); }
    };

    static Item root() { return {"org.a11y.atspi.Registry", "/org/a11y/atspi/accessible/root"}; }
    Item find(const QString &name, const Item &within);
    QVariant call(const Item &item, const QString &interface, const QString &method,
                  const QVariantList &arguments = {});

    QDBusConnection bus_;
};

} // namespace vebo
