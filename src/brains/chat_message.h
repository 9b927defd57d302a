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

    bool operator==(const ChatMessage &) const = default;
};

} // namespace vebo
