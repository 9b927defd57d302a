#include "ui/mascot/mascot_frame.h"

#include "base/case_table.h"

namespace vebo {

void paintMascot(QPainter &painter, MascotKind kind, const MascotFrame &frame) {
    static constexpr CaseTable<MascotKind, decltype(&paintOrb)> painters({
        {MascotKind::vebo, paintOrb},
        {MascotKind::scintilla, paintSpark},
        {MascotKind::mochi, paintMochi},
        {MascotKind::classic, paintClassic},
    });
    painters[kind](painter, frame);
}

} // namespace vebo
