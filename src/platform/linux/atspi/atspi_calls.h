#pragma once

#include <deque>
#include <functional>

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusPendingCall>
#include <QDeadlineTimer>
#include <QRect>

/// The protocol by which programs describe themselves to screen readers. All of this waits for
/// answers, and so belongs in a thread of its own.
namespace vebo::AtSpi {

struct Object {
    QString program;
    QString path;

    bool isNull() const { return path.isEmpty() || path.endsWith("/null"); }
};

const QDBusArgument &operator>>(const QDBusArgument &argument, Object &object);

/// Questions that are on their way together: a program answers a thousand of them in the time that
/// a hundred would take one after the other. The answers are given on in the order of the
/// questions.
class Calls {
public:
    explicit Calls(std::chrono::milliseconds time);

    /// `interface` is a short name such as "Accessible". `then` gets a `T` with nothing in it when
    /// the program doesn't know the question, and may ask more. Several values come as a list.
    template <typename T, typename Then>
    void ask(const Object &object, const char *interface, const char *method,
             const QVariantList &arguments, const Then &then) {
        enqueue(message(object, prefix + interface, method, arguments),
                [then](const QVariant &answer) { then(qdbus_cast<T>(answer)); });
    }
    template <typename T, typename Then>
    void get(const Object &object, const char *interface, const char *property, const Then &then) {
        enqueue(message(object, "org.freedesktop.DBus.Properties", "Get",
                        {prefix + interface, property}),
                [then](const QVariant &answer) {
                    then(qdbus_cast<T>(answer.value<QDBusVariant>().variant()));
                });
    }
    /// `count` is what the object says of itself. Where another program's page is embedded, it
    /// names that only when asked for it by its place.
    void askChildren(const Object &object, int count,
                     const std::function<void(const QList<Object> &)> &then) {
        if (count > 0)
            ask<QList<Object>>(object, "Accessible", "GetChildren", {},
                               [=, this](const QList<Object> &all) {
                                   if (!all.isEmpty() || count > 1)
                                       return then(all);
                                   ask<Object>(object, "Accessible", "GetChildAtIndex", {0},
                                               [then](const Object &only) { then({only}); });
                               });
    }
    void askProcessID(const QString &program, const std::function<void(qint64)> &then);

    /// Waits until all is answered. False when the time has run out or a program hangs; what is
    /// unanswered then is forgotten.
    bool finish();

private:
    using Receiver = std::function<void(const QVariant &)>;
    static inline const QString prefix = "org.a11y.atspi.";

    static QDBusMessage message(const Object &object, const QString &interface, const char *method,
                                const QVariantList &arguments);
    void enqueue(const QDBusMessage &question, Receiver receiver);

    QDBusConnection bus_;
    QDeadlineTimer deadline_;
    std::deque<std::pair<QDBusMessage, Receiver>> unsent_;
    std::deque<std::pair<QDBusPendingCall, Receiver>> sent_;
};

} // namespace vebo::AtSpi
