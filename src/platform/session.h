#pragma once

#include <QString>

#include "base/clock.h"
#include "base/way_back.h"

namespace vebo {

class ScreenCapture;

/// The user's session on the desktop.
class Session {
public:
    static std::unique_ptr<Session> ofSystem(Clock &clock, std::shared_ptr<ScreenCapture> capture);

    virtual ~Session() = default;

    virtual Task<Result<>> lock() = 0;
    virtual Task<Result<>> sleepDisplay() = 0;
    /// Writes a picture of all screens, without Vebo's own windows, into this file.
    virtual Task<Result<>> takeScreenshot(QString file) = 0;

    virtual Task<Result<bool>> isDark() = 0;
    virtual Task<Result<WayBack>> setDark(bool dark) = 0;
    virtual Task<Result<WayBack>> setDoNotDisturb(bool on) = 0;
};

} // namespace vebo
