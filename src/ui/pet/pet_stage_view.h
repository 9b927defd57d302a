#pragma once

#include <QQuickItem>

#include "ui/kit/frame_clock.h"
#include "ui/pet/pet_stage_model.h"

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
    FrameClock frames_{[this] { update(); }};
};

} // namespace vebo
