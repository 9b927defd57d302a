#pragma once

#include "base/clock.h"
#include "platform/session.h"

namespace vebo {

class LinuxSession : public Session {
public:
    explicit LinuxSession(Clock &clock)
        : clock_(clock) {}

    Task<Result<>> lock() override;
    Task<Result<>> sleepDisplay() override;
    Task<Result<>> takeScreenshot(QString file) override;

    Task<Result<bool>> isDark() override;
    Task<Result<>> setDark(bool dark) override;
    Task<Result<>> setDoNotDisturb(bool on) override;

private:
    Clock &clock_;
};

} // namespace vebo
