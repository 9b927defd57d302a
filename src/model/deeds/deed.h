#pragma once

#include <variant>

#include "model/deeds/agents.h"
#include "model/deeds/computer.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/desktop.h"
#include "model/deeds/music.h"
#include "model/deeds/screen.h"
#include "model/deeds/texts.h"
#include "model/deeds/time.h"

namespace vebo {

using DeedCases = std::variant<
    // Programs, pages, windows and folders
    deed::OpenApp, deed::QuitApp, deed::SwitchToApp, deed::HideApp, deed::OpenURL, deed::WebSearch,
    deed::YoutubeSearch, deed::Browser, deed::Window, deed::OpenFolder, deed::NewFolder,
    deed::LastDownload, deed::Screenshot,
    // The computer
    deed::Volume, deed::Brightness, deed::DarkMode, deed::Wifi, deed::Bluetooth, deed::Focus,
    deed::SettingsPane, deed::OwnSettings, deed::SpeakingSpeed, deed::Battery, deed::LockScreen,
    deed::SleepDisplay, deed::RunShortcut,
    // Music
    deed::PlayMusic, deed::PlayMix, deed::Music, deed::Media,
    // Time and weather
    deed::Timer, deed::Alarm, deed::ChangeAlarm, deed::ChangeTimer, deed::CancelTimer,
    deed::TimerStatus, deed::Agenda, deed::AddEvent, deed::Reminders, deed::AddReminder,
    deed::CompleteReminder, deed::RemoveEntry, deed::ChangeEntry, deed::Weather,
    // Texts, files, facts and sums
    deed::Look, deed::Write, deed::Note, deed::ReadNote, deed::FindFiles, deed::OpenResult,
    deed::Remember, deed::Forget, deed::Calculate, deed::TakeBack,
    // Agents
    deed::Delegate, deed::Orchestrate, deed::Status, deed::StopJob, deed::JobReport, deed::Git,
    deed::Usage,
    // The screen
    deed::ShowMe, deed::Walkthrough, deed::AgentTask, deed::Draw>;

/// Everything that Vebo can do at once, whether a rule of the language or a brain asks for it.
/// DeedPerformer does it. Copying so many cases takes long to compile, so deed.cpp has it.
struct Deed : DeedCases {
    using DeedCases::variant;
    Deed(const Deed &);
    Deed(Deed &&) noexcept;
    Deed &operator=(const Deed &);
    Deed &operator=(Deed &&) noexcept;
    ~Deed();

    friend bool operator==(const Deed &one, const Deed &other);
};

template <typename Case>
constexpr bool isDeed = std::is_constructible_v<DeedCases, std::in_place_type_t<Case>, Case>;

Effect effectOf(const Deed &deed);
Reads readsOf(const Deed &deed);
/// Whether what came of it may hold what others have written.
bool tellsOfOthers(const Deed &deed, const DeedOutcome &outcome);

} // namespace vebo
