#include "ui/pet/pet_stage_window.h"

#include "ui/kit/painter_node.h"
#include "ui/pet/pet_stage_controller.h"
#include "ui/pet/pet_stage_frame.h"

namespace vebo {

namespace {

class StageNode : public PainterNode {
public:
    using PainterNode::PainterNode;

    PetStageFrame frame;

private:
    void paint(QPainter &painter) override { frame.paint(painter); }
    QRectF rect() const override { return frame.area().toAlignedRect(); }
};

} // namespace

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
    if (stage_.moves())
        frames_.start();
    else
        frames_.stop();
    update();
}

QSGNode *PetStageView::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    auto *node = oldNode ? static_cast<StageNode *>(oldNode) : new StageNode(window());
    node->frame.compose(stage_, clock_.uptime(), window()->effectiveDevicePixelRatio());
    node->markDirty(QSGNode::DirtyMaterial);
    return node;
}

PetStageWindow::PetStageWindow(PetStageController &controller, Clock &clock, Overlays &overlays)
    : controller_(controller)
    , clock_(clock)
    , window_(overlays, [this](QQuickView &view) {
        content_ = new PetStageView(controller_.stage(), clock_, view.contentItem());
    }) {
    connect(&controller, &PetStageController::stageChanged, this, &PetStageWindow::follow);
}

void PetStageWindow::follow() {
    if (controller_.stage().isEmpty()) {
        hiding_ = clock_.after(120ms, [this] { window_.hide(); }); // unless another scene follows
    } else {
        hiding_.reset();
        const QSizeF size = PetStageModel::canvas;
        const NotchGeometry &notch = controller_.geometry();
        window_.show(
            {QPointF(notch.centerX - size.width() / 2, notch.top() - size.height()), size});
    }
    if (content_)
        content_->refresh();
}

} // namespace vebo
