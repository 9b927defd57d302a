/*
 * Keeps one overlay window in step with what is wanted and what is allowed. show(), hide() and a
 * change of the shared Overlays all lead to follow(), which makes, places and raises the window,
 * or hides and then drops it.
 */
#include "ui/overlay/overlay_window.h"

#include <QTimer>

#include "platform/desktop_limits.h"
#include "platform/panel_window.h"

namespace vebo {

struct OverlayWindow::Window {
    explicit Window(QQmlEngine &engine)
        : view(&engine, nullptr) {
        view.setColor(Qt::transparent);
        view.setResizeMode(QQuickView::SizeRootObjectToView);
    }

    QQuickView view;
    PanelWindow panel{view};
};

OverlayWindow::OverlayWindow(Overlays &overlays, Fill fill)
    : overlays_(overlays)
    , fill_(std::move(fill)) {
    connect(&overlays, &Overlays::changed, this, &OverlayWindow::follow);
}

OverlayWindow::~OverlayWindow() = default;

void OverlayWindow::show(const QRectF &frame) {
    frame_ = frame;
    follow();
}

void OverlayWindow::hide() {
    frame_.reset();
    follow();
}

void OverlayWindow::setClicks(Clicks clicks) {
    clicks_ = clicks;
    if (view())
        applyClicks();
}

QQuickView *OverlayWindow::view() const {
    return window_ && window_->view.isVisible() ? &window_->view : nullptr;
}

void OverlayWindow::follow() {
    if (frame_ && (solidRadius_ ? !overlays_.isLocked() : overlays_.areAllowed())) {
        const bool isNew = !window_;
        if (isNew)
            window_ = std::make_unique<Window>(overlays_.engine());
        window_->panel.place(*frame_);
        applyClicks();
        if (solidRadius_) {
            QPainterPath outline;
            outline.addRoundedRect({{}, frame_->size()}, *solidRadius_, *solidRadius_);
            window_->panel.setOutline(outline);
        }
        // Only a new window is filled and filtered; one that was merely hidden keeps its content.
        if (isNew) {
            fill_(window_->view);
            window_->view.installEventFilter(this);
        }
        window_->view.show();
        window_->view.raise();
    } else if (window_) {
        window_->view.hide();
        // The window is dropped once control is back in the event loop, since its own content may
        // have called hide(). If a show() comes in between, view() is present again and the window
        // stays.
        const auto drop = [this] {
            if (!view())
                window_.reset();
        };
        QMetaObject::invokeMethod(this, drop, Qt::QueuedConnection);
    }
}

/// On Wayland Plasma lets nothing through: there it goes while the user moves the mouse.
bool OverlayWindow::stepsAside() const {
    return clicks_ == Clicks::passThrough && DesktopLimits::isWayland() &&
           DesktopLimits::isDesktop("KDE");
}

bool OverlayWindow::eventFilter(QObject *, QEvent *event) {
    if (event->type() == QEvent::MouseMove && stepsAside()) {
        window_->view.hide();
        // If hide() comes within these 3 seconds, frame_ is empty and follow() leaves the window
        // hidden.
        QTimer::singleShot(3000, this, &OverlayWindow::follow);
    }
    return false;
}

// Needs both window_ and frame_. A window that steps aside takes its whole area too, since it must
// get the mouse moves that make it go.
void OverlayWindow::applyClicks() {
    window_->panel.setInputArea(
        clicks_ == Clicks::taken || stepsAside() ? QRectF({}, frame_->size()) : QRectF());
}

} // namespace vebo
