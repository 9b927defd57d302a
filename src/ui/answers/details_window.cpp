#include "ui/answers/details_window.h"

#include <QGuiApplication>
#include <QQuickItem>

#include "model/app_model.h"
#include "model/state/stealth_state.h"
#include "platform/screens.h"

namespace vebo {

DetailsWindow::DetailsWindow(Overlays &overlays, AppModel &model)
    : model_(model)
    , window_(overlays, [](QQuickView &view) { view.setSource(content()); }) {
    window_.setClicks(OverlayWindow::Clicks::taken);
    window_.setSolid(26);
    connect(&model.stealth(), &StealthState::detailsChanged, this, &DetailsWindow::follow);
    connect(&fade_, &QVariantAnimation::valueChanged, this, [this](const QVariant &opacity) {
        if (view())
            view()->contentItem()->setOpacity(opacity.toDouble());
    });
    connect(&fade_, &QVariantAnimation::finished, this, [this] {
        if (!isShown_)
            window_.hide();
    });
}

QRectF DetailsWindow::frame(const NotchGeometry &notch, double freeHeight) {
    const double width = std::min(notch.screenFrame.width() - 80, 780.0);
    const double height = std::min(std::round(freeHeight * 0.62), 640.0);
    return {notch.centerX - width / 2, notch.top() - notch.notchSize.height() - 10 - height, width,
            height};
}

void DetailsWindow::follow() {
    if (std::exchange(isShown_, model_.stealth().details().has_value()) ==
        model_.stealth().details().has_value())
        return;
    if (!isShown_)
        return fadeTo(0, 120);
    const NotchGeometry notch = NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight());
    const QScreen *const screen = QGuiApplication::primaryScreen();
    window_.show(
        frame(notch, screen ? screen->availableSize().height() : notch.screenFrame.height()));
    if (view())
        view()->contentItem()->setOpacity(0);
    fadeTo(1, 180);
}

void DetailsWindow::fadeTo(double opacity, int milliseconds) {
    const double now = view() ? view()->contentItem()->opacity() : opacity;
    fade_.stop();
    fade_.setStartValue(now);
    fade_.setEndValue(opacity);
    fade_.setDuration(milliseconds);
    fade_.start();
}

} // namespace vebo
