#pragma once

#include <QPointer>
#include <QQuickItem>

#include "ui/kit/frame_clock.h"
#include "ui/overlay/overlay_window.h"
#include "ui/pet/pet_stage_frame.h"

namespace vebo {

/// Draws the stage: each frame while something moves on it, and else only when it changes.
class PetStageView : public QQuickItem {
public:
    PetStageView(const PetStageModel &stage, const Clock &clock, QQuickItem *parent);

    /// The stage has changed.
    void refresh();

protected:
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;

private:
    const PetStageModel &stage_;
    const Clock &clock_;
    PetStageFrame frame_;
    FrameClock frames_{[this] { update(); }};
};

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
