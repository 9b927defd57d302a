#pragma once

#include "language/sentences/patterns.h"

namespace vebo::sentences {

enum class Reading : uint8_t {
    whole,  ///< a question for the brains where free words don't say all that they mean
    likely, ///< they are taken as they stand
};

/// What a request means in which every word has its place.
std::optional<Intent> understand(const Words &request, const ParseContext &context,
                                 Reading reading = Reading::whole);

/// "Show the history of orto", "continue with the tests"
std::optional<Intent> aboutSessions(const Words &request, const ParseContext &context);

/// "Apri Firefox": to be tried last, since anything can be the name of a program.
std::optional<Intent> handleProgram(const Words &request, const ParseContext &context);

/// "Where are the margins", where the context has a control of that name.
std::optional<Intent> aboutControl(const Words &request, const ParseContext &context);

/// What it probably means when only its beginning is understood, and does no harm.
std::optional<Intent> guess(const Words &request, const ParseContext &context);

} // namespace vebo::sentences
