/*
 * Builds a readable list from separate texts, for Italian or English sentences.
 */
#pragma once

#include <QStringList>

#include "base/text.h"

namespace vebo {

/// "one, two and three"
inline QString enumeration(QStringList parts, Language language,
                           const Text &last = {" e ", " and "}) {
    // value(0) gives an empty text for an empty list, where indexing would not be allowed.
    if (parts.size() < 2)
        return parts.value(0);
    // Shortens the function's own copy, so that join() sees only the others: "one, two" + " and "
    // + "three".
    const QString final = parts.takeLast();
    return parts.join(", ") + last.in(language) + final;
}

} // namespace vebo
