#pragma once

#include <QPointer>

#include "ui/overlay/overlay_window.h"
#include "ui/pet/pet_stage_view.h"

namespace vebo {

class PetStageController;

/// Hangs the stage over the notch for as long as there is something on it.
class PetStageWindow : public QObject {
public:
    PetStageWindow(PetStageController &controller, Clock &clock, Overlays &overlays);

    /// Absent while it isn't on the screen.
    QQuickView *view() const { return window_.view(); }

private:
    void follow();

    PetStageController &controller_;
    Clock &clock_;
    QPointer<PetStageView> content_;
    OverlayWindow window_;
    DelayedCall hiding_;
};

} // namespace vebo
