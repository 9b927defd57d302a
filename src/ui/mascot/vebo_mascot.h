#pragma once

#include <QQuickItem>

#include "base/observable.h"
#include "ui/kit/frame_clock.h"

namespace vebo {

/// A mascot, moving for as long as it is visible. Its dust may fly a little beyond its edges.
class VeboMascot : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

    VEBO_OBSERVABLE(QString, kind, setKind, "vebo")
    VEBO_OBSERVABLE(QString, mood, setMood, "idle")
    /// The name of the MascotBrain that answers, if any.
    VEBO_OBSERVABLE(QVariant, brain, setBrain, {})
    /// The second of its movement at which it stands still, if any.
    VEBO_OBSERVABLE(QVariant, frozenAt, setFrozenAt, {})

public:
    VeboMascot();

    QColor tint() const;
    bool isMoving() const { return clock_.isRunning(); }

    Q_SIGNAL void changed();

protected:
    void itemChange(ItemChange change, const ItemChangeData &data) override;
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override;
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;

private:
    void refresh();
    void follow();
    QImage picture(double margin) const;

    FrameClock clock_;
    unsigned frame_ = 0;
};

} // namespace vebo
