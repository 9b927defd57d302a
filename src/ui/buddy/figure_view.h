#pragma once

#include <QQuickPaintedItem>

#include "base/observable.h"
#include "ui/buddy/figure.h"

namespace vebo {

/// Draws a figure where its points are in the parent, and takes its place and size from it. The
/// lines have a dark edge, without which nobody would see them on a white page.
class FigureView : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT

    VEBO_OBSERVABLE(vebo::Figure, figure, setFigure, {})
    /// How much of each line is there, from 0 to 1. What is filled fades in meanwhile.
    VEBO_OBSERVABLE(double, drawn, setDrawn, 1)

public:
    explicit FigureView(QQuickItem *parent = nullptr);

    void paint(QPainter *painter) override;

    Q_SIGNAL void changed();

private:
    void fit();
};

} // namespace vebo
