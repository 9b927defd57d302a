#pragma once

#include <variant>

#include <QJsonObject>

#include "model/values/chat_message.h"

/// What is said to the local model server and back.
namespace vebo {

struct OllamaRequest {
    QString model;
    QList<ChatMessage> messages;
    QList<QJsonObject> tools;
    QString keepAlive; ///< how long the model then stays loaded: "30m"
    std::optional<int> maxTokens;
};

/// A piece of the answer.
namespace ollama {

// clang-format off
struct Text { QString text; bool operator==(const Text &) const = default; }; ///< never empty
struct Done { int promptTokens = 0; int answerTokens = 0; bool operator==(const Done &) const = default; };
struct Failed { QString message; bool operator==(const Failed &) const = default; };
// clang-format on

} // namespace ollama

using OllamaChunk = std::variant<ollama::Text, ToolCall, ollama::Done, ollama::Failed>;

namespace OllamaProtocol {

QByteArray chatRequest(const OllamaRequest &request);

/// What a line of the answer says; nothing when it makes no sense.
QList<OllamaChunk> parse(const QByteArray &line);

} // namespace OllamaProtocol
} // namespace vebo
