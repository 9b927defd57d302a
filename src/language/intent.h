#pragma once

#include <optional>
#include <variant>

#include <QLatin1StringView>
#include <QString>
#include <QUrl>

#include "language/ai_target.h"
#include "language/intent_values.h"

/// The cases of Intent. Texts are as the user wrote or said them, with capitals and accents, unless
/// they are called normalized.
namespace vebo::intent {

// clang-format off

// Applications, web and music. Names of applications are normalized.
struct OpenApp { QString app; bool operator==(const OpenApp &) const = default; };
struct QuitApp { QString app; bool operator==(const QuitApp &) const = default; };
struct SwitchToApp { QString app; bool operator==(const SwitchToApp &) const = default; };
struct HideApp { QString app; bool operator==(const HideApp &) const = default; };
struct OpenURL { QUrl url; bool operator==(const OpenURL &) const = default; };
struct WebSearch { QString query; bool operator==(const WebSearch &) const = default; };
struct YoutubeSearch { QString query; bool operator==(const YoutubeSearch &) const = default; };
/// A song, an artist or an album.
struct PlayMusic { QString what; bool operator==(const PlayMusic &) const = default; };
struct Music { MusicAction action; bool operator==(const Music &) const = default; };
/// A mix of the user's library, of any mood when none was named.
struct PlayMix { std::optional<MusicMood> mood; bool operator==(const PlayMix &) const = default; };
struct Volume { VolumeChange change; bool operator==(const Volume &) const = default; };
struct Media { MediaKey key; bool operator==(const Media &) const = default; };

// System
/// Absent: the other one.
struct DarkMode { std::optional<bool> on; bool operator==(const DarkMode &) const = default; };
struct Brightness { bool up = true; bool operator==(const Brightness &) const = default; };
struct Wifi { bool on = true; bool operator==(const Wifi &) const = default; };
struct Bluetooth { bool on = true; bool operator==(const Bluetooth &) const = default; };
/// Do not disturb.
struct Focus { bool on = true; bool operator==(const Focus &) const = default; };
struct SettingsPane { QString page; bool operator==(const SettingsPane &) const = default; };
struct Window { WindowAction action; bool operator==(const Window &) const = default; };
struct OpenFolder { FolderKind folder; bool operator==(const OpenFolder &) const = default; };
struct Browser { BrowserAction action; bool operator==(const Browser &) const = default; };
struct LockScreen { bool operator==(const LockScreen &) const = default; };
struct Screenshot { bool operator==(const Screenshot &) const = default; };
struct SleepDisplay { bool operator==(const SleepDisplay &) const = default; };
struct Battery { bool operator==(const Battery &) const = default; };
struct NewFolder { bool operator==(const NewFolder &) const = default; };
struct LastDownload { bool operator==(const LastDownload &) const = default; };

// Time, calendar and weather. Days are normalized words such as "questa settimana".
struct Timer {
    int seconds = 0;
    std::optional<QString> label;
    bool operator==(const Timer &) const = default;
};
struct Alarm {
    int hour = 0;
    int minute = 0;
    std::optional<QString> label;
    std::optional<QString> day; ///< absent: the next time that the clock shows it
    bool operator==(const Alarm &) const = default;
};
/// The alarm, or else the timers.
struct CancelTimer { bool alarm = false; bool operator==(const CancelTimer &) const = default; };
struct TimerStatus { bool operator==(const TimerStatus &) const = default; };
struct Agenda { std::optional<QString> day; bool operator==(const Agenda &) const = default; };
struct Clock { ClockQuestion question; bool operator==(const Clock &) const = default; };
struct Weather {
    std::optional<QString> city;
    std::optional<QString> day;
    bool operator==(const Weather &) const = default;
};

// Memory, notes, writing and files
struct Remember { QString fact; bool operator==(const Remember &) const = default; };
struct Forget { QString fact; bool operator==(const Forget &) const = default; };
struct Note { QString text; bool operator==(const Note &) const = default; };
struct RunShortcut { QString name; bool operator==(const RunShortcut &) const = default; };
/// Types into the front application.
struct Write { QString text; bool operator==(const Write &) const = default; };
struct FindFiles {
    QString query;
    FileKind kind = FileKind::any;
    bool operator==(const FindFiles &) const = default;
};
/// A result of the last file search: 0 for the first, -1 for the last.
struct OpenResult { int index = 0; bool operator==(const OpenResult &) const = default; };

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
struct Git { GitCommand command; bool operator==(const Git &) const = default; };
/// What the agents have used and spent.
struct Usage { bool operator==(const Usage &) const = default; };
/// How the running jobs are going.
struct Status { bool operator==(const Status &) const = default; };

// Screen, selection and drawing
/// Points at the control that the request asks for.
struct ShowMe { QString request; bool operator==(const ShowMe &) const = default; };
/// Guides through a task step by step.
struct Walkthrough { QString task; bool operator==(const Walkthrough &) const = default; };
/// Lets the computer-use agent act; without a task, on what was talked about.
struct AgentTask {
    std::optional<QString> task;
    bool operator==(const AgentTask &) const = default;
};
struct Draw { QString what; bool operator==(const Draw &) const = default; };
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

/// Everything that a request can mean without a language model. Their order is fixed: first those
/// with arguments, and whole ranges of them are handled alike.
using Intent = std::variant<
    intent::OpenApp, intent::QuitApp, intent::SwitchToApp, intent::HideApp, intent::OpenURL,
    intent::WebSearch, intent::YoutubeSearch, intent::PlayMusic, intent::Volume, intent::Media,
    intent::Timer, intent::Alarm, intent::CancelTimer, intent::Agenda, intent::Write,
    intent::FindFiles, intent::OpenResult, intent::Remember, intent::Forget, intent::Weather,
    intent::Git, intent::DarkMode, intent::Brightness, intent::Wifi, intent::RunShortcut,
    intent::Note, intent::Ask, intent::SwitchSession, intent::ProjectStatus, intent::ShowHistory,
    intent::OpenLastSession, intent::ReadLastAnswer, intent::ContinueSession, intent::NewChat,
    intent::WakeWord, intent::MuteVoice, intent::Music, intent::Stealth, intent::ShowMe,
    intent::Walkthrough, intent::AgentTask, intent::Draw, intent::StealthTopic, intent::PlayMix,
    intent::Window, intent::SettingsPane, intent::Bluetooth, intent::Focus, intent::OpenFolder,
    intent::Browser, intent::Selection, intent::DraftReply, intent::Clock, intent::SmallTalk,
    intent::LockScreen, intent::Screenshot, intent::SleepDisplay, intent::TimerStatus,
    intent::Usage, intent::Battery, intent::Approve, intent::Deny, intent::Confirm, intent::Cancel,
    intent::CancelAll, intent::Status, intent::Dismiss, intent::NewFolder, intent::LastDownload,
    intent::Summarize, intent::Briefing, intent::None>;
static_assert(std::variant_size_v<Intent> == 72);

/// "openApp", "timer": tells the log what was understood without what was said.
QString intentName(const Intent &intent);

} // namespace vebo
