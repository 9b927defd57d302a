#pragma once

#include "assistant/requests/taking_back.h"
#include "base/clock.h"

namespace vebo {

class IntentDispatch;

/// Words that lean on something are for what they name, or else for the newest thing of all: done,
/// rung, written, said or asked. If they fit that thing wholly, Vebo does it at once; else a model
/// gets them, with what was done lately and what stands now; and where there is none, Vebo says
/// what it has not understood.
class LeaningRequests {
public:
    LeaningRequests(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                    IntentDispatch &dispatch);

    /// False when it is no such request, or when the intent now says what is meant.
    bool take(const Request &said, Intent &intent);

    /// The next request goes on from these words.
    void begin(const QString &words);
    QString takeBeginning();

private:
    bool onceMore(const Words &said);
    bool whatPlays(const Words &said);
    bool leavesDayOpen(const Intent &intent) const;
    bool talkNamesDay() const;
    bool isAboutWork(const Request &said, const ParseContext &context, Intent &intent);
    bool mayResume() const;
    bool mayPutOff() const;
    bool goOn(const QString &text, const intent::Ask &question);
    bool copyLatest();
    Task<> copyMarked(QString text, intent::Ask question);
    Task<> changeMarked(QString text, intent::Ask question);

    Services &services_;
    BrainTurns &turns_;
    IntentDispatch &dispatch_;
    TakingBack takingBack_;
    TaskGroup tasks_;
    std::pair<QString, milliseconds> beginning_; ///< and when it was chosen
};

} // namespace vebo
