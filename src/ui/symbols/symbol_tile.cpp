/*
 * Fills a rounded rectangle with a gradient that runs from a lighter shade at the top to the plain
 * colour below.
 */
#include "ui/symbols/symbol_tile.h"

#include <QPainter>

#include "ui/kit/continuous_rectangle.h"

namespace vebo {

void SymbolTile::paint(QPainter *painter) {
    QLinearGradient light(0, 0, 0, height());
    light.setColorAt(0, color_.lighter(118));
    light.setColorAt(1, color_);
    painter->setRenderHint(QPainter::Antialiasing);
    painter->fillPath(continuousRectangle(boundingRect(), 7), light);
}

} // namespace vebo
