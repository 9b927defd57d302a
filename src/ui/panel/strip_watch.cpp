#include "ui/panel/strip_watch.h"

#include <QCursor>
#include <QPainter>
#include <QRasterWindow>

#include "platform/desktop_limits.h"
#include "platform/panel_window.h"
#include "platform/screens.h"

namespace vebo {

namespace {

constexpr milliseconds whoeverPasses = 200ms;
/// The feeler takes a click that comes just when it asks again. By now most have come.
constexpr milliseconds whoeverClicks = 500ms;

/// Can't be seen, and is gone once the pointer has come, so that no click is lost.
class Feeler : public QRasterWindow {
public:
    explicit Feeler(const QRect &place) {
        QSurfaceFormat transparent = format();
        transparent.setAlphaBufferSize(8);
        setFormat(transparent);
        panel_.place(Screens::flipped(QRectF(place)));
        panel_.setInputArea(QRectF({}, place.size()));
    }

    /// The pointer comes, or is there already.
    Task<bool> touch() {
        const Completion<> touch = touch_ = {};
        if (geometry().contains(QCursor::pos()))
            PanelWindow::forgetPointer();
        show();
        co_await touch;
        hide();
        co_return true;
    }

private:
    bool event(QEvent *event) override {
        if (event->type() == QEvent::Enter)
            touch_.complete();
        return QRasterWindow::event(event);
    }
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillRect(QRect({}, size()), Qt::black);
    }

    PanelWindow panel_{*this};
    Completion<> touch_;
};

} // namespace

void StripWatch::watch(const QRect &strip) {
    if (std::exchange(strip_, strip) == strip)
        return;
    watching_.stop();
    drawing_.stop();
    if (strip.isEmpty())
        return;
    watching_.start(DesktopLimits::isWayland() ? feel() : look());
    if (PanelWindow::takesItsWholeFrame())
        drawing_.start(PanelWindow::drawStrip(strip.adjusted(3, 0, -3, 0)));
}

/// Whoever only passes, or clicks at once, isn't there twice.
Task<> StripWatch::look() {
    bool wasThere = false;
    while (true) {
        co_await clock_.pause(whoeverPasses);
        const bool isThere = strip_.contains(QCursor::pos());
        if (std::exchange(wasThere, isThere) && isThere)
            break;
    }
    const auto call = onRest_; // which ends this task
    call();
}

/// Wayland tells of the pointer only to the window that it is in.
Task<> StripWatch::feel() {
    Feeler feeler(strip_);
    do {
        co_await feeler.touch();
        co_await clock_.pause(whoeverClicks);
    } while (
        !co_await withTimeLimit(clock_, 1s, feeler.touch())); // Plasma tells with the next move
    const auto call = onRest_;
    call();
}

} // namespace vebo
