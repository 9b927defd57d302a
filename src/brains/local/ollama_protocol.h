#pragma once

#include <QJsonObject>

#include "brains/chat_message.h"

/// What is said to the local model server and back.
namespace vebo {

struct OllamaRequest {
    QString model;
    QList<ChatMessage> messages;
    QList<QJsonObject> tools;
    QString keepAlive;            ///< how long the model then stays loaded: "30m"
    std::optional<int> maxTokens; ///< of the answer
};

/// A piece of the answer.
struct OllamaChunk {
    QString text;
    QList<ToolCall> calls;
    QString error;         ///< in the server's words
    bool isLast = false;   ///< without it the answer isn't whole
    bool isCutOff = false; ///< the model had no room to end it

    bool operator==(const OllamaChunk &) const = default;
};

namespace OllamaProtocol {

QByteArray chatRequest(const OllamaRequest &request);

/// An empty piece when the line makes no sense.
OllamaChunk parse(const QByteArray &line);

} // namespace OllamaProtocol
} // namespace vebo
