/*
 * Paints each drawing subject as outlines in a grid of nine columns, with its symbol written
 * below.
 */
#include "developer/pages/sheets.h"

#include <QPainter>

#include "language/drawing_subjects.h"
#include "screen/draw/silhouettes.h"

namespace vebo {

QImage silhouetteSheet() {
    constexpr int columns = 9, side = 200;
    const QStringList symbols = DrawingSubjects::symbols();
    // Rounds up, so that a last row that isn't full still gets its place: 10 symbols make 2 rows.
    const int rows = (int(symbols.size()) + columns - 1) / columns;
    QImage sheet(columns * side, rows * side, QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    painter.setRenderHint(QPainter::Antialiasing);
    for (int index = 0; const QString &symbol : symbols) {
        const QRect cell(index % columns * side, index / columns * side, side, side);
        // Stretches the unit square to 184 pixels, with 8 free at either side and 16 at the
        // bottom, where the symbol is written.
        const QTransform toCell(0.92 * side, 0, 0, 0.92 * side, cell.x() + 0.04 * side, cell.y());
        for (const QPolygonF &stroke : silhouette(symbol))
            painter.drawPolygon(toCell.map(stroke));
        painter.drawText(cell, Qt::AlignHCenter | Qt::AlignBottom, symbol);
        ++index;
    }
    return sheet;
}

} // namespace vebo
