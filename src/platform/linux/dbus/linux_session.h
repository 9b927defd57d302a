/*
 * Declares a session that locks, switches the display off, takes screenshots and changes desktop
 * settings, with a screen capture that it shares with others.
 */
#pragma once

#include "base/clock.h"
#include "platform/session.h"

namespace vebo {

class ScreenCapture;

class LinuxSession : public Session {
public:
    LinuxSession(Clock &clock, std::shared_ptr<ScreenCapture> capture)
        : clock_(clock)
        , capture_(std::move(capture)) {}

    Task<Result<>> lock() override;
    Task<Result<>> sleepDisplay() override;
    Task<Result<>> takeScreenshot(QString file) override;

    Task<Result<bool>> isDark() override;
    Task<Result<WayBack>> setDark(bool dark) override;
    Task<Result<WayBack>> setDoNotDisturb(bool on) override;

private:
    // Only a reference, so the clock must outlive the session.
    Clock &clock_;
    std::shared_ptr<ScreenCapture> capture_;
};

} // namespace vebo
