#pragma once

#include <chrono>

#include <QAnimationDriver>
#include <QCoreApplication>

#include "ui/kit/frame_clock.h"

namespace vebo {

/// While it exists, everything that moves in the program stands still until `pass` is called: for
/// tests of movements, and for pictures that need no waiting.
class HandMovedTime : public QAnimationDriver {
public:
    HandMovedTime() {
        install();
        neverPaused_.start();
        QCoreApplication::processEvents();
        advanceAnimation(); // takes in the real time since the last movement
    }
    ~HandMovedTime() override {
        neverPaused_.stop();
        uninstall();
    }

    void pass(std::chrono::milliseconds time) {
        QCoreApplication::processEvents(); // movements begin from the event loop, in two steps
        for (qint64 left = time.count(); left > 0; left -= 16) {
            QCoreApplication::processEvents();
            elapsed_ += std::min<qint64>(left, 16);
            if (isRunning())
                advanceAnimation();
        }
        QCoreApplication::processEvents();
    }

    qint64 elapsed() const override { return elapsed_; }

private:
    qint64 elapsed_ = 0;
    FrameClock neverPaused_{[] {}}; ///< Qt waits in real time while nothing but pauses run
};

} // namespace vebo
