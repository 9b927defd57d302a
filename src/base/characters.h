#pragma once

#include <QString>
#include <QStringList>

class QRegularExpression;

/// Text counted and cut the way people count: a letter with its accents, or an emoji made of
/// several code points, is one character and is never cut in two.
namespace vebo {

QStringList characters(const QString &text);
qsizetype characterCount(const QString &text);
QString firstCharacters(const QString &text, qsizetype count);
QString lastCharacters(const QString &text, qsizetype count);
/// The first characters with the mark behind them, or the whole text when it has no more.
QString shortened(const QString &text, qsizetype count, const QString &mark = "…");
QString capitalized(const QString &text);
/// Whatever begins a new line, also the characters that few programs use for it.
const QRegularExpression &anyLineBreak();

} // namespace vebo
