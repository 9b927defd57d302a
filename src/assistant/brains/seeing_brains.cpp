/*
 * Passes a question about a picture either to the upper brains or to the one on this computer, and
 * a plain prompt to the local one alone. The upper way sends a single message in the vision lane
 * and returns the answer with the key of the target that gave it. The local way takes the earlier
 * questions and answers along. An empty optional means that there is no answer.
 */
#include "assistant/brains/seeing_brains.h"

#include "assistant/brains/brains.h"

namespace vebo {

Task<std::optional<VisionBrains::OnlineAnswer>> SeeingBrains::askOnline(VisionQuestion question) {
    if (!brains_.upper.isAvailable())
        co_return std::nullopt;
    const auto answer = co_await brains_.upper.runner().run(
        {.lane = Lane::vision,
         .system = question.system,
         .messages = {{.content = question.request, .images = {question.image}}},
         .maxTokens = question.maxTokens,
         .paidOnly = question.paidOnly,
         .timeout = question.timeout,
         .privateContent = true});
    if (!answer)
        co_return std::nullopt;
    const BrainTarget &target = answer->target;
    // Even here the runner may have settled on a local target. That one has no provider to name,
    // so the last field stays empty.
    co_return OnlineAnswer{answer->text, target.key(),
                           target.kind == BrainTarget::Kind::local
                               ? std::nullopt
                               : std::optional(target.providerKey())};
}

Task<std::optional<QString>> SeeingBrains::askLocal(VisionQuestion question) {
    QList<ChatMessage> earlier;
    // Each pair becomes two messages, the user's words first, so that the talk keeps its order.
    for (const auto &[asked, answered] : question.earlier)
        earlier << ChatMessage{.content = asked}
                << ChatMessage{.role = ChatMessage::Role::assistant, .content = answered};
    if (!brains_.local.isReady()) // it may have been installed meanwhile
        co_await brains_.checkLocal();
    co_return co_await brains_.local.see({.image = question.image,
                                          .system = question.system,
                                          .request = question.request,
                                          .earlier = earlier,
                                          .maxTokens = question.maxTokens});
}

Task<std::optional<QString>> SeeingBrains::complete(QString prompt, int maxTokens) {
    return brains_.local.complete(std::move(prompt), maxTokens);
}

} // namespace vebo
