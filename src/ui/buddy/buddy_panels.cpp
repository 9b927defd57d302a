#include "ui/buddy/buddy_panels.h"

#include "model/buddy/buddy_controller.h"
#include "ui/buddy/buddy_view_model.h"

namespace vebo {

BuddyPanels::BuddyPanels(BuddyController &buddy, Clock &clock, Overlays &overlays, Screens &screens)
    : buddy_(buddy)
    , clock_(clock)
    , overlays_(overlays)
    , frames_([&buddy] { buddy.advance(); }) {
    for (const auto signal : {&BuddyModel::phaseChanged, &BuddyModel::marksChanged,
                              &BuddyModel::tapsChanged, &BuddyModel::capturingStrokeChanged})
        connect(&buddy.model(), signal, this, &BuddyPanels::follow);
    // One change of the screens comes as many signals.
    connect(&screens, &Screens::changed, &rebuilding_, qOverload<>(&QTimer::start));
    rebuilding_.setSingleShot(true);
    rebuilding_.callOnTimeout([this] {
        panels_.clear();
        follow();
    });
}

QQuickView *BuddyPanels::mainView() const {
    return panels_.empty() ? nullptr : panels_.front().window.view();
}

void BuddyPanels::fill(QQuickView &view, BuddyController &buddy, const QRectF &screen) {
    auto *content = new BuddyViewModel(buddy.model(), screen, buddy.notch(), &view);
    view.setInitialProperties({{"buddy", QVariant::fromValue(content)}});
    view.setSource(QUrl("qrc:/Vebo/buddy/BuddyOverlayView.qml"));
}

void BuddyPanels::follow() {
    const BuddyModel &state = buddy_.model();
    frames_.setRunning(state.isOut());
    if (state.isSeen()) {
        removal_.reset();
        show();
    } else if (!panels_.empty()) { // once everything has faded
        removal_ = clock_.after(700ms, [this] { panels_.clear(); });
    }
    for (Panel &panel : panels_)
        panel.window.setClicks(state.capturingStroke() ? OverlayWindow::Clicks::taken
                                                       : OverlayWindow::Clicks::passThrough);
}

void BuddyPanels::show() {
    if (panels_.empty()) {
        for (const QRectF &screen : Screens::frames())
            panels_.emplace_back(screen, overlays_,
                                 [this, screen](QQuickView &view) { fill(view, buddy_, screen); });
    }
    for (Panel &panel : panels_)
        panel.window.show(panel.screen);
}

} // namespace vebo
