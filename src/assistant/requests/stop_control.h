#pragma once

#include <QString>

namespace vebo {

class BrainTurns;
struct Services;

/// The ways to silence Vebo, each with its own reach.
class StopControl {
public:
    StopControl(Services &services, BrainTurns &turns)
        : services_(services)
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

    /// "Stop": what can be heard, else what began last.
    void cancel();
    /// "Stop everything": jobs, music and timers
    void cancelAll(const QString &words);
    /// "I wasn't talking to you"
    void dismiss();
    /// "Stop talking": for now, while Vebo does, else until it may speak again.
    void hush(const QString &words);
    void setMuted(bool muted);

private:
    void leaveReplyPage();
    bool hasJustAnswered() const;
    int lastAsked() const;
    bool isTelling() const;
    bool stopWork();
    bool stopLast();
    void tellWhoWorks();
    void showOkay();

    Services &services_;
    BrainTurns &turns_;
};

} // namespace vebo
