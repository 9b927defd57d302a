/*
 * Passes a skill's question about private text to the online brains, once it is known that one of
 * them may read it. Each way of failing has its own code and a line for the user.
 */
#include "assistant/brains/discreet_brains.h"

#include "assistant/brains/brains.h"

namespace vebo {

Task<Result<QString>> DiscreetBrains::ask(Question question) {
    // No online brain at all comes first: otherwise the user would be told that only a private one
    // is missing.
    if (!brains_.upper.isAvailable())
        co_return failure(Error::Code::notFound, Brains::noUpperBrainLine());
    if (!brains_.health().availability(false).hasPrivateBrain())
        co_return failure(Error::Code::refused, Brains::noPrivateBrainLine());
    // The check above only shows that a private brain exists. privateContent is what tells the
    // runner that this request is private.
    const auto answer =
        co_await brains_.upper.runner().run({.lane = question.lane,
                                             .system = question.system,
                                             .messages = {{.content = question.request}},
                                             .maxTokens = question.maxTokens,
                                             .timeout = question.timeout,
                                             .privateContent = true});
    if (!answer)
        co_return failure(Error::Code::unavailable, Brains::noAnswerLine());
    co_return answer->text.trimmed();
}

} // namespace vebo
