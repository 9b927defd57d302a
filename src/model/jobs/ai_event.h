#pragma once

#include <variant>

#include "base/json_values.h"
#include "model/jobs/permission_request.h"

/// The cases of AIEvent.
namespace vebo::ai {

struct Started {
    std::optional<QString> sessionID; ///< by which a later run can go on with this conversation
    bool operator==(const Started &) const = default;
};

/// A piece of the answer that is being written.
struct TextDelta {
    QString text;
    bool operator==(const TextDelta &) const = default;
};

/// All that is written so far of an answer that can only be read whole.
struct StreamText {
    QString text;
    bool operator==(const StreamText &) const = default;
};

/// A finished message. It takes the place of the pieces that came before it.
struct Text {
    QString text;
    bool operator==(const Text &) const = default;
};

/// The agent uses a tool.
struct Tool {
    QString name;
    QString detail;         ///< one line: a command, a file, a search text
    QStringList files = {}; ///< all that it is used on, where it names them
    bool operator==(const Tool &) const = default;
};

/// A tool has done its work, and leaves nothing running.
struct ToolEnd {
    bool operator==(const ToolEnd &) const = default;
};

/// Something that the user should know.
struct Note {
    QString text;
    bool isSpoken = false; ///< also when nobody looks
    bool operator==(const Note &) const = default;
};

/// An answer while a command that the agent has started still runs. When that ends, the agent goes
/// on.
struct Answer {
    std::optional<QString> text;
    bool operator==(const Answer &) const = default;
};

struct Finished {
    std::optional<QString> result; ///< the final answer
    std::optional<QString> sessionID;
    bool operator==(const Finished &) const = default;
};

/// The run did not reach its goal, or was cancelled.
struct Failed {
    QString message; ///< for the user
    bool operator==(const Failed &) const = default;
};

} // namespace vebo::ai

namespace vebo {

/// What a run has used. It may come after the end of the run.
struct JobUsage {
    qint64 inputTokens = 0;
    qint64 outputTokens = 0;
    std::optional<double> costUSD;

    bool operator==(const JobUsage &) const = default;
};

/// How much an agent's subscription still allows.
struct UsageLimit {
    QString agent; ///< its name for the user
    int usedPercent = 0;
    int windowMinutes = 0;
    std::optional<QDateTime> resetsAt;

    bool operator==(const UsageLimit &) const = default;

    static constexpr auto json = std::tuple(JsonMember{"agent", &UsageLimit::agent},
                                            JsonMember{"usedPercent", &UsageLimit::usedPercent},
                                            JsonMember{"windowMinutes", &UsageLimit::windowMinutes},
                                            JsonMember{"resetsAt", &UsageLimit::resetsAt});
};

/// What a run of an agent reports.
using AIEvent = std::variant<ai::Started, ai::TextDelta, ai::StreamText, ai::Text, ai::Tool,
                             ai::ToolEnd, ai::Note, PermissionRequest, ai::Answer, ai::Finished,
                             ai::Failed, JobUsage, UsageLimit>;

} // namespace vebo
