#pragma once

#include <QQuickItem>

#include "base/observable.h"
#include "ui/buddy/figure.h"

namespace vebo {

/// Draws a figure round its own origin, and has no size.
class FigureView : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

    VEBO_OBSERVABLE(vebo::Figure, figure, setFigure, {})
    /// The share of its pieces that is there, from 0 to 1.
    VEBO_OBSERVABLE(double, drawn, setDrawn, 1)

public:
    FigureView();

    Q_SIGNAL void changed();

protected:
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;
};

} // namespace vebo
