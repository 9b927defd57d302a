/*
 * Sends D-Bus questions to the accessibility bus many at a time and hands on their answers. Asking
 * only queues; finish() sends up to 128 at once, waits for the oldest and runs its receiver, which
 * may queue more, so one finish() can carry a walk through a whole tree. Receivers run in the
 * thread that calls finish().
 */
#include "platform/linux/atspi/atspi_calls.h"

#include <mutex>

namespace vebo::AtSpi {

static constexpr qint64 patience = 1000; // milliseconds, for one answer
static constexpr size_t mostOnTheirWay = 128;

/// Made when it is first needed, and again after the bus has gone.
static QDBusConnection connection() {
    // Calls objects in several threads share this one named connection; without the lock, two
    // could drop and make it at the same time.
    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    const QString name = "vebo-accessibility";
    if (const QDBusConnection known(name); known.isConnected())
        return known;
    QDBusConnection::disconnectFromBus(name);
    const auto question = QDBusMessage::createMethodCall("org.a11y.Bus", "/org/a11y/bus",
                                                         "org.a11y.Bus", "GetAddress");
    const QDBusMessage answer =
        QDBusConnection::sessionBus().call(question, QDBus::Block, patience);
    // A connection by this name that isn't open: questions on it end in errors, and the next Calls
    // tries to connect again.
    if (answer.type() != QDBusMessage::ReplyMessage)
        return QDBusConnection(name);
    return QDBusConnection::connectToBus(answer.arguments().value(0).toString(), name);
}

const QDBusArgument &operator>>(const QDBusArgument &argument, Object &object) {
    QDBusObjectPath path;
    argument.beginStructure();
    argument >> object.program >> path;
    argument.endStructure();
    object.path = path.path();
    return argument; // NOLINT(bugprone-return-const-ref-from-parameter): as Qt wants it
}

Calls::Calls(std::chrono::milliseconds time)
    : bus_(connection())
    , deadline_(time) {}

void Calls::askProcessID(const QString &program, const std::function<void(qint64)> &then) {
    enqueue(message({"org.freedesktop.DBus", "/"}, "org.freedesktop.DBus",
                    "GetConnectionUnixProcessID", {program}),
            [then](const QVariant &answer) { then(answer.toLongLong()); });
}

bool Calls::finish() {
    bool isInTime = true;
    while (isInTime && !(unsent_.empty() && sent_.empty())) {
        // With 300 ms left, a question may take 300; with 5000 left, only 1000. The time has been
        // running since the constructor.
        const int limit = int(std::clamp<qint64>(deadline_.remainingTime(), 1, patience));
        for (; !unsent_.empty() && sent_.size() < mostOnTheirWay; unsent_.pop_front())
            sent_.emplace_back(bus_.asyncCall(unsent_.front().first, limit),
                               std::move(unsent_.front().second));
        auto [call, receiver] = std::move(sent_.front());
        sent_.pop_front();
        call.waitForFinished();
        // No reply is taken as a hang and ends everything. After any other error the receiver
        // still runs, with an empty value.
        if (call.error().type() == QDBusError::NoReply)
            isInTime = false;
        else if (const QVariantList answers = call.reply().arguments(); call.isError())
            receiver({});
        else
            receiver(answers.size() > 1 ? answers : answers.value(0));
        isInTime = isInTime && !deadline_.hasExpired();
    }
    // Receivers dropped here never run, so they can't touch the caller's variables later.
    unsent_.clear();
    sent_.clear();
    return isInTime;
}

QDBusMessage Calls::message(const Object &object, const QString &interface, const char *method,
                            const QVariantList &arguments) {
    auto question = QDBusMessage::createMethodCall(object.program, object.path, interface, method);
    question.setArguments(arguments);
    return question;
}

void Calls::enqueue(const QDBusMessage &question, Receiver receiver) {
    unsent_.emplace_back(question, std::move(receiver));
}

} // namespace vebo::AtSpi
