#pragma once

#include <QString>

/// What recognisers make of breaths, clicks and chimes: a short word, often with full confidence.
namespace vebo::HeardCommand {

/// The text without such words at its ends.
QString withoutBreaths(const QString &text);

/// A single word of one syllable, or any few letters, may be no more than that.
bool isDoubtful(const QString &text);

} // namespace vebo::HeardCommand
