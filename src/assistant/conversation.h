#pragma once

#include "assistant/deeds/deed_performer.h"
#include "assistant/jobs/agent_router.h"
#include "assistant/requests/agent_intents.h"
#include "assistant/requests/follow_up.h"
#include "assistant/requests/intent_dispatch.h"
#include "assistant/requests/listening_control.h"
#include "assistant/requests/past_sessions.h"
#include "assistant/requests/stop_control.h"
#include "assistant/requests/utterance_rules.h"
#include "assistant/requests/without_brain.h"
#include "assistant/settings_control.h"
#include "assistant/turns/action_runner.h"
#include "assistant/turns/brain_context.h"
#include "assistant/turns/brain_turns.h"

namespace vebo {

struct Services;

/// What takes the user's words to the services, in the order in which the parts need each other.
struct Conversation {
    explicit Conversation(Services &services);

    // A brain's turn
    BrainContext context;
    AgentRouter router;
    DeedPerformer performer;
    ActionRunner actions;
    BrainTurns turns;

    // A request
    AgentIntents agentIntents;
    PastSessions pastSessions;
    StopControl stop;
    ListeningControl listening;
    FollowUp followUp;
    IntentDispatch dispatch;
    WithoutBrain withoutBrain;
    UtteranceRules rules;

    // A wish of the settings pages
    SettingsControl settings;
};

} // namespace vebo
