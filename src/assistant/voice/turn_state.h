#pragma once

#include <functional>

#include <QDateTime>

#include "assistant/voice/turn_timeline.h"
#include "base/clock.h"
#include "base/task.h"
#include "language/intent.h"
#include "model/jobs/route_hints.h"
#include "model/jobs/session_summary.h"
#include "model/values/speech_kind.h"

namespace vebo {

/// An action that waits for the word "confirm".
struct PendingConfirmation {
    QString question;
    std::function<Task<>()> action;
    milliseconds until;                  ///< of the clock's uptime, as all times here
    std::optional<milliseconds> putAt{}; ///< when its question began to reach the user
    bool answersSpeech = false;          ///< the user's words began after that
    bool answersTyping = true;
};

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

    /// Vebo was cut off so that this request could be made: it says what is to be stopped.
    int cutOffFor = 0;
    int thinkers = 0; ///< how many pieces of work have a brain think

    /// The last answer of a brain was words alone, and no job has begun or reported since. Then
    /// "continue" means the talk.
    bool isInTalk = false;

    /// The screen is locked, and nothing is obeyed.
    bool isLocked = false;
    /// The next words are typed at the cursor.
    bool dictating = false;
    /// The next words belong to the screen guide: the talk chord was held, or it has asked.
    bool heldForGuide = false;

    /// The microphone was opened for the answer to a line of this kind.
    std::optional<SpeechKind> replyListening;
    std::optional<milliseconds> lastHeardAt;
    QString lastSpoken; ///< the last line worth an answer
    bool lastSpokenByGuide = false;
    /// All that was said in answer to one request, for "repeat that".
    struct Said {
        int turn = 0;
        QString text;
    };
    Said said;

    /// A question of ours that the next request completes.
    struct Clarification {
        RouteHints hints;
        milliseconds since;
    };
    std::optional<Clarification> pendingClarification;
    std::optional<PendingConfirmation> pendingConfirmation;
    /// A past session that the next request goes on with.
    struct Resume {
        SessionSummary session;
        milliseconds until;
    };
    std::optional<Resume> pendingResume;

    /// What "stop everything" forgets. A pending confirmation stays, as it has its own time limit.
    void resetToIdle() {
        dictating = heldForGuide = false;
        replyListening.reset();
        pendingClarification.reset();
        pendingResume.reset();
        lastSpoken.clear();
    }
};

} // namespace vebo
