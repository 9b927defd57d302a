/*
 * Keeps a window with the stage over the notch while there is something to show. A change in the
 * controller reaches `follow`, which shows or hides the window and has the view draw again; the
 * view composes its frame at the clock's present time.
 */
#include "ui/pet/pet_stage_window.h"

#include "ui/kit/painter_node.h"
#include "ui/pet/pet_stage_controller.h"

namespace vebo {

PetStageView::PetStageView(const PetStageModel &stage, const Clock &clock, QQuickItem *parent)
    : QQuickItem(parent)
    , stage_(stage)
    , clock_(clock) {
    setObjectName("petStage");
    setFlag(ItemHasContents);
    setSize(PetStageModel::canvas);
    refresh();
}

void PetStageView::refresh() {
    frames_.setRunning(stage_.moves());
    update();
}

QSGNode *PetStageView::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    frame_.compose(stage_, clock_.uptime(), window()->effectiveDevicePixelRatio());
    return PainterNode::show(*this, oldNode, frame_.area().toAlignedRect(),
                             [this](QPainter &painter) { frame_.paint(painter); });
}

PetStageWindow::PetStageWindow(PetStageController &controller, Clock &clock, Overlays &overlays)
    : controller_(controller)
    , clock_(clock)
    , window_(overlays, [this](QQuickView &view) {
        // Uses only members declared before `window_`, so they exist whenever this is called.
        content_ = new PetStageView(controller_.stage(), clock_, view.contentItem());
    }) {
    connect(&controller, &PetStageController::stageChanged, this, &PetStageWindow::follow);
}

void PetStageWindow::follow() {
    if (controller_.stage().isEmpty()) {
        // Until then the window stays and draws the empty stage.
        hiding_ = clock_.after(120ms, [this] { window_.hide(); }); // unless another scene follows
    } else {
        // Drops a pending hide, which would otherwise take away the new scene.
        hiding_.reset();
        const QSizeF size = PetStageModel::canvas;
        const NotchGeometry &notch = controller_.geometry();
        // A centre of 756 and a top of 982 give an origin of (336, 662), so the 320 points of
        // height end at the top.
        window_.show(
            {QPointF(notch.centerX - size.width() / 2, notch.top() - size.height()), size});
    }
    // Null before the window has made its view, and again once that item is deleted.
    if (content_)
        content_->refresh();
}

} // namespace vebo
