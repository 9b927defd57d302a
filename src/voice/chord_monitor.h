#pragma once

#include "base/clock.h"
#include "platform/key_watch.h"

namespace vebo {

/// Control and Alt, held together for a quarter of a second in whichever program: hold to talk.
class ChordMonitor : public QObject {
    Q_OBJECT

public:
    explicit ChordMonitor(Clock &clock)
        : ChordMonitor(clock, KeyWatch::ofSystem()) {}
    ChordMonitor(Clock &clock, std::unique_ptr<KeyWatch> keys);

    /// It has been pressed, and neither released nor cancelled.
    bool isHeld() const { return isHeld_; }

    Q_SIGNAL void pressed();
    Q_SIGNAL void released();
    /// Another key was pressed too: the user wants a shortcut, not to talk.
    Q_SIGNAL void cancelled();
    // Whether or not the chord is held
    Q_SIGNAL void escapePressed();
    Q_SIGNAL void keyPressed();

private:
    void press();
    void modifiersChanged(Qt::KeyboardModifiers held);
    void noteKey(bool isEscape);

    Clock &clock_;
    std::unique_ptr<KeyWatch> keys_;
    DelayedCall pressing_;
    bool isHeld_ = false;
};

} // namespace vebo
