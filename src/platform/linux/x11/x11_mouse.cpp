#include "platform/mouse.h"

#include <xcb/xtest.h>

#include "platform/linux/x11/x11.h"
#include "platform/linux/x11/x11_points.h"
#include "platform/panel_window.h"

namespace vebo {

namespace {

Result<> send(quint8 event, quint8 detail, QPoint pixel = {}) {
    if (!X11::has(&xcb_test_id))
        return failure(Error::Code::unavailable, {}, "no X server that takes a mouse");
    xcb_test_fake_input(X11::connection(), event, detail, XCB_CURRENT_TIME, XCB_NONE,
                        qint16(pixel.x()), qint16(pixel.y()), 0);
    xcb_flush(X11::connection());
    return {};
}

quint8 number(Qt::MouseButton button) {
    return button == Qt::RightButton ? XCB_BUTTON_INDEX_3 : XCB_BUTTON_INDEX_1;
}

class X11Mouse : public Mouse {
public:
    QPointF position() override {
        if (!X11::connection())
            return {};
        const auto pointer =
            X11::reply(xcb_query_pointer_reply, xcb_query_pointer(X11::connection(), X11::root()));
        const QPoint pixel = pointer ? QPoint(pointer->root_x, pointer->root_y) : QPoint();
        return X11::pointsAround(pixel).map(QPointF(pixel));
    }

    Result<> moveTo(QPointF point) override {
        return send(XCB_MOTION_NOTIFY, 0, X11::toPixel(point));
    }

    std::shared_ptr<void> reachThroughOwnWindows() override {
        return PanelWindow::letPointerThrough();
    }

    Result<> press(Qt::MouseButton button) override {
        return send(XCB_BUTTON_PRESS, number(button));
    }

    void release(Qt::MouseButton button) override {
        (void)send(XCB_BUTTON_RELEASE, number(button)); // where this fails, nothing was pressed
    }

    Result<> scroll(int notches) override {
        const quint8 wheel = notches > 0 ? XCB_BUTTON_INDEX_4 : XCB_BUTTON_INDEX_5;
        for (int notch = 0; notch < std::abs(notches); ++notch) {
            TRY(send(XCB_BUTTON_PRESS, wheel));
            TRY(send(XCB_BUTTON_RELEASE, wheel));
        }
        return {};
    }
};

} // namespace

std::unique_ptr<Mouse> Mouse::ofSystem() {
    return std::make_unique<X11Mouse>();
}

} // namespace vebo
