#pragma once

#include <QStringList>

/// English words of technology and the office that people say in any language.
namespace vebo::EnglishTerms {

/// Hints for a recogniser: the given ones, then these, each once whatever its case, up to a limit.
QStringList contextualStrings(const QStringList &extra, qsizetype limit);

} // namespace vebo::EnglishTerms
