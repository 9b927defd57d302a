#pragma once

#include <QColor>

namespace vebo {

/// The colour that looks as if it were this part of the way from one to the other.
QColor mixColors(const QColor &from, const QColor &to, double part);

} // namespace vebo
