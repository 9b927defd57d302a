#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "base/text.h"
#include "brains/chat_message.h"
#include "brains/online/provider_credential.h"
#include "brains/online/token_usage.h"

namespace vebo {

class ProviderHttp;
struct CLIBrainSpec;

/// The answer of an online brain.
struct UpperReply {
    QString text;
    std::optional<TokenUsage> usage; ///< when it was told
    bool isCutOff = false;           ///< it was longer than it may be, and its end is missing

    bool operator==(const UpperReply &) const = default;
};

/// Why an online brain gave no answer.
struct UpperError {
    enum class Kind {
        http,    ///< the provider refused, with a status
        blocked, ///< only the user can clear it: a program isn't installed or signed in
        failed,  ///< it answered, but not with a whole answer
        silent,  ///< no connection, or no word for too long
    };

    Kind kind = Kind::failed;
    QString message; ///< may be the provider's own words, which may repeat a key or a question
    int status = 0;  ///< of `http`, like the next one, and 401 of a program that isn't signed in
    std::optional<milliseconds> retryAfter;

    bool operator==(const UpperError &) const = default;
};

inline std::unexpected<UpperError> upperFailure(UpperError::Kind kind, const QString &message) {
    return std::unexpected(UpperError{kind, message});
}

using UpperResult = std::expected<UpperReply, UpperError>;

/// Takes pieces of an answer while it is being written.
using TextHandler = std::function<void(const QString &)>;

/// One way to ask an online brain. The messages end with the one to answer. `onText` gets the
/// answer in pieces, or whole, and an empty text with each other sign of life, such as a thought.
using UpperBackend = std::function<Task<UpperResult>(QString system, QList<ChatMessage> messages,
                                                     int maxTokens, TextHandler onText)>;

/// Asks a model of an online provider.
UpperBackend openAIBackend(ProviderHttp &http, const QString &providerID, const QString &model,
                           const ProviderCredential &credential);

// The command-line programs that answer with the user's own subscription. Each is started for each
// question.

UpperBackend claudeBackend(const QString &model, Language language);
UpperBackend codexBackend(const QString &model, const QString &effort, Language language);
UpperBackend cliBackend(const CLIBrainSpec &spec, const QString &model, Language language);

} // namespace vebo
