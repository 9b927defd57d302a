#pragma once

#include "assistant/agent_intents.h"
#include "assistant/confirmations.h"
#include "assistant/stop_control.h"

namespace vebo {

/// Hands each intent that is no command to the desktop to whoever carries it out.
class IntentDispatch {
public:
    struct Parts {
        Clock &clock;
        AppModel &model;
        TurnState &turn;
        SpeechDesk &speech;
        StopControl &stop;
        Confirmations &confirmations;
        AgentDesk &agents;
        AgentIntents &agentIntents;
        Brains &brains;
        BrainTurns &turns;
        TimerSkill &timers;
        CalendarSkill &calendar;
        TextSkill &text;
        FileSkill &files;
        WeatherSkill &weather;
        MacSkill &mac;
        MemorySkill &memory;
    };
    explicit IntentDispatch(const Parts &parts)
        : at_(parts) {}

    /// `text` is the whole request.
    void handle(const QString &text, const Intent &intent);

    /// What the user asked for can't be done yet.
    void notYet();

private:
    struct Handlers;

    void think(const QString &text);
    /// Shows a sentence and says it.
    void say(const QString &text, const QString &symbol, milliseconds duration,
             SpeechKind kind = SpeechKind::answer);
    void tellTheTime(ClockQuestion question);
    void switchWakeWord(bool on);
    void smallTalk(const QString &text);

    Parts at_;
    TaskGroup tasks_;
};

} // namespace vebo
