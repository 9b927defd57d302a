#pragma once

#include <optional>

#include "platform/shown_text.h"

namespace vebo {

/// How far a chat application has got with its reply.
struct ReplyState {
    QString text;
    bool isGenerating = false;

    bool operator==(const ReplyState &) const = default;
};

namespace ReplyExtractor {

/// The reply to the prompt, out of all that the application's window shows; nothing when the prompt
/// isn't there.
std::optional<ReplyState> state(const std::vector<ShownText> &shown, const QString &prompt);

} // namespace ReplyExtractor

} // namespace vebo
