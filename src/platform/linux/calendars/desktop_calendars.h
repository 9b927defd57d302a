#pragma once

#include <QQueue>

#include "platform/calendars.h"
#include "system/line_buffer.h"
#include "system/process/child_process.h"

namespace vebo {

/// Lets vebo-calendars do it, which runs on once it is needed: it tells when another program has
/// changed something.
class DesktopCalendars : public Calendars {
public:
    explicit DesktopCalendars(Clock &clock)
        : clock_(clock) {}

    bool areShared() const override;
    Task<Result<QByteArray>> read() override;
    Task<Result<>> write(QString id, QByteArray entry) override;
    std::optional<QByteArray> ofKOrganizer() const override;

private:
    using Answer = Completion<Result<QByteArray>>;

    Task<Result<QByteArray>> ask(QByteArray order);
    bool launch();
    void receive(const QByteArray &line);
    void giveUp();

    Clock &clock_;
    bool isMissing_ = false; ///< this desktop has no such server
    bool hasAnswered_ = false;
    std::optional<QByteArray> read_;
    QQueue<Answer> asked_;
    LineBuffer received_;
    std::unique_ptr<ChildProcess> process_;
};

} // namespace vebo
