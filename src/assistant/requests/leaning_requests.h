#pragma once

#include "base/clock.h"
#include "base/task.h"
#include "language/intent_parser.h"
#include "language/words.h"

namespace vebo {

class BrainTurns;
class IntentDispatch;
struct Services;

/// Requests that only make sense after something that Vebo has done, said or shown, or is doing:
/// "undo that", "make it shorter", "how far is it?"
class LeaningRequests {
public:
    LeaningRequests(Services &services, BrainTurns &turns, IntentDispatch &dispatch)
        : services_(services)
        , turns_(turns)
        , dispatch_(dispatch) {}

    /// False when it is no such request, or when the intent now says what is meant.
    bool take(const Request &said, Intent &intent);

    /// The next request goes on from these words.
    void begin(const QString &words);
    QString takeBeginning();

private:
    bool onceMore(const Words &said);
    bool takeBack(const Words &said, Intent &intent);
    Task<> bringBack(History::Again again, QString further);
    bool isForTheDaySpokenOf(const Intent &intent) const;
    bool whatPlays(const Words &said);
    bool isAboutWork(const Request &said, const ParseContext &context, Intent &intent);
    bool mayResume() const;
    bool goOn(const QString &text, const intent::Ask &question);
    Task<> changeMarked(QString text, intent::Ask question);

    Services &services_;
    BrainTurns &turns_;
    IntentDispatch &dispatch_;
    TaskGroup tasks_;
    std::pair<QString, milliseconds> beginning_; ///< and when it was chosen
};

} // namespace vebo
