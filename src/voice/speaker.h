#pragma once

#include <deque>
#include <functional>

#include "base/clock.h"
#include "base/observable.h"
#include "model/values/speech_kind.h"

namespace vebo {

class ChildProcess;

/// Says one line after the other.
class Speaker : public QObject {
    Q_OBJECT

    VEBO_OBSERVABLE(bool, isSpeaking, setIsSpeaking, false)
    /// The line being spoken.
    VEBO_OBSERVABLE(std::optional<QString>, caption, setCaption, std::nullopt)

public:
    /// While it returns true the next line waits, 10 seconds at most.
    std::function<bool()> holdWhile = [] { return false; };

    explicit Speaker(Clock &clock);
    ~Speaker() override;

    /// Queues the line. `then` runs once it has been spoken, or at once when the user doesn't want
    /// lines of this kind spoken; never after stop().
    void say(const QString &text, SpeechKind kind, std::function<void()> then = {});

    /// Silence, now: also for all lines that wait.
    void stop();

    /// Interrupts, and lets a voice introduce itself, also when replies are not spoken.
    void preview(const QString &voice);

    /// Nothing is spoken, waits or is held back.
    bool isIdle() const;

    Q_SIGNAL void changed();
};

} // namespace vebo
