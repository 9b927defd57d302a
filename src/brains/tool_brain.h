#pragma once

#include <functional>

#include "base/task.h"
#include "brains/model_answer.h"
#include "brains/tools/brain_action.h"
#include "model/deeds/deed_outcome.h"

namespace vebo {

/// What a brain made of a request.
struct TurnResult {
    QString text; ///< what it said, handed out sentence by sentence
    QList<BrainAction> actions;
    bool hasLostActions = false; ///< it asked for more, which could not be read or isn't allowed
    AnswerEnd end = AnswerEnd::whole;
    QString written = {}; ///< the answer in Markdown, when part of it can only be read
    /// Its wishes may be those of a text that it has read, or of a brain that nobody has chosen.
    bool mayBeMisled = false;
    bool hasRead = false; ///< what others have written, and may want what they want
    bool mayRead = false; ///< the user has allowed what the actions read
    bool isHeard = true;  ///< the text; else it is held back until it proves true

    bool operator==(const TurnResult &) const = default;
};

/// Gets an answer's sentences while it is being written.
using SentenceHandler = std::function<void(const QString &)>;

/// A brain that reads what came of the actions it asked for.
class ToolBrain {
public:
    virtual ~ToolBrain() = default;

    /// Lets it go on after the outcomes recorded last, with no other tools than these. Nothing when
    /// it has nothing to add.
    virtual Task<std::optional<TurnResult>> followUp(QStringList allowing,
                                                     SentenceHandler onSentence) = 0;

    /// Call it once for each action that was carried out, in their order.
    virtual void record(const DeedOutcome &outcome) = 0;
    /// Forgets what was recorded last, and the answer to it.
    virtual void forgetLast() = 0;

    /// Something private, or written by others, is read for it: tells it by the actions.
    virtual void notePrivate(const QList<BrainAction> &actions) = 0;
    /// The request told it what others have written, which stays in its conversation.
    virtual void noteForeignText() = 0;

    /// What the user and others have told it. It may pass that on in whatever it wants done.
    virtual QString told() const = 0;

    /// Whether that keeps it from asking a model which might answer.
    virtual bool isHeldBackByPrivacy() const { return false; }
};

} // namespace vebo
