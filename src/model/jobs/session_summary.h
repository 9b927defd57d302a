#pragma once

#include <optional>
#include <QDateTime>
#include <QList>

#include "language/ai_target.h"

namespace vebo {

/// A past session of a coding agent.
struct SessionSummary {
    QString id;
    AITarget target = AITarget::claudeCode;
    QString cwd; ///< the working folder as the agent wrote it
    QString title;
    QDateTime updatedAt;
    std::optional<QString> file;

    bool operator==(const SessionSummary &) const = default;
};

/// One entry of a session's transcript.
struct SessionEntry {
    enum class Kind { user, assistant, tools };
    struct Tool {
        QString name;
        QString detail;
        bool operator==(const Tool &) const = default;
    };

    Kind kind = Kind::user;
    QString text;      ///< what the user or the agent wrote
    QList<Tool> tools; ///< the tools used one after the other

    bool operator==(const SessionEntry &) const = default;
};

/// The session on the conversation page.
struct OpenConversation {
    SessionSummary session;
    QString title;
    QList<SessionEntry> entries;
    bool loading = false;

    bool operator==(const OpenConversation &) const = default;
};

} // namespace vebo
