#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "language/sentences/patterns.h"

namespace vebo::sentences {

/// Nothing when what stands in the slots makes no sense together: then other sentences are tried.
using Match = std::optional<Intent>;

/// What people say, as patterns (see Patterns), and what it means.
struct Sentence {
    std::string_view italian, english;
    Match (*meaning)(const Found &found);
};

using Sentences = std::span<const Sentence>;

/// The meaning of a sentence without slots.
template <auto intent>
Match is(const Found & /*found*/) {
    return intent;
}

/// For what a day or a time and a label say.
Match setAlarm(const Found &found);

/// Where the user lives.
Match homeCity(const Found &found);

inline std::optional<QString> unlessEmpty(const QString &text) {
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

// The areas, one file each. What Vebo does at once:
extern const Sentences media, music, writing, selection, screen, web, files, windows;
extern const Sentences programs; ///< tried last, since anything may be the name of one
extern const Sentences sound, computer, timers, clockQuestions, calendar, weather, assistant,
    agents;
/// All of them. Where two sentences fit, the first counts.
std::span<const Sentences> everything();

/// What agents and other models have talked about.
extern const Sentences sessions;

/// For the screen guide, if the program in front has what they name.
extern const Sentences controls;

/// What probably is meant when only the beginning is understood. None of it sends anything away,
/// deletes, types or ends anything.
extern const Sentences likely;

} // namespace vebo::sentences
