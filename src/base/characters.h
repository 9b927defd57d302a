#pragma once

#include <QString>
#include <QStringList>

/// Text counted and cut the way people count: a letter with its accents, or an emoji made of
/// several code points, is one character and is never cut in two.
namespace vebo {

QStringList characters(const QString &text);
qsizetype characterCount(const QString &text);
QString firstCharacters(const QString &text, qsizetype count);
QString lastCharacters(const QString &text, qsizetype count);

} // namespace vebo
