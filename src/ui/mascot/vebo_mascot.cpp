/*
 * Shows a mascot as a texture in the Qt Quick scene. A changed property leads to refresh, which
 * starts or stops the clock; its ticks reach follow, which asks for updates, and updatePaintNode
 * then paints a new picture.
 */
#include "ui/mascot/vebo_mascot.h"

#include <QQuickWindow>
#include <QSGImageNode>

#include "ui/mascot/mascot_frame.h"

namespace vebo {

VeboMascot::VeboMascot()
    : clock_([this] { follow(); }) {
    // Without this flag Qt Quick would not call updatePaintNode.
    setFlag(ItemHasContents);
    connect(this, &VeboMascot::changed, this, &VeboMascot::refresh);
}

QColor VeboMascot::tint() const {
    // An unknown mood name counts as idle.
    return mascotTint(enumFromName<MascotMood>(mood()).value_or(MascotMood::idle),
                      enumFromName<MascotBrain>(brain().toString()));
}

void VeboMascot::refresh() {
    clock_.setRunning(isVisible() && window() && !frozenAt().isValid());
    // Needed even when the clock stops, as a frozen mascot must still be painted once.
    update();
}

void VeboMascot::follow() {
    const bool isCalm = mood() == "idle" || mood() == "sleeping";
    if (++frame_ % 2 == 0 || !isCalm) // slow movements need but half of the frames
        update();
}

void VeboMascot::itemChange(ItemChange change, const ItemChangeData &data) {
    QQuickItem::itemChange(change, data);
    if (change == ItemVisibleHasChanged || change == ItemSceneChange ||
        change == ItemDevicePixelRatioHasChanged)
        refresh();
}

void VeboMascot::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    update();
}

QSGNode *VeboMascot::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    auto *node = static_cast<QSGImageNode *>(oldNode);
    if (size().isEmpty()) {
        delete node;
        return nullptr;
    }
    if (!node) {
        node = window()->createImageNode();
        // The node frees its old texture when it gets the next one; otherwise each picture would
        // leak.
        node->setOwnsTexture(true);
        node->setFiltering(QSGTexture::Linear);
    }
    // A 100 by 100 item gets 15 on each side, so picture and node both cover 130 by 130.
    const double margin = std::ceil(0.15 * std::min(width(), height()));
    node->setTexture(window()->createTextureFromImage(picture(margin)));
    node->setRect(boundingRect().marginsAdded({margin, margin, margin, margin}));
    return node;
}

QImage VeboMascot::picture(double margin) const {
    constexpr double start = 1; // at 0 all eyes blink
    const double scale = window()->effectiveDevicePixelRatio();
    const QSizeF area = size() + 2 * QSizeF(margin, margin);
    QImage image((area * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    // A new QImage holds undefined pixels.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(margin, margin);
    // A frozen time is used as it is, without the start offset.
    paintMascot(painter, enumFromName<MascotKind>(kind()).value_or(MascotKind::vebo),
                {.size = size(),
                 .time = frozenAt().isValid() ? frozenAt().toDouble() : start + clock_.now(),
                 .mood = enumFromName<MascotMood>(mood()).value_or(MascotMood::idle),
                 .tint = tint()});
    return image;
}

} // namespace vebo
