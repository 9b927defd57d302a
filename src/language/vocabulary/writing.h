#pragma once

#include "language/vocabulary/phrase.h"

/// Facts to remember.
namespace vebo::V {

// clang-format off

inline constexpr Phrase allFacts[] = {
    "tutto", "tutto quanto", "tutto di me", "tutto su di me", "tutto quello che sai di me",
    "tutto quello che sai su di me", "everything", "all", "all of it", "everything about me",
    "all about me", "everything you know about me", "all you know about me",
};

// clang-format on

} // namespace vebo::V
