#include "assistant/conversation.h"

#include "assistant/services.h"

namespace vebo {

Conversation::Conversation(Services &s)
    : context(s.clock, s.model, s.turn, s.brains, s.agents, s.desktop)
    , router(s.clock, s.model, s.turn, s.announcer, s.brains, s.agents, context, s.voice, s.text)
    , actions(s, router)
    , turns(s.clock, s.model, s.turn, s.announcer, s.brains, actions, context, router)
    , agentIntents(s.clock, s.model, s.turn, s.announcer, s.voice, s.agents, s.brains, router,
                   turns)
    , pastSessions(s, agentIntents, router)
    , stop(s.model, s.turn, turns, s.announcer, s.speaker, s.voice, s.guide, s.timers, s.music,
           s.agents)
    , listening(s.clock, s.model, s.turn, s.announcer, s.speaker, s.voice, s.training, s.guide,
                stop, std::move(s.outside.keys))
    , followUp(s.clock, s.model, s.turn, s.speaker, s.voice, listening, turns, s.guide)
    , dispatch(s, turns, agentIntents, pastSessions, stop)
    , rules(s, turns, pastSessions, dispatch)
    , settings(s) {}

} // namespace vebo
