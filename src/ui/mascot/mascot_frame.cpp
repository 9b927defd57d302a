/*
 * Draws the dust ball mascot and sends each kind of mascot to its painter. The painters share one
 * signature, so a table can pick between them.
 */
#include "ui/mascot/mascot_frame.h"

#include <cmath>

#include "base/case_table.h"
#include "ui/mascot/dust_sphere.h"

namespace vebo {

void paintClassic(QPainter &painter, const MascotFrame &frame) {
    // Any mood but idle and sleeping makes the ball turn and breathe faster.
    const bool busy = frame.mood != MascotMood::idle && frame.mood != MascotMood::sleeping;
    const double breath = 1 + 0.06 * std::sin(frame.time * (busy ? 3.2 : 1.2));
    const DustSphere dust(frame.side(), breath * (frame.side() / 2 - 1.5), busy ? 1.6 : 0.35,
                          frame.time);
    painter.save();
    // Grains are placed from the middle of the ball, so the origin moves there.
    painter.translate(frame.size.width() / 2, frame.size.height() / 2);
    for (const DustSphere::Grain &grain : dust.grains())
        dust.drawGrain(painter, grain, Qt::white);
    painter.restore();
}

void paintMascot(QPainter &painter, MascotKind kind, const MascotFrame &frame) {
    static constexpr CaseTable<MascotKind, decltype(&paintOrb)> painters({
        {MascotKind::vebo, paintOrb},
        {MascotKind::scintilla, paintSpark},
        {MascotKind::mochi, paintMochi},
        {MascotKind::classic, paintClassic},
    });
    // A new kind needs its own row in this table.
    painters[kind](painter, frame);
}

} // namespace vebo
