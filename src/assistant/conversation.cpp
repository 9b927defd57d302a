/*
 * Builds the parts that handle a request and ties them together. Each is handed those it needs, so
 * the initializers keep to the order of declaration.
 */
#include "assistant/conversation.h"

#include "assistant/services.h"

namespace vebo {

Conversation::Conversation(Services &s)
    : context(s)
    , router(s.io, s.turn, s.announcer, s.agents, s.text)
    , performer(s, router)
    , actions(s, performer)
    , turns(s.clock, s.model, s.turn, s.history, s.announcer, s.brains, actions, context, router)
    , agentIntents(s, router, turns)
    , pastSessions(s, agentIntents, router)
    , stop(s, turns)
    , listening(s, stop)
    , followUp(s)
    , dispatch(s, performer, turns, agentIntents, pastSessions, stop)
    , withoutBrain(s, dispatch)
    , rules(s, performer, turns, dispatch, followUp)
    , settings(s) {
    // The turns are built before these two parts, so they get their way to them only now. The
    // callbacks hold plain pointers into this struct, which must stay where it was built.
    turns.takeForScreen = std::bind_front(&IntentDispatch::takeForScreen, &dispatch);
    turns.doLikely = std::bind_front(&WithoutBrain::take, &withoutBrain);
}

} // namespace vebo
