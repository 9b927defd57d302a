/*
 * Plays mouse gestures as small moves with pauses between them, so that a program sees a movement
 * and not a jump. Each gesture stops at the first move or press that fails and hands that failure
 * to its caller. Those that press a button let it go through a scope guard, on failure as well as
 * at the end.
 */
#include "screen/operate/input_synth.h"

#include <QScopeGuard>

#include "platform/mouse.h"

namespace vebo {

Task<Result<>> InputSynth::glide(QPointF target) {
    constexpr int steps = 6;
    const QPointF start = mouse_.position();
    for (int step = 1; step <= steps; ++step) {
        // The distance left shrinks with the cube: 58% after the first step, 12.5% after the third
        // and none after the sixth, which lands exactly on the target.
        CO_TRY(mouse_.moveTo(target + (start - target) * std::pow(1 - double(step) / steps, 3)));
        co_await clock_.pause(13ms);
    }
    co_return Result<>();
}

Task<Result<>> InputSynth::click(Qt::MouseButton button) {
    CO_TRY(mouse_.press(button));
    // Set only after the press has succeeded, so a failed press causes no release.
    const QScopeGuard lettingGo([&] { mouse_.release(button); });
    co_await clock_.pause(25ms);
    co_return Result<>();
}

Task<Result<>> InputSynth::dragTo(QPointF end) {
    constexpr int steps = 12;
    const QPointF start = mouse_.position();
    CO_TRY(mouse_.press(Qt::LeftButton));
    const QScopeGuard lettingGo([&] { mouse_.release(Qt::LeftButton); });
    co_await clock_.pause(60ms);
    for (int step = 1; step <= steps; ++step) {
        CO_TRY(mouse_.moveTo(start + (end - start) * step / steps));
        co_await clock_.pause(16ms);
    }
    co_return Result<>();
}

Task<Result<>> InputSynth::drag(QList<QPointF> points, std::function<void(QPointF)> moved) {
    // A browser takes one move a frame, and would make a dot of a small stroke that is quick.
    const milliseconds duration = std::max<milliseconds>(7ms * points.size() / 2, 300ms);
    // Needs two points or more; with one, the loop below never calls it. The list must not be
    // empty.
    const auto timeAt = [&](qsizetype index) { return duration * index / (points.size() - 1); };
    CO_TRY(mouse_.moveTo(points.first()));
    CO_TRY(mouse_.press(Qt::LeftButton));
    {
        const QScopeGuard lettingGo([&] { mouse_.release(Qt::LeftButton); });
        co_await clock_.pause(12ms);
        for (qsizetype index = 1; index < points.size(); ++index) {
            CO_TRY(mouse_.moveTo(points[index]));
            if (index % 6 == 0)
                moved(points[index]);
            // The difference of two rounded times keeps rounding from adding up: 8 points in 300
            // ms give one pause of 42 ms and six of 43.
            co_await clock_.pause(timeAt(index) - timeAt(index - 1));
        }
    }
    // The inner block has ended, so the button is already up during this pause.
    co_await clock_.pause(40ms);
    co_return Result<>();
}

} // namespace vebo
