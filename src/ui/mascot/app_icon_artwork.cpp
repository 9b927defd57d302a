/*
 * Paints the application icon from back to front into one transparent image: shadow, tile, then
 * mascot. The helpers share the tile's geometry, and the mascot is drawn at a fixed time, so the
 * picture does not depend on when it is made.
 */
#include "ui/mascot/app_icon_artwork.h"

#include <cmath>

#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/mascot/mascot_frame.h"

namespace vebo {

static constexpr double side = 1024;
static constexpr QRectF tile(100, 100, 824, 824);
static constexpr double cornerRadius = 185;

/// A soft shadow as rings of growing darkness from outside to inside.
static void paintShadow(QPainter &painter) {
    // The rings run from 14 pixels outside the box to 14 inside it. The error function gives
    // shares of about 0.02, 0.5 at the edge and 0.98.
    constexpr double reach = 14;
    const QRectF box = tile.translated(0, 10);
    // Each smaller shape replaces what lies under it; blended, the layers would add up and grow
    // too dark.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (double inset = -reach; inset <= reach; ++inset) {
        const double share = (1 + std::erf(inset / (reach / 2 * M_SQRT2))) / 2;
        painter.fillPath(
            continuousRectangle(box.adjusted(inset, inset, -inset, -inset), cornerRadius - inset),
            Colors::black(0.45 * share));
    }
    // The tile's faint white edge has to blend with what is below it, not replace it.
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

static void paintTile(QPainter &painter) {
    const QPainterPath shape = continuousRectangle(tile, cornerRadius);
    QLinearGradient night(tile.topLeft(), tile.bottomLeft());
    night.setColorAt(0, QColor(35, 35, 43));
    night.setColorAt(1, QColor(5, 5, 7));
    painter.fillPath(shape, night);
    painter.strokePath(shape, QPen(Colors::white(0.08), 3));
}

QImage appIconArtwork() {
    QImage picture(side, side, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    paintShadow(painter);
    paintTile(painter);

    constexpr double mascot = 690;
    // Centres the box at 167 pixels from the left, and 6 lower than centred from the top.
    painter.translate((side - mascot) / 2, (side - mascot) / 2 + 6);
    paintMascot(painter, MascotKind::vebo, {.size = {mascot, mascot}, .time = 1});
    return picture;
}

} // namespace vebo
