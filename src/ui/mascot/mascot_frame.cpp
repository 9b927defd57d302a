#include "ui/mascot/mascot_frame.h"

namespace vebo {

void paintMascot(QPainter &painter, MascotKind kind, const MascotFrame &frame) {
    switch (kind) {
    case MascotKind::vebo:
        return paintOrb(painter, frame);
    case MascotKind::scintilla:
        return paintSpark(painter, frame);
    case MascotKind::mochi:
        return paintMochi(painter, frame);
    case MascotKind::classic:
        return paintClassic(painter, frame);
    }
}

} // namespace vebo
