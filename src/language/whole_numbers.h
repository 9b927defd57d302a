#pragma once

#include <QStringList>

/// "0039 333-12" is one number, however it is written.
namespace vebo::WholeNumbers {

/// The text with its numbers in one piece each
QString joined(QString text);
/// Their digits
QStringList in(const QString &text);

} // namespace vebo::WholeNumbers
