#pragma once

#include "screen/perceive/screen_look.h"

namespace vebo::MarkRenderer {

/// The picture, no larger than `maxSide`, with a numbered box round each element: rose for a
/// control, blue for text.
QImage render(const QList<UIControl> &elements, const QImage &picture, const QRectF &display,
              int maxSide);

} // namespace vebo::MarkRenderer
