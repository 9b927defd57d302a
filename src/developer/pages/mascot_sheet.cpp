/*
 * Draws a contact sheet of the mascots on black, with a row for each kind, a labelled block of
 * columns for each mood and, within a block, a column for each sample time.
 */
#include "developer/pages/sheets.h"

#include "base/enum_names.h"
#include "ui/mascot/mascot_frame.h"

namespace vebo {

QImage mascotSheet(int side, double scale) {
    constexpr std::array times{1., 1.35, 2.9};
    constexpr int label = 14;
    const int gap = side / 6;
    const int cell = side + gap;
    // The extra gap sets the blocks apart: with side 24, gap is 4, cell 28 and a block 3 × 28 + 4
    // = 88 wide.
    const int moodWidth = int(times.size()) * cell + gap;
    const QSize size(moodWidth * enumCount<MascotMood>, label + cell * enumCount<MascotKind>);

    QImage sheet((QSizeF(size) * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    sheet.setDevicePixelRatio(scale);
    sheet.fill(Qt::black);
    QPainter painter(&sheet);
    painter.setRenderHint(QPainter::Antialiasing);
    for (const MascotMood mood : enumValues<MascotMood>) {
        // The enum's value is the block's place, so the values have to run from 0 without holes to
        // fit the size computed above.
        const int left = gap + int(mood) * moodWidth;
        painter.setPen(Qt::gray);
        QFont font;
        font.setPixelSize(10);
        painter.setFont(font);
        painter.drawText(left, 10, enumName(mood));
        for (const MascotKind kind : enumValues<MascotKind>) {
            for (size_t column = 0; column < times.size(); ++column) {
                painter.save();
                painter.translate(left + int(column) * cell, label + int(kind) * cell);
                paintMascot(painter, kind,
                            {.size = QSizeF(side, side),
                             .time = times[column],
                             .mood = mood,
                             .tint = mascotTint(mood, MascotBrain::local)});
                painter.restore();
            }
        }
    }
    return sheet;
}

} // namespace vebo
