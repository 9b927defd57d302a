#pragma once

#include "base/clock.h"
#include "brains/chat_message.h"
#include "brains/online/token_usage.h"

/// The way of chatting that all online providers understand.
namespace vebo::OpenAIProtocol {

QByteArray request(const QString &model, const QList<ChatMessage> &messages, int maxTokens,
                   double temperature);

/// What one line of a streamed answer says, often nothing.
struct Chunk {
    QString text;
    bool isThought = false; ///< the model thinks before it answers
    std::optional<TokenUsage> usage;
    QString error;
    bool isLast = false;   ///< the model has ended: "[DONE]", or a reason for finishing
    bool isCutOff = false; ///< not by itself: its tokens ran out, or the provider stopped it

    bool operator==(const Chunk &) const = default;
};
Chunk parse(const QByteArray &line);

/// The models in a provider's list.
QStringList modelIDs(const QByteArray &body);

// What a refusal means

/// The sentence that a provider gives with it, in whatever form.
QString errorMessage(const QByteArray &body);

bool isKeyRejected(int status, const QString &message);

/// What the user must do on the provider's site, in the provider's words, or an empty text.
QString accountRequirement(int status, const QString &message);

/// How long to wait, by the header "Retry-After".
std::optional<milliseconds> retryAfter(const QByteArray &header, const QDateTime &now);

} // namespace vebo::OpenAIProtocol
