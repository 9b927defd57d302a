#pragma once

#include <QAbstractAnimation>

namespace vebo {

/// Calls once for each frame while it runs, in step with Qt's own animations. Whoever starts it
/// stops it when nothing moves any more, so that a notch at rest costs nothing.
class FrameClock : public QAbstractAnimation {
public:
    explicit FrameClock(std::function<void()> frame)
        : frame_(std::move(frame)) {}

    /// Time that it has run, in seconds. It stands still while the clock does.
    double now() const { return before_ + (isRunning() ? currentTime() / 1000. : 0); }
    bool isRunning() const { return state() == Running; }
    void setRunning(bool runs) { runs ? start() : stop(); }

    int duration() const override { return -1; }

protected:
    void updateCurrentTime(int) override {
        if (isRunning())
            frame_();
    }
    void updateState(State newState, State) override {
        if (newState == Stopped)
            before_ += currentTime() / 1000.;
    }

private:
    std::function<void()> frame_;
    double before_ = 0;
};

} // namespace vebo
