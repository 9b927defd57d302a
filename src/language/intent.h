#pragma once

#include <optional>
#include <variant>

#include <QLatin1StringView>
#include <QString>

#include "language/ai_target.h"
#include "model/deeds/deed.h"

/// The cases of Intent. Texts are as the user wrote or said them, with capitals and accents, unless
/// they are called normalized.
namespace vebo::intent {

// What Vebo does at once. Names of applications are normalized, and days are normalized words such
// as "questa settimana".
using namespace deed;

// clang-format off

struct Clock { ClockQuestion question; bool operator==(const Clock &) const = default; };

// Coding agents, sessions and projects. A project is named as the list of projects writes it, or by
// the normalized words that were said when none matches.
/// The general request: for an agent, or for the assistant's brains when none is named.
struct Ask {
    std::optional<AITarget> agent;
    QString prompt;
    std::optional<QString> project;
    bool newSession = false;
    bool operator==(const Ask &) const = default;
};
struct SwitchSession {
    QString project;
    std::optional<AITarget> agent;
    bool operator==(const SwitchSession &) const = default;
};
struct ProjectStatus { QString project; bool operator==(const ProjectStatus &) const = default; };
struct ShowHistory {
    std::optional<QString> project;
    bool operator==(const ShowHistory &) const = default;
};
struct OpenLastSession {
    std::optional<QString> project;
    bool operator==(const OpenLastSession &) const = default;
};
struct ReadLastAnswer {
    std::optional<QString> project;
    bool operator==(const ReadLastAnswer &) const = default;
};
struct ContinueSession {
    std::optional<QString> prompt;
    bool operator==(const ContinueSession &) const = default;
};
struct NewChat { std::optional<AITarget> agent; bool operator==(const NewChat &) const = default; };

// Texts in other programs
struct Selection { SelectionTask task; bool operator==(const Selection &) const = default; };
/// Prepares a reply to the conversation on screen.
struct DraftReply {
    std::optional<QString> instruction; ///< normalized
    bool operator==(const DraftReply &) const = default;
};
/// Sums up what the front window shows.
struct Summarize { bool operator==(const Summarize &) const = default; };
struct Briefing { bool operator==(const Briefing &) const = default; };

// The assistant and the conversation
/// Listens to its name again, or no longer.
struct WakeWord { bool on = true; bool operator==(const WakeWord &) const = default; };
/// Replies in text only, or speaks again.
struct MuteVoice { bool on = true; bool operator==(const MuteVoice &) const = default; };
struct Stealth { bool on = true; bool operator==(const Stealth &) const = default; };
struct StealthTopic { QString topic; bool operator==(const StealthTopic &) const = default; };
struct SmallTalk { QString request; bool operator==(const SmallTalk &) const = default; };
/// Yes to a pending permission or question; Deny is no.
struct Approve { bool operator==(const Approve &) const = default; };
struct Deny { bool operator==(const Deny &) const = default; };
/// The explicit word for a pending risky action, where a yes is not enough.
struct Confirm { bool operator==(const Confirm &) const = default; };
struct Cancel { bool operator==(const Cancel &) const = default; };
struct CancelAll { bool operator==(const CancelAll &) const = default; };
/// The user was not talking to the assistant, or waves it off.
struct Dismiss { bool operator==(const Dismiss &) const = default; };
/// No words, or only such as "per favore".
struct None { bool operator==(const None &) const = default; };

// clang-format on

} // namespace vebo::intent

namespace vebo {

using IntentCases = std::variant<
    intent::OpenApp, intent::QuitApp, intent::SwitchToApp, intent::HideApp, intent::OpenURL,
    intent::WebSearch, intent::YoutubeSearch, intent::PlayMusic, intent::Volume, intent::Media,
    intent::Timer, intent::Alarm, intent::CancelTimer, intent::AddReminder, intent::Agenda,
    intent::Write, intent::FindFiles, intent::OpenResult, intent::Remember, intent::Forget,
    intent::Weather, intent::Git, intent::DarkMode, intent::Brightness, intent::Wifi,
    intent::RunShortcut, intent::Note, intent::Ask, intent::SwitchSession, intent::ProjectStatus,
    intent::ShowHistory, intent::OpenLastSession, intent::ReadLastAnswer, intent::ContinueSession,
    intent::NewChat, intent::WakeWord, intent::MuteVoice, intent::Music, intent::Stealth,
    intent::ShowMe, intent::Walkthrough, intent::AgentTask, intent::Draw, intent::StealthTopic,
    intent::PlayMix, intent::Window, intent::SettingsPane, intent::Bluetooth, intent::Focus,
    intent::OpenFolder, intent::Browser, intent::Selection, intent::DraftReply, intent::Clock,
    intent::SmallTalk, intent::LockScreen, intent::Screenshot, intent::SleepDisplay,
    intent::TimerStatus, intent::Usage, intent::Battery, intent::Approve, intent::Deny,
    intent::Confirm, intent::Cancel, intent::CancelAll, intent::Status, intent::Dismiss,
    intent::NewFolder, intent::LastDownload, intent::Summarize, intent::Briefing, intent::StopJob,
    intent::OwnSettings, intent::None>;
static_assert(std::variant_size_v<IntentCases> == 75);

/// Everything that a request can mean without a language model. Copying so many cases takes long to
/// compile, so intent.cpp has it.
struct Intent : IntentCases {
    using IntentCases::variant;
    Intent(const Intent &);
    Intent(Intent &&) noexcept;
    Intent &operator=(const Intent &);
    Intent &operator=(Intent &&) noexcept;
    ~Intent();

    friend bool operator==(const Intent &one, const Intent &other);
};

/// "openApp", "timer": tells the log what was understood without what was said.
QString intentName(const Intent &intent);

} // namespace vebo
