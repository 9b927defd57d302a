#pragma once

#include "assistant/attention.h"
#include "assistant/router.h"
#include "brains/tool_brain.h"
#include "skills/calendar/calendar_skill.h"
#include "skills/desktop/local_commands.h"
#include "skills/desktop/mac_skill.h"
#include "skills/files/file_skill.h"
#include "skills/memory/memory_skill.h"
#include "skills/text/text_skill.h"
#include "skills/timers/timer_skill.h"
#include "skills/weather/weather_skill.h"

namespace vebo {

/// Carries out what a brain asks for, and lets it read what came of it.
class ActionRunner {
public:
    struct Parts {
        AppModel &model;
        SpeechDesk &speech;
        AgentDesk &agents;
        Router &router;
        Attention &attention;
        LocalCommands &commands;
        TimerSkill &timers;
        CalendarSkill &calendar;
        TextSkill &text;
        FileSkill &files;
        WeatherSkill &weather;
        MacSkill &mac;
        MemorySkill &memory;
    };
    explicit ActionRunner(const Parts &parts)
        : at_(parts) {}

    /// The rest of a brain's turn: its actions one by one, then at most two more answers to what
    /// they found out. Dropping the task starts nothing more; the action under way is finished.
    Task<> finish(TurnResult result, ToolBrain &brain, RouteHints hints);

private:
    struct Handlers;
    /// What the request is about, and whether the brain has said what it is doing.
    struct Context {
        RouteHints hints;
        bool hasSpoken = false;
    };

    Task<ToolOutcome> run(BrainAction action, Context context);
    Task<> complete(Task<ToolOutcome> action, Completion<ToolOutcome> done);
    Task<ToolOutcome> openApp(QString name);
    ToolOutcome performOn(const Intent &intent, const QString &name);
    ToolOutcome perform(const Intent &intent);
    ToolOutcome calculate(const QString &expression);

    Parts at_;
    TaskGroup running_;
};

} // namespace vebo
