#pragma once

#include <QStringList>

/// "0039 333-12" is one number, however it is written.
namespace vebo::WholeNumbers {

/// Of three or more digits, which may be a code, and which stand nowhere in what is known.
QStringList codesIn(const QString &text, const QString &known);

} // namespace vebo::WholeNumbers
