#include "ui/mascot/mascot_frame.h"

#include "ui/mascot/classic_painter.h"
#include "ui/mascot/mochi_painter.h"
#include "ui/mascot/orb_painter.h"
#include "ui/mascot/spark_painter.h"

namespace vebo {

void paintMascot(QPainter &painter, MascotKind kind, const MascotFrame &frame) {
    switch (kind) {
    case MascotKind::vebo:
        return OrbPainter::draw(painter, frame);
    case MascotKind::scintilla:
        return SparkPainter::draw(painter, frame);
    case MascotKind::mochi:
        return MochiPainter::draw(painter, frame);
    case MascotKind::classic:
        return ClassicPainter::draw(painter, frame);
    }
}

} // namespace vebo
