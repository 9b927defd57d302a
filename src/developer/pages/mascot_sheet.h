#pragma once

#include <QImage>

namespace vebo {

/// All mascots below each other, their moods side by side, each at a few times.
QImage mascotSheet(int side, double scale);

} // namespace vebo
