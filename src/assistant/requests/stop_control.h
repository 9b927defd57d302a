#pragma once

#include "model/history.h"

namespace vebo {

class BrainTurns;
class DeedPerformer;
class Words;
struct Services;

/// The ways to silence Vebo, each with its own reach.
class StopControl {
public:
    StopControl(Services &services, DeedPerformer &deeds, BrainTurns &turns)
        : services_(services)
        , deeds_(deeds)
        , turns_(turns) {}

    /// Escape: the conversation ends here. Coding jobs and timers go on.
    void stopEverything();
    /// Escape, when it was for another program: Vebo lets go of the screen.
    void leaveTheScreen();
    /// "Hide yourself"
    void hide();
    /// The reply page's buttons.
    void skipReply();
    void stopConversation();

    /// "Stop": what can be heard, else what began last. "Cancel that": first what Vebo has just
    /// done.
    void cancel(const QString &words);
    /// "Stop everything": jobs, music and timers
    void cancelAll(const QString &words);
    /// "I wasn't talking to you"
    void dismiss(const QString &words);
    /// "Stop talking": for now, while Vebo does, else until it may speak again.
    void hush(const QString &words);
    void setMuted(bool muted);

private:
    void leaveReplyPage();
    bool hasJustAnswered() const;
    const History::Entry *doneLast(const Words &said) const;
    bool takeBackDeed(const QString &words);
    int lastAsked() const;
    bool isTelling() const;
    bool stopWork();
    bool stopLast();
    void tellWhoWorks();
    void showOkay();

    Services &services_;
    DeedPerformer &deeds_;
    BrainTurns &turns_;
    TaskGroup undoing_;
    int askedBeforeUndo_ = 0; ///< the last request then: whoever says "undo" again goes on
};

} // namespace vebo
