/*
 * Reads and sets the places of windows in the X server's pixels, and works out where an action
 * should take one. destination() adds frame() to place(), picks the free area that this rectangle
 * overlaps most, and halves that area or centres the window in it. Its result includes the frame
 * while setPlace() expects the window alone, so the frame has to come off in between.
 */
#include "platform/linux/x11/window_placement.h"

#include <QGuiApplication>
#include <QScreen>

#include "platform/linux/x11/x11.h"

namespace vebo::WindowPlacement {

static QRect freeArea(const QScreen &screen) {
    const QRect area = screen.availableGeometry();
    const QPoint corner = screen.geometry().topLeft(); // the only part that Qt doesn't scale
    const double scale = screen.devicePixelRatio();
    // Only the distance from the screen's corner is scaled. With the corner at (1920, 0), scale 2
    // and a panel 30 high, (1920, 30) becomes (1920, 60).
    return {corner + (area.topLeft() - corner) * scale, area.size() * scale};
}

static QRect centered(QSize size, const QRect &area) {
    QRect result({}, size.boundedTo(area.size()));
    result.moveCenter(area.center());
    return result;
}

QMargins frame(quint32 window) {
    const auto margins = [&](const char *property) {
        const auto sides = X11::numbers(window, property); // left, right, top, bottom
        return QMargins(int(sides.value(0)), int(sides.value(2)), int(sides.value(1)),
                        int(sides.value(3)));
    };
    // A missing property counts as zeros. A window that draws a shadow of 20 itself gets margins
    // of -20, which shrink its rectangle to what looks like the window.
    return margins("_NET_FRAME_EXTENTS") - margins("_GTK_FRAME_EXTENTS");
}

QRect place(quint32 window) {
    const auto size =
        X11::reply(xcb_get_geometry_reply, xcb_get_geometry(X11::connection(), window));
    // The geometry counts from the parent, which may be a frame, so the corner is translated to
    // the root.
    const auto corner =
        X11::reply(xcb_translate_coordinates_reply,
                   xcb_translate_coordinates(X11::connection(), window, X11::root(), 0, 0));
    if (!size || !corner)
        return {};
    return {corner->dst_x, corner->dst_y, size->width, size->height};
}

void setPlace(quint32 window, const QRect &place) {
    constexpr quint32 staticGravity = 10; // the place of the window itself, not of its frame
    constexpr quint32 allOfIt = 0xF << 8;
    // For a user's request the first number is 10 | 0xF00 | 0x2000 = 0x2F0A.
    X11::ask(window, "_NET_MOVERESIZE_WINDOW",
             {staticGravity | allOfIt | X11::fromUser << 12, quint32(place.x()), quint32(place.y()),
              quint32(place.width()), quint32(place.height())});
}

QRect destination(quint32 window, WindowAction action) {
    const QRect now = place(window) + frame(window);
    QList<QRect> areas;
    for (const QScreen *screen : QGuiApplication::screens())
        areas += freeArea(*screen);
    // The first of equal areas wins, so a window that is on no screen counts as being on the
    // first.
    const auto here = std::ranges::max_element(areas, {}, [&](const QRect &area) {
        const QSize shared = (area & now).size();
        return shared.isEmpty() ? 0 : shared.width() * shared.height();
    });
    const QRect &area = *here;
    // In an area 1920 wide from x = 0, the left half takes 0 to 959 and the right one starts at
    // 960.
    const QSize half = area.size() / 2;
    switch (action) {
    case WindowAction::left:
        return area.adjusted(0, 0, -half.width(), 0);
    case WindowAction::right:
        return area.adjusted(half.width(), 0, 0, 0);
    case WindowAction::top:
        return area.adjusted(0, 0, 0, -half.height());
    case WindowAction::bottom:
        return area.adjusted(0, half.height(), 0, 0);
    case WindowAction::nextDisplay:
        // After the last display comes the first, so with a single one the window is centred where
        // it is.
        return centered(now.size(), here + 1 == areas.end() ? areas.first() : *(here + 1));
    default:
        return centered(now.size(), area);
    }
}

} // namespace vebo::WindowPlacement
