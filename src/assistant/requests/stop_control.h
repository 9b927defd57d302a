#pragma once

#include <QString>

namespace vebo {

class BrainTurns;
struct Services;

/// The ways to silence Vebo, each with its own reach. What a few words end depends on what was
/// heard last:
///
/// | heard last                  | "stop"                      | "never mind", "no, wait" |
/// |-----------------------------|-----------------------------|--------------------------|
/// | Vebo: talks, thinks or asks | ends that                   | ends that                |
/// | a job has just begun        | ends it                     | ends it                  |
/// | an agent asks something     | ends its job                | refuses (`Approvals`)    |
/// | anything else               | ends the music or a job     | ends nothing             |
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

    /// "Stop", "never mind"
    void cancel(const QString &words);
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
    bool isTelling() const;
    bool stopWork();
    bool stopLast();
    bool tellWhoWorks();
    void tellWhatGoesOn();
    void showOkay();

    Services &services_;
    BrainTurns &turns_;
};

} // namespace vebo
