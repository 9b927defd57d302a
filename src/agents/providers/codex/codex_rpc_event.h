#pragma once

#include <QJsonObject>

#include "model/jobs/ai_event.h"

namespace vebo {

/// The id of a request of the agent, which its answer must repeat as it came.
using RPCID = std::variant<qint64, QString>;

/// Something that Codex asks to be allowed.
struct CodexApproval {
    enum class Kind { command, fileChange, permissions };

    RPCID id;
    Kind kind = Kind::command;
    QString summary;
    std::optional<QString> detail;
    std::optional<QString> itemID; ///< under which its file changes were announced
    bool legacy = false;           ///< asked by an older method, whose answers have other words
    QJsonObject requested;         ///< the permissions, which are granted back unchanged
    QStringList paths;             ///< of all files that it would touch, as far as they are told
    QString folder = {};           ///< in which the command would run, when it is told

    bool operator==(const CodexApproval &) const = default;
};

namespace codex {

/// The answer to a request of Vebo.
struct Response {
    qint64 id = 0;
    std::optional<QString> threadID;
    QString turnID;
    QStringList models; ///< the default one first
    std::optional<QString> error;
    bool operator==(const Response &) const = default;
};

/// Questions for the user.
struct UserInput {
    /// Absent when they came in a message, after which the agent goes on working. Then another turn
    /// delivers the answers.
    std::optional<RPCID> id;
    QList<AgentQuestion> questions;
    bool operator==(const UserInput &) const = default;
};

/// What an edit is about to do. Its approval may follow.
struct FileChanges {
    QString itemID;
    QString summary;
    QString detail;
    QStringList paths;
    bool operator==(const FileChanges &) const = default;
};

/// Any other request of the agent.
struct Request {
    RPCID id;
    QString method;
    bool operator==(const Request &) const = default;
};

struct Usage {
    QString turnID;
    JobUsage total; ///< of the whole thread
    JobUsage last;  ///< by which that has just grown
    bool operator==(const Usage &) const = default;
};

struct TurnCompleted {
    QString turnID;
    std::optional<QString> error;
    bool operator==(const TurnCompleted &) const = default;
};

} // namespace codex

/// What `codex app-server` says. An AIEvent is for the user as it is.
using CodexRPCEvent =
    std::variant<AIEvent, CodexApproval, codex::Response, codex::UserInput, codex::FileChanges,
                 codex::Request, codex::Usage, codex::TurnCompleted>;

} // namespace vebo
