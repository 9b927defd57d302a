#pragma once

#include <QImage>

namespace vebo {

/// Everything that the pen can draw, in the very strokes that it makes.
QImage silhouetteSheet();

} // namespace vebo
