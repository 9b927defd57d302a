#pragma once

#include "language/intent.h"

namespace vebo {

/// Points at things on the screen, walks through tasks and acts there. Nothing of it exists yet, so
/// it is never busy and takes no words.
class ScreenGuide {
public:
    /// The answers to "may I control this application?"
    enum class Grant { once, always, notNow };

    virtual ~ScreenGuide() = default;

    virtual bool isWalking() const { return false; } ///< a walkthrough is in progress
    virtual bool isAgentRunning() const { return false; }
    virtual bool isWaiting() const { return false; } ///< for a grant
    virtual bool isBusy() const { return isWalking() || isAgentRunning(); }

    virtual void answer(Grant) {}
    virtual void stop(bool /*quietly*/) {}

    /// The talk chord: the user may draw or point while they talk.
    virtual void holdBegan() {}
    virtual void holdEnded() {}
    virtual void holdCancelled() {}
    /// Words said meanwhile; empty when the user only drew or pointed. True when it takes them.
    virtual bool heldUtterance(const QString &, const Intent &) { return false; }
    /// True when it takes the words: an answer to its own question, or the next step.
    virtual bool handleFollowUp(const QString &) { return false; }
    /// True when the words are about the drawing just made.
    virtual bool handleDrawingFeedback(const QString &, const Intent &) { return false; }
};

} // namespace vebo
