#include "platform/linux/dbus/portal_capture.h"

#include <QFile>
#include <QGuiApplication>
#include <QPointer>
#include <QScopeGuard>
#include <QWindow>

#include "base/worker.h"
#include "platform/desktop_limits.h"
#include "platform/linux/dbus/portal.h"
#include "platform/screens.h"

namespace vebo {

static Task<Result<QString>> askForFile(Clock &clock) {
    // Vebo's own, which stay where they are and keep the keyboard.
    QList<std::pair<QPointer<QWindow>, double>> hidden;
    for (QWindow *window : QGuiApplication::topLevelWindows()) {
        hidden += {window, window->opacity()};
        window->setOpacity(0);
    }
    const QScopeGuard showing([&hidden] {
        for (const auto &[window, opacity] : hidden)
            if (window)
                window->setOpacity(opacity);
    });
    co_await clock.pause(100ms); // until the compositor has taken them off the screen
    // The first time, the desktop asks the user. After 25 seconds it gives up without a word.
    const auto answer = co_await withTimeLimit(
        clock, 30s, Portal::request("Screenshot", "Screenshot", {QString()}));
    if (!answer || !*answer)
        co_return DesktopLimits::refusal(DesktopLimits::Ability::readScreen);
    co_return QUrl((*answer)->value("uri").toString()).toLocalFile();
}

Task<Result<QImage>> PortalCapture::grab(QRectF area) {
    const Completion<Result<QImage>> taken;
    waiting_ += taken;
    if (waiting_.size() == 1)
        serving_.start(serve());
    const QImage whole = CO_TRY(co_await taken);

    QRectF all;
    for (const QRectF &display : displays())
        all |= Screens::flipped(display);
    const QRectF part = Screens::flipped(area).translated(-all.topLeft());
    const double scale = whole.width() / all.width();
    co_return whole.copy(QRectF(part.topLeft() * scale, part.size() * scale).toRect());
}

Task<> PortalCapture::serve() {
    const Result<QImage> picture = co_await shoot();
    for (const auto &one : std::exchange(waiting_, {}))
        one.complete(picture);
}

Task<Result<QImage>> PortalCapture::shoot() {
    const QString file = CO_TRY(co_await askForFile(clock_));
    const QImage picture = co_await inThread([file] {
        const QImage read(file);
        QFile::remove(file); // it lies among the user's own pictures
        return read.convertToFormat(QImage::Format_RGB32);
    });
    if (picture.isNull())
        co_return failure(Error::Code::invalid, {}, "the portal gives no picture");
    co_return picture;
}

} // namespace vebo
