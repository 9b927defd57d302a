#pragma once

#include <QImage>

namespace vebo {

/// Whether the picture has an edge all around the words, with them in its middle. Programs that
/// tell nothing of their buttons show them all the same.
bool isButtonAround(const QRect &words, const QImage &picture);

} // namespace vebo
