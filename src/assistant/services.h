/*
 * Owns the parts of the assistant and ties them together in the default values of its members. The
 * caller gives the first four; the others are built from top to bottom out of those above them,
 * and destroyed from bottom to top. Where a service needs one that stands further down, it gets a
 * function that looks it up when called. Many of these functions hold `this`, so the object has to
 * stay at one address for as long as it lives.
 */
#pragma once

#include "agents/approvals/approvals.h"
#include "agents/hooks/external_sessions.h"
#include "agents/hooks/hook_setup.h"
#include "agents/jobs/git_skill.h"
#include "agents/phone/phone_approvals.h"
#include "answers/stealth_mode.h"
#include "assistant/brains/brains.h"
#include "assistant/jobs/assistant_asking_voice.h"
#include "assistant/jobs/chat_tools.h"
#include "assistant/jobs/coding_jobs.h"
#include "assistant/jobs/confirmations.h"
#include "assistant/outside.h"
#include "assistant/questions/open_matters.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/assistant_io.h"
#include "assistant/voice/microphone_policy.h"
#include "assistant/voice/turn_state.h"
#include "assistant/voice/voice_training.h"
#include "brains/setup/brain_setup.h"
#include "model/buddy/buddy_controller.h"
#include "platform/earcons.h"
#include "platform/mouse.h"
#include "platform/permissions.h"
#include "platform/screens.h"
#include "screen/guide/screen_guide.h"
#include "screen/perceive/perception.h"
#include "skills/briefing/briefing_skill.h"
#include "skills/briefing/morning_watch.h"
#include "skills/calendar/calendar_skill.h"
#include "skills/desktop/computer_skill.h"
#include "skills/desktop/local_commands.h"
#include "skills/desktop/note_skill.h"
#include "skills/files/file_skill.h"
#include "skills/memory/memory_skill.h"
#include "skills/music/music_controls.h"
#include "skills/music/music_player.h"
#include "skills/notices.h"
#include "skills/text/front_text.h"
#include "skills/text/result_text.h"
#include "skills/text/text_skill.h"
#include "skills/text/text_tasks.h"
#include "skills/text/typing_place.h"
#include "skills/timers/timer_skill.h"
#include "skills/updates/update_feed.h"
#include "skills/updates/update_notifier.h"
#include "skills/weather/weather_skill.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

/// All that works for the user, in the order in which the services need each other. A new area is
/// one more member here.
struct Services {
    // The clock, the model and the pet signals belong to the caller and have to outlive everything
    // here.
    Clock &clock;
    AppModel &model;
    PetSignals &pet;
    // Stands before its takers, as they move their parts out while they are built. A part that has
    // been moved must not be read from here again.
    Outside outside; ///< each service takes its share out of it

    TurnState turn;
    History history{clock};
    OpenMatters matters{clock};
    // Moved out whole; from here on the services go to this member and no longer to
    // outside.desktop.
    Desktop desktop = std::move(outside.desktop);
    Permissions permissions{*desktop.applications};

    MusicPlayer player{clock, desktop}; ///< outlives the microphone, which turns it down

    // Speaking and listening
    Earcons earcons;
    Speaker speaker{clock, std::move(outside.speech)};
    Announcer announcer{
        clock, model, turn, history, matters, speaker, [this](const QString &sound, double volume) {
            // The sounds are declared above, so they exist before the announcer and are still
            // there while it is destroyed.
            earcons.play(sound, volume);
        }};
    VoiceController voice{clock, std::move(outside.microphone), std::move(outside.recognizer)};
    VoiceTraining training{clock, model, speaker, voice, std::move(outside.calibration)};
    // Bound before the next member is given outside.presence by move. Later members use this
    // reference or microphone.presence(), not the pointer in `outside`.
    Presence &presence = *outside.presence;
    // Gets the player as well as the volume, so both have to stand above it.
    MicrophonePolicy microphone{clock,
                                model,
                                voice,
                                training,
                                *desktop.volume,
                                player,
                                std::move(outside.audioUse),
                                std::move(outside.presence)};
    AssistantIO io{model, history, announcer, voice};

    // Brains
    Brains brains{clock, model, std::move(outside.brains)};

    // Coding agents
    AssistantAskingVoice askingVoice{model, turn, matters, announcer, speaker, voice};
    // The voice that asks comes first, since approvals, coding agents, other sessions and the
    // phone all build on it.
    Approvals approvals{io, askingVoice};
    // The list of programs is declared further down. The function reads it only when called, so
    // nothing may call it while the agents are being built.
    CodingJobs agents{io,
                      announcer,
                      approvals,
                      brains,
                      pet,
                      chatTools(clock, desktop, microphone.presence(), [this] { return apps.entries(); })};
    // Shares the approvals and the board with the agents above, so sessions from elsewhere and
    // Vebo's own jobs meet in the same places.
    ExternalSessions external{io, approvals, agents.board(), pet};
    HookSetup hookSetup{model, external};
    PhoneApprovals phone{model, approvals, microphone.presence()};
    Confirmations confirmations{io};
    // Works on the manager, board, worktrees and records that belong to the agents, and asks
    // through the confirmations; both have to be there before it.
    GitSkill git{io,
                 agents.manager(),
                 agents.board(),
                 agents.worktrees(),
                 agents.records(),
                 brains.any,
                 {.confirm = std::bind_front(&Confirmations::request, &confirmations),
                  .open = [this](const QUrl &page) { return desktop.applications->open(page); },
                  .confirmWithYes =
                      [this](const QString &question, std::function<Task<>()> action) {
                          // The action is moved on, as it is a function that may own what it works
                          // with; the last argument is left empty.
                          confirmations.requestYes(question, std::move(action), {});
                      }}};

    // Music
    MusicControls musicControls{io, player};
    // Plays through the same player that the microphone turns down, so there is one place that
    // knows the volume.
    MusicSkill music{io, player, *desktop.applications, outside.music};

    // The desktop
    AppCatalog apps{clock, *desktop.applications};
    LocalCommands commands{io, desktop, apps};
    // Can have the volume restored by the microphone policy, which is the one that changes it for
    // listening.
    ComputerSkill computer{io, desktop, [this] { microphone.restoreVolume(); }};
    NoteSkill notes{io};
    Perception perception{desktop, {desktop, [this] { return apps.entries(); }}};

    // Everyday things
    Notices notices{io, presence};
    // Rings through the earcons at full volume, 1, and can ask at any time whether the voice hears
    // something.
    TimerSkill timers{io,
                      pet,
                      notices,
                      *desktop.volume,
                      [this] { earcons.play("Ring", 1); },
                      [this] { return voice.hearsSomething(); }};
    // The calendars are lent and not moved: `outside` goes on owning them, which is one reason to
    // keep it as a member.
    CalendarSkill calendar{io, notices, *outside.calendars};
    FileSkill files{io, *desktop.applications};
    WeatherSkill weather{io};
    MemorySkill memory{io};
    UpdateNotifier updates{io, *desktop.applications, UpdateFeed::address()};
    // Uses the services inside the calendar and the weather, so both stand above. Jobs and the
    // lock are asked for through functions and are therefore as they are at the time of the
    // briefing.
    BriefingSkill briefing{io,
                           brains.any,
                           {.calendar = calendar.service(),
                            .weather = weather.service(),
                            .jobs = [this] { return agents.summaries(); },
                            .isLocked = [this] { return presence.isLocked(); }}};
    MorningWatch mornings{model, presence};

    // Texts in other programs
    FrontText frontText{model, desktop};
    // The front text and the writer are shared by the members below, which read and write in other
    // programs through the same two objects.
    TextWriter textWriter{clock, desktop, apps, frontText};
    TextSkill text{io, desktop, frontText, textWriter};
    // Comes before the result text, which is given this place to write to.
    TypingPlace typingPlace{clock, desktop, apps, frontText, textWriter};
    ResultText result{io, desktop, frontText, textWriter, typingPlace};
    // Needs the result text, so it ends this group.
    TextTasks textTasks{io, frontText, brains.any, result};

    // Live answers
    StealthMode stealth{clock,
                        {.model = model,
                         .brain = brains.any,
                         .showBand = std::bind_front(&Announcer::showBand, &announcer),
                         .hideBandAfter = std::bind_front(&Announcer::hideBandAfter, &announcer),
                         .prepareBrain = std::bind_front(&Brains::needLocal, &brains),
                         .whoseVoice = std::bind_front(&VoiceTraining::whoseVoice, &training),
                         .programs = [this] { return apps.entries(); }},
                        std::move(outside.stealth)};

    // The screen
    BuddyController buddy{
        clock,
        {.notch = [] { return NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight()); },
         .pointer = [this] { return desktop.mouse->position(); }}};
    // Gets the perception and the buddy, and is itself used by the setup below through functions.
    ScreenGuide guide{io, perception, buddy, brains.any};

    // Setting up
    BrainSetup setup{{.io = io,
                      .desktop = desktop,
                      .online = brains.online(),
                      .keys = brains.keys(),
                      .health = brains.health(),
                      .runner = brains.upper.runner(),
                      .local = brains.local,
                      .checkLocal = [this] { return brains.checkLocal(); },
                      .walkthrough = [this](const QString &goal) { guide.walkthrough(goal); },
                      .endWalkthrough =
                          [this] {
                              // Ending the setup stops the guide only during a walkthrough;
                              // whatever else it may be doing goes on.
                              if (guide.isWalking())
                                  guide.stop();
                          }}};
};

} // namespace vebo
