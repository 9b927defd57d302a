#pragma once

#include <QColor>
#include <QFont>
#include <QPainter>

namespace vebo {

/// How a symbol looks beside text: its size and weight are those of the text.
struct SymbolStyle {
    double size = 12;
    int weight = QFont::Normal;
    QColor color = Qt::white;
};

/// The symbol as a transparent picture that just holds it, whole points wide and high. A name
/// without a drawing gives a dot.
QImage symbolPicture(const QString &name, const SymbolStyle &style, double pixelRatio);

/// Draws that picture around a point.
void drawSymbol(QPainter &painter, const QString &name, const SymbolStyle &style, QPointF middle);

/// The size of that picture in points.
QSize symbolSize(const QString &name, const SymbolStyle &style);

} // namespace vebo
