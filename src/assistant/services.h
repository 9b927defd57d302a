#pragma once

#include "assistant/follow_up.h"
#include "assistant/outside.h"
#include "assistant/utterance_rules.h"
#include "assistant/voice_desk.h"
#include "platform/earcons.h"
#include "platform/permissions.h"
#include "skills/text/result_text.h"

namespace vebo {

/// All that the assistant owns, in the order in which the parts need each other.
struct Services {
    Services(Clock &clock, AppModel &model, PetSignals &pet, SkillIO &io, Outside outside);

    Clock &clock;
    AppModel &model;
    TurnState turn;
    Desktop desktop;
    Permissions permissions{*desktop.applications};

    // What talks and listens
    Earcons earcons;
    Speaker speaker;
    SpeechDesk speech;
    VoiceController voice;
    VoiceDesk voices;
    Attention attention;

    // What works for the user
    ScreenGuide guide;
    Brains brains;
    AgentDesk agents;
    AppCatalog apps{clock, *desktop.applications};
    LocalCommands commands;
    TimerSkill timers;
    CalendarSkill calendar;
    TextSkill text;
    ResultText result;
    FileSkill files;
    WeatherSkill weather;
    MacSkill mac;
    MemorySkill memory;

    // What answers everything else
    Situation situation;
    Router router;
    ActionRunner actions;
    BrainTurns turns;
    AgentIntents agentIntents;

    // What leads the conversation
    StopControl stop;
    Confirmations confirmations;
    ListeningDesk listening;
    FollowUp followUp;
    IntentDispatch dispatch;
    UtteranceRules rules;

private:
    void showCommand(const Toast &toast);
};

} // namespace vebo
