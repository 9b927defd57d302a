#pragma once

#include "base/clock.h"
#include "model/notch/notch_geometry.h"
#include "ui/overlay/overlay_window.h"

namespace vebo {

class AppModel;

/// The window under the notch that is there while the model has `details`.
class DetailsWindow : public QObject {
public:
    DetailsWindow(Overlays &overlays, AppModel &model);

    /// `freeHeight` is what panels and docks leave of the screen.
    static QRectF frame(const NotchGeometry &notch, double freeHeight);
    static QUrl content() { return QUrl("qrc:/Vebo/answers/DetailsView.qml"); }

    /// Absent while it isn't on the screen.
    QQuickView *view() const { return window_.view(); }

private:
    void follow();

    AppModel &model_;
    OverlayWindow window_;
    DelayedCall hiding_; ///< since the details have gone
};

} // namespace vebo
