#pragma once

#include "base/task_queue.h"
#include "language/intent_parser.h"
#include "language/words.h"
#include "model/history.h"
#include "model/questions/question.h"

namespace vebo {

class BrainTurns;
class DeedPerformer;
struct Services;

/// "Undo that", "cancel it", "redo it": what that means stands at `History::meant`. Where it isn't
/// clear, the user is asked.
class TakingBack {
public:
    TakingBack(Services &services, DeedPerformer &deeds, BrainTurns &turns);

    /// False when it is no such request, or when the intent now says what is meant.
    bool take(const Request &said, Intent &intent);

    /// Why nothing is taken back
    static QString nothingLeft();

private:
    bool isForAnswer(const Intent &intent) const;
    Task<> takeBack(BackWish wish, QString words);
    Task<> takeBack(History::Meant meant, QString words);
    void askBefore(const History::Meant &meant, BackWish wish);
    void askWhich(const History::Entry &last, const History::Entry &ended);
    void ask(const QString &question, Question::Answer answer);

    Services &services_;
    DeedPerformer &deeds_;
    BrainTurns &turns_;
    Question question_;
    TaskGroup tasks_;
    TaskQueue wishes_;
};

} // namespace vebo
