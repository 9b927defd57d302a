#pragma once

#include <QQuickItem>

namespace vebo {

/// Wipes out what lies beneath it in its window, in the shape of the closed notch: things seem to
/// pass behind that.
class NotchCutout : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit NotchCutout(QQuickItem *parent = nullptr);

protected:
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override;
};

} // namespace vebo
