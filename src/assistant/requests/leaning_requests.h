#pragma once

#include "base/clock.h"
#include "base/task_queue.h"
#include "language/intent_parser.h"
#include "language/words.h"
#include "model/history.h"
#include "model/questions/question.h"

namespace vebo {

class BrainTurns;
class DeedPerformer;
class IntentDispatch;
struct Services;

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

    static QString nothingToTakeBack();

    /// The next request goes on from these words.
    void begin(const QString &words);
    QString takeBeginning();

private:
    bool onceMore(const Words &said);
    bool takeBack(const Request &said, Intent &intent);
    bool isForAnswer(const Intent &intent) const;
    Task<> takeBack(BackWish wish, QString words);
    Task<> takeBack(History::Meant meant, QString words);
    void askBefore(const History::Meant &meant, BackWish wish);
    void askWhich(const History::Entry &last, const History::Entry &ended);
    void ask(const QString &question, Question::Answer answer);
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
    DeedPerformer &deeds_;
    BrainTurns &turns_;
    IntentDispatch &dispatch_;
    Question question_;
    TaskGroup tasks_;
    TaskQueue takingBack_;
    std::pair<QString, milliseconds> beginning_; ///< and when it was chosen
};

} // namespace vebo
