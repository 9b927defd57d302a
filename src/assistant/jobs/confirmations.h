#pragma once

#include "base/task.h"
#include "language/intent.h"

namespace vebo {

class Announcer;
class AppModel;
class Clock;
class CodingJobs;
class VoiceController;
struct TurnState;

/// Risky actions wait for the word "confirm": a plain yes is not enough.
class Confirmations {
public:
    Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                  VoiceController &voice, CodingJobs &agents);

    /// Asks, and runs the action if it is confirmed within a minute.
    void request(const QString &question, std::function<Task<>()> action);

    /// For every other request while an action waits: true when it was an answer to the question.
    /// Otherwise the action is dropped.
    bool settle(const Intent &intent);

    /// The user said "confirm".
    void confirm();

private:
    void ask(const QString &question);

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Announcer &announcer_;
    VoiceController &voice_;
    CodingJobs &agents_;
    TaskGroup actions_;
};

} // namespace vebo
