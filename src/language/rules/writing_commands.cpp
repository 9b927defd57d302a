#include "language/rules/rules.h"
#include "language/vocabulary/writing.h"

namespace vebo::rules {

Match memoryCommand(const Words &core, const ParseContext & /*context*/) {
    if (const Words fact = core.after(V::rememberPrefixes))
        return intent::Remember{fact.written()};
    if (const Words fact = core.after(V::forgetPrefixes))
        return intent::Forget{fact.written()};
    return std::nullopt;
}

/// Text to type. A "grazie" at its end belongs to it, unlike in other requests.
Match dictationCommand(const Words &core, const ParseContext & /*context*/) {
    const Words request = core.toEndOfRequest();
    if (const Words text = request.after(V::dictateVerbs))
        return intent::Write{text.written()};
    if (const Words text = request.after(V::writeVerbs);
        text && !isOneOf(text[0], V::composeStarters) &&
        !text.first(std::min(text.count(), 3)).containsAnyOf(V::composedTexts))
        return intent::Write{text.written()};
    return std::nullopt;
}

Match noteCommand(const Words &core, const ParseContext & /*context*/) {
    if (const Words name = core.after(V::shortcutPrefixes))
        return intent::RunShortcut{name.written()};
    if (const Words text = core.after(V::notePrefixes))
        return intent::Note{text.written()};
    return std::nullopt;
}

} // namespace vebo::rules
