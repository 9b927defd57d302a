#pragma once

#include "base/clock.h"
#include "base/task.h"
#include "language/intent.h"
#include "model/values/speech_kind.h"

namespace vebo {

class AgentIntents;
class BrainTurns;
class PastSessions;
class StopControl;
struct Services;

/// Hands each intent that is no command to the desktop to whoever carries it out.
class IntentDispatch {
public:
    IntentDispatch(Services &services, BrainTurns &turns, AgentIntents &agentIntents,
                   PastSessions &pastSessions, StopControl &stop)
        : services_(services)
        , turns_(turns)
        , agentIntents_(agentIntents)
        , pastSessions_(pastSessions)
        , stop_(stop) {}

    /// `text` is the whole request.
    void handle(const QString &text, const Intent &intent);

private:
    struct Handlers;

    void think(const QString &text);
    /// Shows a sentence and says it.
    void say(const QString &text, const QString &symbol, milliseconds duration,
             SpeechKind kind = SpeechKind::answer);
    void tellTheTime(ClockQuestion question);
    void switchWakeWord(bool on);
    void smallTalk(const QString &text);

    Services &services_;
    BrainTurns &turns_;
    AgentIntents &agentIntents_;
    PastSessions &pastSessions_;
    StopControl &stop_;
    TaskGroup tasks_;
};

} // namespace vebo
