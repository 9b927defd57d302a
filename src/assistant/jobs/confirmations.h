#pragma once

#include <QObject>

#include "base/task.h"
#include "language/intent.h"
#include "model/values/words_from.h"

namespace vebo {

class Announcer;
class AppModel;
class Approvals;
class Clock;
class VoiceController;
struct TurnState;

/// Risky actions wait for the word "confirm": a plain yes is not enough. An action waits only as
/// long as it is the thing that Vebo asked last.
class Confirmations : public QObject {
public:
    Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                  VoiceController &voice, Approvals &approvals);

    /// Asks, and runs the action if it is confirmed within a minute.
    void request(const QString &question, std::function<Task<>()> action);

    /// For each request while an action waits: true when it was an answer to the question.
    /// Otherwise the action is dropped.
    bool settle(const Intent &intent, WordsFrom source);

private:
    void ask(const QString &question);
    Task<> listenOnceRead();
    void confirm();

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Announcer &announcer_;
    VoiceController &voice_;
    TaskSlot reading_;
    TaskGroup actions_;
};

} // namespace vebo
