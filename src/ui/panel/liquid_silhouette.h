#pragma once

#include <QQuickItem>
#include <QTimer>

#include "ui/panel/liquid_outline.h"

namespace vebo {

/// The black shape of the notch, centred on the item and hanging from its top. It draws one moment;
/// SprungLayout makes it flow.
class LiquidSilhouette : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::NotchLayout layout READ layout WRITE setLayout)

public:
    explicit LiquidSilhouette(QQuickItem *parent = nullptr);

    const NotchLayout &layout() const { return layout_; }
    void setLayout(const NotchLayout &layout);

    /// Comes with each frame in which the shape has changed.
    Q_SIGNAL void outlineChanged(const QPainterPath &outline);

private:
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override;

    NotchLayout layout_;
    LiquidOutline outline_;
    QRectF reach_; ///< of all shapes since the last rest
    QTimer rest_;
};

} // namespace vebo
