#include "ui/answers/details_window.h"

#include <QGuiApplication>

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
}

QRectF DetailsWindow::frame(const NotchGeometry &notch, double freeHeight) {
    const double width = std::min(notch.screenFrame.width() - 80, 780.0);
    const double height = std::min(std::round(freeHeight * 0.62), 640.0);
    return {notch.centerX - width / 2, notch.top() - notch.notchSize.height() - 10 - height, width,
            height};
}

void DetailsWindow::follow() {
    if (!model_.stealth().details()) {
        hiding_ = model_.clock().after(120ms, [this] { window_.hide(); }); // once it has faded
        return;
    }
    if (!std::exchange(hiding_, nullptr) && view())
        return;
    const NotchGeometry notch = NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight());
    const QScreen *const screen = QGuiApplication::primaryScreen();
    window_.show(
        frame(notch, screen ? screen->availableSize().height() : notch.screenFrame.height()));
}

} // namespace vebo
