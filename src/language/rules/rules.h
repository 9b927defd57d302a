#pragma once

#include <optional>

#include "language/sentences/sentence.h"

/// The rules of the intent parser, one family a file. Each gets the words of a request without the
/// polite ones around them and answers with an intent or nothing; IntentParser has their order.
namespace vebo::rules {

using sentences::Match;
using sentences::unlessEmpty;

/// For what Vebo can't do at once.
inline Intent askBrains(const Words &words) {
    return intent::Ask{std::nullopt, words.written(), std::nullopt, false};
}

Match agentCommand(const Words &core, const ParseContext &context);

} // namespace vebo::rules
