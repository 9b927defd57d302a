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
class Speaker;
class VoiceController;
struct TurnState;

/// Risky actions wait for the word "confirm": a plain yes is not enough. An action waits only as
/// long as it is the thing that Vebo asked last.
class Confirmations : public QObject {
public:
    Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                  Speaker &speaker, VoiceController &voice, Approvals &approvals);

    /// Asks, and runs the action if it is confirmed within a minute.
    void request(const QString &question, std::function<Task<>()> action);

    /// For each request while an action waits: true when it was an answer to the question.
    /// Otherwise the action is dropped.
    bool settle(const Intent &intent, WordsFrom source);

private:
    void ask(const QString &line);
    Task<> letRead();
    void put();
    bool isAnsweredBy(WordsFrom source);
    void confirm();

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Announcer &announcer_;
    VoiceController &voice_;
    int asked_ = 0;         ///< how often Vebo has asked
    bool isComing_ = false; ///< Vebo is about to ask aloud
    TaskSlot reading_;
    TaskGroup actions_;
};

} // namespace vebo
