#pragma once

#include "language/ai_target.h"
#include "language/intent_values.h"
#include "model/actions/calendar_request.h"
#include "model/actions/computer_action.h"
#include "model/actions/file_request.h"
#include "model/actions/look_source.h"
#include "model/actions/memory_request.h"
#include "model/actions/orchestration_plan.h"
#include "model/actions/timer_request.h"

namespace vebo {

/// What can be asked about the coding agents' jobs.
enum class JobsAction { status, cancel, report };

/// The cases of BrainAction that have no type of their own.
namespace action {

// clang-format off
struct OpenApp { QString app; bool operator==(const OpenApp &) const = default; };
struct QuitApp { QString app; bool operator==(const QuitApp &) const = default; };
struct WebSearch { QString query; bool operator==(const WebSearch &) const = default; };
/// A song, an artist, a genre or a mood.
struct PlayMusic { QString query; bool operator==(const PlayMusic &) const = default; };
struct Calculate { QString expression; bool operator==(const Calculate &) const = default; };
/// Work for a coding agent or a chat application.
struct Delegate {
    std::optional<AITarget> agent;
    QString project; ///< its name, or empty
    QString session; ///< "new", "continue" or the identifier of one
    QString task;
    bool operator==(const Delegate &) const = default;
};
struct Jobs {
    JobsAction action = JobsAction::status;
    std::optional<int> id;
    bool operator==(const Jobs &) const = default;
};
/// Types where the cursor is.
struct WriteText { QString text; bool operator==(const WriteText &) const = default; };
struct Weather {
    std::optional<QString> city;
    std::optional<QString> day;
    bool operator==(const Weather &) const = default;
};
struct RunShortcut { QString name; bool operator==(const RunShortcut &) const = default; };
struct MakeNote {
    QString text;
    std::optional<QString> title;
    bool operator==(const MakeNote &) const = default;
};
/// On what an agent's latest job has changed.
struct Git {
    GitCommand command = GitCommand::summary;
    std::optional<QString> project;
    bool operator==(const Git &) const = default;
};
/// A tool that nobody knows, or one whose arguments make no sense.
struct Unknown { QString tool; bool operator==(const Unknown &) const = default; };
/// What the agents have used and spent.
struct Usage { bool operator==(const Usage &) const = default; };
// clang-format on

} // namespace action

/// Everything that a brain may ask Vebo to do.
using BrainAction =
    std::variant<action::OpenApp, action::QuitApp, action::WebSearch, action::PlayMusic,
                 VolumeChange, MediaKey, action::Calculate, action::Delegate, action::Jobs,
                 TimerRequest, CalendarRequest, ReminderRequest, LookSource, action::WriteText,
                 FileRequest, MemoryRequest, action::Weather, ComputerAction, action::RunShortcut,
                 action::MakeNote, action::Git, OrchestrationPlan, WindowAction, action::Unknown,
                 action::Usage>;

/// "open_app", "timer": the tool that asks for it. Tells the log what was asked without its words.
QString toolName(const BrainAction &action);

/// A tool that doesn't exist was called, or one with arguments that make no sense.
inline bool isUnknown(const BrainAction &action) {
    return std::holds_alternative<action::Unknown>(action);
}

} // namespace vebo
