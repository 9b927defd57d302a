#pragma once

#include "base/clock.h"
#include "base/task.h"
#include "language/several_wishes.h"
#include "model/history.h"
#include "model/values/speech_kind.h"

namespace vebo {

class AgentIntents;
class BrainTurns;
class DeedPerformer;
class PastSessions;
class StopControl;
struct Services;

/// Hands each intent to whoever carries it out.
class IntentDispatch {
public:
    IntentDispatch(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                   AgentIntents &agentIntents, PastSessions &pastSessions, StopControl &stop);

    /// It is about a program that isn't installed.
    bool namesUnknownProgram(const Intent &intent) const;

    /// `text` is the whole request.
    void handle(const QString &text, const Intent &intent);
    /// Does what names a control or a menu of the program in front, which is looked up. Whatever
    /// can't be such a request costs no time; false when it is none.
    Task<bool> takeForScreen(QString request);
    /// One after the other.
    void handle(const QString &text, const QList<KnownWish> &wishes);
    /// What `text` asks for without being an intent: no brain is needed for it.
    void carryOut(const QString &text, const Deed &deed);

private:
    struct Handlers;

    History::GoOn goingOnFrom(const Intent &intent);
    Task<> goOn(QString text, Intent intent);

    Task<> perform(QString text, Deed deed);
    Task<> performAll(QList<KnownWish> wishes);
    Task<> type(QString text, deed::Write dictation);
    Task<> press(QString text, deed::Media wish);
    void think(const QString &text);
    /// Shows a sentence and says it.
    void say(const QString &text, const QString &symbol, milliseconds duration,
             SpeechKind kind = SpeechKind::answer);
    void tellTheTime(ClockQuestion question);
    void switchWakeWord(bool on);
    void tellWhatItCanDo();
    void smallTalk(const QString &text);

    Services &services_;
    DeedPerformer &deeds_;
    BrainTurns &turns_;
    AgentIntents &agentIntents_;
    PastSessions &pastSessions_;
    StopControl &stop_;
    TaskGroup tasks_;
};

} // namespace vebo
