#include "platform/strip_watch.h"

#include <QCursor>
#include <QPainter>
#include <QRasterWindow>

#include "platform/desktop_limits.h"
#include "platform/linux/dbus/top_edge.h"
#include "platform/panel_window.h"
#include "platform/presence.h"
#include "platform/press_watch.h"
#include "platform/screens.h"

namespace vebo {

namespace {

constexpr milliseconds step = 100ms;
constexpr milliseconds untilItRests = 1200ms; ///< whoever wants to click has done so by then
constexpr milliseconds untilAnotherClick = 4s;

/// Black, or can't be seen.
class Strip : public QRasterWindow {
public:
    Strip(const QRect &place, QColor color)
        : color_(color) {
        QSurfaceFormat transparent = format();
        transparent.setAlphaBufferSize(8);
        setFormat(transparent);
        panel_.place(Screens::flipped(QRectF(place)));
    }

    /// The pointer comes, or is there already. Then it is gone, so that no click is lost.
    Task<bool> touch() {
        const Completion<> touch = touch_ = {};
        panel_.setInputArea(QRectF({}, size()));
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
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.fillRect(QRect({}, size()), color_);
    }

    QColor color_;
    PanelWindow panel_{*this};
    Completion<> touch_;
};

} // namespace

void StripWatch::watch(const QRect &strip) {
    if (std::exchange(strip_, strip) == strip)
        return;
    watching_.stop();
    if (strip.isEmpty())
        return;
    if (!DesktopLimits::isWayland())
        watching_.start(look());
    else
        watching_.start(DesktopLimits::isDesktop("KDE") ? askPlasma() : feel());
}

/// Whoever clicks there means the programs below until the pointer has left, and one that has
/// stayed since the notch closed means nothing.
Task<> StripWatch::look() {
    bool hasCome = false;
    const auto presses = watchPresses([&](bool) { hasCome = false; });
    milliseconds rested{};
    while (rested < untilItRests) {
        co_await clock_.pause(step);
        const bool isThere = strip_.contains(QCursor::pos());
        hasCome = hasCome || !isThere;
        rested = isThere && hasCome ? rested + step : 0ms;
    }
    const auto call = onRest_; // which ends this task
    call();
}

/// The user does something and then nothing for a while. What is done after a pause may be a click,
/// and another may follow.
Task<> StripWatch::calm() {
    const auto user = Presence::ofSystem();
    const milliseconds start = clock_.uptime() - 2 * step;
    milliseconds patience = untilItRests, idle{};
    do {
        co_await clock_.pause(step);
        const milliseconds before = std::exchange(idle, user->sinceLastInput());
        if (idle < before)
            patience = untilAnotherClick;
    } while (idle < patience || clock_.uptime() - idle < start);
}

/// Wayland tells of the pointer only to the window that it is in.
Task<> StripWatch::feel() {
    co_await clock_.pause(step); // while Vebo starts, a click would come before the strip has gone
    Strip seen(strip_.adjusted(3, 0, -3, 0), Qt::black);
    seen.show();
    Strip feeler(strip_, Qt::transparent);
    while (co_await withTimeLimit(clock_, 300ms, feeler.touch()))
        co_await calm(); // who has seen it widen, and stayed, is there for something else
    do {
        co_await feeler.touch();
        co_await calm();
    } while (!co_await withTimeLimit(clock_, 1s, feeler.touch()));
    const auto call = onRest_; // which ends this task
    call();
}

Task<> StripWatch::askPlasma() {
    TaskSlot resting;
    co_await TopEdge::drawOnPlasma(strip_.adjusted(3, 0, -3, 0), [&](bool isThere) {
        resting.stop();
        if (isThere)
            resting.start(callOnceCalm());
    });
}

Task<> StripWatch::callOnceCalm() {
    co_await calm();
    const auto call = onRest_; // which ends this task
    call();
}

} // namespace vebo
