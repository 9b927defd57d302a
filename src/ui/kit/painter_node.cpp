#include "ui/kit/painter_node.h"

#include <QPainter>

#include "ui/kit/after_painter.h"

namespace vebo {

void PainterNode::render(const RenderState *state) {
    auto *painter = static_cast<QPainter *>(
        window_->rendererInterface()->getResource(window_, QSGRendererInterface::PainterResource));
    if (!painter)
        return;
    painter->save();
    painter->setClipRegion(*state->clipRegion()); // in the window's coordinates
    painter->setTransform(matrix()->toTransform());
    painter->setOpacity(inheritedOpacity());
    painter->setRenderHint(QPainter::Antialiasing);
    paint(*painter);
    painter->restore();
    afterPainter();
}

} // namespace vebo
