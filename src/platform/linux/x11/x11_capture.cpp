/*
 * Takes pictures of an area of the screen with only some of its windows. grab() leaves out this
 * program's own and grabWindow() keeps those of one program; both only choose, and paint() does
 * the work. It sorts the window stack into wanted and unwanted, has a StackPainter draw on another
 * thread, and looks again if its own windows changed meanwhile. The painter is kept between
 * pictures, and a timer of 10 seconds lets it go.
 */
#include "platform/linux/x11/x11_capture.h"

#include "base/worker.h"
#include "platform/desktop_limits.h"
#include "platform/linux/x11/stack_painter.h"
#include "platform/linux/x11/x11_points.h"
#include "platform/screens.h"

namespace vebo {

static QList<xcb_window_t> ownWindows() {
    QList<xcb_window_t> all;
    for (const X11::Layer &layer : X11::windowStack())
        if (layer.isOwn)
            all += layer.window;
    return all;
}

QList<QRectF> X11Capture::displays() {
    return Screens::frames();
}

QList<ScreenLayer> X11Capture::layers() {
    QList<ScreenLayer> all;
    // From the top downwards, the reverse of windowStack().
    for (const X11::Layer &layer : X11::windowStack() | std::views::reverse) {
        if (layer.isOwn)
            continue;
        ScreenLayer &seen = all.emplace_back(layer.client);
        for (const QRect &part : X11::inputArea(layer))
            seen.parts += X11::toPoints(part);
    }
    return all;
}

Task<Result<QImage>> X11Capture::grab(QRectF area) {
    return paint(area, [](const X11::Layer &layer) { return !layer.isOwn; });
}

Task<Result<QImage>> X11Capture::grabWindow(AppWindow window) {
    // Windows made over the same connection count too, which brings in the program's menus and
    // dialogs. The window is captured by value, since the task outlives this call.
    return paint(window.frame, [window](const X11::Layer &layer) {
        return layer.client == window.id || X11::isOfSameClient(layer.client, window.id);
    });
}

Task<Result<QImage>> X11Capture::paint(QRectF area,
                                       std::function<bool(const X11::Layer &)> isWanted) {
    CO_TRY(DesktopLimits::require(DesktopLimits::Ability::readScreen));
    const auto all =
        X11::connection()
            ? X11::reply(xcb_get_geometry_reply, xcb_get_geometry(X11::connection(), X11::root()))
            : nullptr;
    const QRect pixels = X11::toPixels(area);
    // Stays empty without a server too, so that case ends in the same error.
    const QRect onScreen = all ? pixels & QRect(0, 0, all->width, all->height) : QRect();
    if (onScreen.isEmpty())
        co_return failure(Error::Code::notFound, {}, "no screen there");

    // One of Vebo's own that has just come or gone would be in the picture: the compositor lags
    // behind.
    QImage picture;
    QList<xcb_window_t> own = ownWindows();
    // After five looks the last picture is taken as it is, even if windows still come and go.
    for (int look = 0; look < 5; ++look) {
        X11::StackPainter::Order order{.root = X11::root(),
                                       .wallpaper =
                                           X11::numbers(X11::root(), "_XROOTPMAP_ID").value(0),
                                       .area = onScreen,
                                       .hasCompositor = X11::compositor() != XCB_NONE};
        // Both lists keep the order from the bottom upwards.
        for (const X11::Layer &layer : X11::windowStack())
            (isWanted(layer) ? order.wanted : order.unwanted) += layer;
        if (!painter_)
            painter_ = std::make_shared<X11::StackPainter>();
        lettingGo_ = clock_.after(10s, [this] { painter_.reset(); });

        // The thread holds its own share of the painter, so the timer may drop painter_ while it
        // still paints.
        picture = co_await inThread([painter = painter_, order, pixels] {
            const QImage part = painter->paint(order);
            // The result keeps the size asked for. If 300 pixels from x = -100 are wanted, the
            // copy starts at -100 and its first 100 columns stay blank.
            return pixels == order.area ? part
                                        : part.copy(pixels.translated(-order.area.topLeft()));
        });
        // Compares the windows from before and after painting, in stacking order, so a mere change
        // of order among them also leads to another look.
        const QList<xcb_window_t> before = std::exchange(own, ownWindows());
        if (before == own)
            break;
        co_await clock_.pause(100ms);
    }
    if (picture.isNull())
        co_return failure(Error::Code::unavailable, {}, "the X server gives no picture");
    co_return picture;
}

} // namespace vebo
