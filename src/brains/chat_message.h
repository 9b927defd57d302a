#pragma once

#include <QStringList>

namespace vebo {

/// A tool that a language model asks for.
struct ToolCall {
    QString name;
    QString argumentsJSON = "{}"; ///< compact, with sorted keys

    bool operator==(const ToolCall &) const = default;
};

/// One message of a conversation with a language model.
struct ChatMessage {
    enum class Role { system, user, assistant, tool };

    Role role = Role::user;
    QString content;
    QList<ToolCall> toolCalls; ///< of an assistant's message
    QStringList images;        ///< JPEG pictures in base64
    /// In place of the content for those who may keep it; empty: the same.
    QString openContent = {};

    bool operator==(const ChatMessage &) const = default;
};

/// What a model has read in a conversation, and may quote.
inline QString textsOf(const QList<ChatMessage> &messages) {
    QString texts;
    for (const ChatMessage &message : messages)
        if (message.role != ChatMessage::Role::system)
            texts += message.content + '\n';
    return texts;
}

} // namespace vebo
