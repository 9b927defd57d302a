/*
 * Shows the stage as an item of Qt Quick: each update composes a frame inside the scene graph
 * node, which then paints it. `refresh` runs the frame clock only while something moves.
 */
#include "ui/pet/pet_stage_view.h"

#include "ui/kit/painter_node.h"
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
    // Qt passes in the node returned last time, or null at first, so the cast relies on no other
    // type being returned here.
    auto *node = oldNode ? static_cast<StageNode *>(oldNode) : new StageNode(window());
    node->frame.compose(stage_, clock_.uptime(), window()->effectiveDevicePixelRatio());
    // The node stays the same object, so it has to be told that its picture is out of date.
    node->markDirty(QSGNode::DirtyMaterial);
    return node;
}

} // namespace vebo
