/*
 * Matches short orders to the assistant itself: cancelling, dismissing, microphone, voice, status,
 * stealth, usage, the clock and git. assistantCommand() goes through the phrase lists in a fixed
 * order and returns the first match, so an earlier list wins where two hold the same phrase.
 * Questions about the clock and then git come last.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/conversation.h"

namespace vebo::rules {

/// "lascia stare", "never mind": nothing but words that wave off, and one that means it.
static bool isDismissal(const Words &words) {
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::dismissWords) && !isOneOf(words[i], V::dismissCores))
            return false;
    // Words that merely may go with a dismissal don't make one, and neither does an empty text.
    return words.containsAnyOf(V::dismissCores);
}

static Match clockQuestion(const Words &core) {
    // The assistant's name may stand before the question, and is dropped before comparing.
    const Words question = core[0] == "vebo" ? core.from(1) : core;
    if (question.isOneOf(V::clockTime))
        return intent::Clock{ClockQuestion::time};
    if (question.isOneOf(V::clockDate))
        return intent::Clock{ClockQuestion::date};
    return std::nullopt;
}

static Match gitCommand(const Words &core) {
    if (core.isOneOf(V::gitSummary))
        return intent::Git{GitCommand::summary};
    if (core.isOneOf(V::gitShow))
        return intent::Git{GitCommand::show};
    if (core.isOneOf(V::gitCommit))
        return intent::Git{GitCommand::commit};
    if (core.isOneOf(V::gitPush))
        return intent::Git{GitCommand::push};
    if (core.isOneOf(V::gitPr))
        return intent::Git{GitCommand::pr};
    if (core.isOneOf(V::gitMerge))
        return intent::Git{GitCommand::merge};
    return std::nullopt;
}

Match assistantCommand(const Words &core, const ParseContext & /*context*/) {
    // Nothing but words for the jobs may follow, so a request that names something further falls
    // through to the tests below.
    if (core.prefix(V::cancelAll) && !core.from(core.prefix(V::cancelAll)).skip(V::allJobs))
        return intent::CancelAll{};
    if (core.isOneOf(V::cancel))
        return intent::Cancel{};
    if (core.isOneOf(V::notTalkingToYou) || isDismissal(core))
        return intent::Dismiss{};
    if (core.isOneOf(V::micOff))
        return intent::WakeWord{false};
    if (core.isOneOf(V::micOn))
        return intent::WakeWord{true};
    // True means silent here, whereas for the wake word above true means listening.
    if (core.isOneOf(V::voiceOff))
        return intent::MuteVoice{true};
    if (core.isOneOf(V::voiceOn))
        return intent::MuteVoice{false};
    if (core.isOneOf(V::status))
        return intent::Status{};
    if (core.isOneOf(V::stealthOn))
        return intent::Stealth{true};
    if (core.isOneOf(V::stealthOff))
        return intent::Stealth{false};
    // The topic is open text, so it is kept as it was written.
    if (const Words topic = core.after(V::topicPrefixes))
        return intent::StealthTopic{topic.written()};
    if (core.isOneOf(V::usage))
        return intent::Usage{};
    if (Match question = clockQuestion(core))
        return question;
    return gitCommand(core);
}

} // namespace vebo::rules
