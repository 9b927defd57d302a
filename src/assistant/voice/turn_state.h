#pragma once

#include "assistant/voice/turn_timeline.h"
#include "base/clock.h"
#include "brains/context_snapshot.h"
#include "language/intent.h"

namespace vebo {

/// What the parts of the assistant share about the conversation.
struct TurnState {
    int turn = 0; ///< the number of the current request
    TurnTimeline timeline;

    /// Something that Vebo does without a brain, and that people go on from: "and tomorrow?"
    struct DoneAlone {
        QString text;
        milliseconds at;
        Intent intent;
    };
    std::optional<DoneAlone> current;
    std::optional<DoneAlone> previous; ///< the request before this one
    /// What was lately done without a brain, and what came of it; the oldest first.
    QList<Exchange> recent;

    /// Vebo was cut off so that this request could be made: it says what is to be stopped.
    int cutOffFor = 0;
    bool wereNewsCutOff = false;
    int thinkers = 0; ///< how many pieces of work have a brain think

    /// The last answer of a brain was words alone, and no job has begun or reported since. Then
    /// "continue" means the talk.
    bool isInTalk = false;

    /// The screen is locked, and nothing is obeyed.
    bool isLocked = false;
    /// The next words are typed at the cursor.
    bool dictating = false;

    QString lastSpoken; ///< the last line worth an answer
    /// All that was said in answer to one request, for "repeat that".
    struct Said {
        int turn = 0;
        QString text;
    };
    Said said;
};

} // namespace vebo
