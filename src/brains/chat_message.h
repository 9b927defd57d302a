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

} // namespace vebo
