#pragma once

#include <optional>
#include <variant>

#include <QJsonArray>
#include <QJsonObject>

/// Reads what the `claude` program writes, one JSON object a line.
namespace vebo {

namespace claude {

struct SessionStarted {
    QString sessionID;
    bool operator==(const SessionStarted &) const = default;
};

/// A piece of an answer that is still being written.
struct TextDelta {
    QString text;
    bool operator==(const TextDelta &) const = default;
};

/// A finished part of an answer; its pieces may have come before.
struct AssistantText {
    QString text;
    bool operator==(const AssistantText &) const = default;
};

struct ToolUse {
    QString name;
    QString summary;
    std::optional<QString> file = {}; ///< on which it is used
    bool operator==(const ToolUse &) const = default;
};

struct ToolEnd {
    bool operator==(const ToolEnd &) const = default;
};

/// It asks whether it may use a tool.
struct ToolRequest {
    QString requestID;
    QString tool;
    QJsonObject input;
    QJsonArray suggestions; ///< what "always allow" could grant
    bool operator==(const ToolRequest &) const = default;
};

/// It asks for anything else.
struct ControlRequest {
    QString requestID;
    QString subtype;
    bool operator==(const ControlRequest &) const = default;
};

/// What runs in the background from now on.
struct BackgroundTasks {
    int subAgents = 0;
    int commands = 0;
    bool operator==(const BackgroundTasks &) const = default;
};

/// The model did not answer, and it tries again.
struct Retry {
    int attempt = 0;
    int attempts = 0;
    QString reason; ///< "429 rate limit"
    bool operator==(const Retry &) const = default;
};

/// A tool that it was not allowed to use.
struct Denial {
    QString toolName;
    QString summary;
    std::optional<QString> rule; ///< that would allow this and nothing else
    bool operator==(const Denial &) const = default;
};

struct Result {
    std::optional<QString> text;
    std::optional<QString> sessionID;
    bool isError = false;
    QList<Denial> denials;
    bool operator==(const Result &) const = default;
};

/// After a result: what the run has used since the result before.
struct Usage {
    qint64 inputTokens = 0;
    qint64 outputTokens = 0;
    std::optional<double> cost; ///< in dollars
    bool operator==(const Usage &) const = default;
};

} // namespace claude

using ClaudeStreamEvent =
    std::variant<claude::SessionStarted, claude::TextDelta, claude::AssistantText, claude::ToolUse,
                 claude::ToolEnd, claude::ToolRequest, claude::ControlRequest,
                 claude::BackgroundTasks, claude::Retry, claude::Result, claude::Usage>;

namespace ClaudeStreamParser {

/// What a line says, often nothing.
QList<ClaudeStreamEvent> parse(const QString &line);

/// In a few words what a tool is used on: a command, a file, a search text.
QString summarize(const QString &tool, const QJsonObject &input);

/// The last two parts of a path.
QString shortPath(const QString &path);

} // namespace ClaudeStreamParser

} // namespace vebo
