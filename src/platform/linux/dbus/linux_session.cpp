/*
 * Locks the session, switches the display off, writes screenshots and hands the dark and
 * do-not-disturb settings to DesktopSettings, all behind the Session interface. The class is
 * local, so it is reached through Session::ofSystem(). It refers to the clock, which must outlive
 * it, and shares ownership of the screen capture.
 */
#include "platform/session.h"

#include <QImage>
#include <xcb/dpms.h>

#include "base/clock.h"
#include "base/worker.h"
#include "platform/linux/dbus/dbus.h"
#include "platform/linux/x11/x11.h"
#include "platform/linux/xdg/desktop_settings.h"
#include "platform/screen_capture.h"

namespace vebo {

namespace {

class LinuxSession : public Session {
public:
    LinuxSession(Clock &clock, std::shared_ptr<ScreenCapture> capture)
        : clock_(clock)
        , capture_(std::move(capture)) {}

    Task<Result<>> lock() override {
        // The first service that takes the call ends the search, so later ones are tried only
        // after an error.
        for (const char *saver :
             {"org.gnome.ScreenSaver", "org.mate.ScreenSaver", "org.freedesktop.ScreenSaver"})
            if (co_await DBus::call(DBus::named(QDBusConnection::sessionBus(), saver), "Lock"))
                co_return Result<>();
        // With no screen saver to take the call, logind is asked on the system bus, and its error
        // is the one returned.
        CO_TRY(co_await DBus::call({QDBusConnection::systemBus(), "org.freedesktop.login1",
                                    "/org/freedesktop/login1/session/auto",
                                    "org.freedesktop.login1.Session"},
                                   "Lock"));
        co_return Result<>();
    }

    Task<Result<>> sleepDisplay() override {
        xcb_connection_t *const x = X11::connection();
        // Without the DPMS extension nothing is asked, and the null reply fails the check below
        // just like a display that isn't capable.
        const auto able = X11::has(&xcb_dpms_id)
                              ? X11::reply(xcb_dpms_capable_reply, xcb_dpms_capable(x))
                              : nullptr;
        if (!able || !able->capable)
            co_return failure(Error::Code::notFound, {}, "the display can't be switched off");
        co_await clock_.pause(500ms); // the key that sent the request comes up, which would wake it
        xcb_dpms_enable(x);
        xcb_dpms_force_level(x, XCB_DPMS_DPMS_MODE_OFF);
        // Xcb buffers requests, so without the flush the display could stay on until something
        // else is sent.
        xcb_flush(x);
        co_return Result<>();
    }

    Task<Result<>> takeScreenshot(QString file) override {
        QRectF all;
        // The union spans all displays: two of 1920 by 1080 side by side give 3840 by 1080.
        for (const QRectF &display : capture_->displays())
            all |= display;
        const QImage picture = CO_TRY(co_await capture_->grab(all));
        // Encoding and writing may take long, so they run in another thread, on copies of the
        // picture and the path.
        if (!co_await inThread([picture, file] { return picture.save(file, "PNG"); }))
            co_return failure(Error::Code::unavailable, {}, "can't write " + file);
        co_return Result<>();
    }

    Task<Result<bool>> isDark() override { return DesktopSettings::isDark(); }

    Task<Result<WayBack>> setDark(bool dark) override { return DesktopSettings::setDark(dark); }

    Task<Result<WayBack>> setDoNotDisturb(bool on) override {
        return DesktopSettings::setDoNotDisturb(on);
    }

private:
    Clock &clock_;
    std::shared_ptr<ScreenCapture> capture_;
};

} // namespace
std::unique_ptr<Session> Session::ofSystem(Clock &clock, std::shared_ptr<ScreenCapture> capture) {
    return std::make_unique<LinuxSession>(clock, std::move(capture));
}

} // namespace vebo
