#include <QCoreApplication>
#include <QDir>
#include <QQueue>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QUrl>

#include "base/content_of.h"
#include "platform/calendars.h"
#include "platform/calendars/calendars_link.h"
#include "platform/desktop_limits.h"
#include "system/process/helper_process.h"

namespace vebo {

namespace {

QByteArray encoded(const QByteArray &text) {
    return text.isEmpty() ? QByteArray(CalendarsLink::nothing) : text.toBase64();
}

/// KDE's programs keep their calendar in a file.
QString korganizerFile() {
    static const QRegularExpression entry(R"((?m)^Path(?:\[\$e\])?=(.+)$)");
    const QDir settings(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation));
    for (const QString &name : settings.entryList({"akonadi_ical_resource_*rc"}, QDir::Files)) {
        const QString text = QString::fromUtf8(contentOf(settings.filePath(name)));
        QString named = entry.match(text).captured(1).trimmed();
        named.replace("$HOME", QDir::homePath());
        const QString local = named.startsWith("file:") ? QUrl(named).toLocalFile() : named;
        if (QFile::exists(local))
            return local;
    }
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) +
           "/apps/korganizer/std.ics";
}

/// Lets vebo-calendars do it, which runs on once it is needed: it tells when another program has
/// changed something.
class DesktopCalendars : public Calendars {
public:
    explicit DesktopCalendars(Clock &clock)
        : clock_(clock) {}

    /// The server may be installed where nobody uses it.
    bool areShared() const override {
        static const bool isBuilt =
            QFile::exists(QCoreApplication::applicationDirPath() + "/vebo-calendars");
        if (!isBuilt || isMissing_)
            return false;
        if (DesktopLimits::isDesktop("GNOME"))
            return true;
        const QDir data(QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) +
                        "/evolution");
        return (data.exists("calendar") || data.exists("tasks")) &&
               !QFile::exists(korganizerFile());
    }

    Task<Result<QByteArray>> read() override {
        if (read_)
            co_return *read_;
        const auto text = co_await ask("read");
        if (!text)
            isMissing_ = !hasAnswered_;
        else if (asked_.isEmpty()) // else it is about to change
            read_ = *text;
        hasAnswered_ = hasAnswered_ || text;
        co_return text;
    }

    Task<Result<>> write(QString id, QByteArray entry) override {
        read_.reset();
        CO_TRY(co_await ask("write " + encoded(id.toUtf8()) + ' ' + encoded(entry)));
        read_.reset();
        co_return Result<>();
    }

    std::optional<QByteArray> ofKOrganizer() const override {
        QFile file(korganizerFile());
        return file.open(QFile::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
    }

private:
    using Answer = Completion<Result<QByteArray>>;

    Task<Result<QByteArray>> ask(QByteArray order) {
        if (!server_.isRunning() && !server_.start())
            co_return failure(Error::Code::unavailable, {}, "vebo-calendars can't be started");
        const Answer answer;
        asked_ += answer;
        server_.send(order);
        const DelayedCall patience =
            clock_.after(20s, [this] { giveUp(); }); // it may ask an account
        co_return co_await answer;
    }

    void receive(const QByteArray &line) {
        if (line == "changed") {
            read_.reset();
            Q_EMIT changed();
            return;
        }
        if (asked_.isEmpty())
            return;
        const QByteArrayList words = line.split(' ');
        const QByteArray text = words.value(1);
        if (words.first() == "done")
            asked_.dequeue().complete(
                text == CalendarsLink::nothing ? QByteArray() : QByteArray::fromBase64(text));
        else
            asked_.dequeue().complete(failure(Error::Code::refused, {}, "the calendars refuse it"));
    }

    void giveUp() {
        server_.stop();
        read_.reset();
        for (const Answer &answer : std::exchange(asked_, {}))
            answer.complete(failure(Error::Code::timedOut, {}, "vebo-calendars doesn't answer"));
    }

    Clock &clock_;
    bool isMissing_ = false; ///< this desktop has no such server
    bool hasAnswered_ = false;
    std::optional<QByteArray> read_;
    QQueue<Answer> asked_;
    HelperProcess server_{"vebo-calendars", [this](const QByteArray &line) { receive(line); },
                          [this] { giveUp(); }};
};

} // namespace

std::unique_ptr<Calendars> Calendars::ofDesktop(Clock &clock) {
    return std::make_unique<DesktopCalendars>(clock);
}

} // namespace vebo
