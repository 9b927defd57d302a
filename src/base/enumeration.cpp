/*
 * Joins texts with commas, and the final one with a word of the given language.
 */
#include "base/enumeration.h"

namespace vebo {

QString enumeration(QStringList parts, Language language, const Text &last) {
    if (parts.size() < 2)
        return parts.value(0);
    const QString final = parts.takeLast();
    return parts.join(", ") + last.in(language) + final;
}

} // namespace vebo
