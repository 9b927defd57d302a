/*
 * Grabs one display on demand and waits for a part of it to change and settle. start chooses the
 * display and must come first, as current and settle work in its frame. settle compares
 * neighbouring frames to see when movement stops, and the last frame with the first picture to
 * tell what has changed.
 */
#include "screen/perceive/screen_stream.h"

#include "base/worker.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"

namespace vebo {

namespace {

constexpr milliseconds betweenLooks = 33ms;
constexpr milliseconds rest = 150ms;

} // namespace

void ScreenStream::start(QPointF point) {
    display_ = ScreenShot::displayAt(desktop_, point);
}

Task<Result<ScreenImage>> ScreenStream::current() {
    // A copy, so that picture and frame belong together even if start turns to another display
    // during the grab.
    const QRectF display = display_;
    co_return ScreenImage{CO_TRY(co_await desktop_.capture->grab(display)), display};
}

Task<std::optional<QRectF>> ScreenStream::settle(Change change, milliseconds patience,
                                                 milliseconds timeout) {
    const QRect place = ScreenShot::toPicture(display_, change.before.size())
                            .mapRect(change.place & display_)
                            .toAlignedRect();
    const auto since = [=, motion = change.motion](QImage before, QImage now) {
        return inThread([=] { return PictureChange::find(before, now, place, motion); });
    };
    const milliseconds begin = clock_.uptime();
    std::optional<milliseconds> lastChange;
    for (QImage previous = change.before;;) {
        co_await clock_.pause(betweenLooks);
        const Result<ScreenImage> frame = co_await current();
        // After a failed grab the old frame is compared with itself, and the wait goes on.
        const QImage newest = frame ? frame->image : previous;
        const milliseconds now = clock_.uptime();
        if (co_await since(previous, newest))
            lastChange = now;
        // With a last change at 400 ms, the first look from 550 ms on ends the wait. Patience
        // counts only while nothing has changed.
        if (now - begin >= timeout ||
            (lastChange ? now - *lastChange >= rest : now - begin >= patience)) {
            // What came and went again leaves no difference here and gives nothing.
            const auto changed = co_await since(change.before, newest);
            if (!changed)
                co_return std::nullopt;
            co_return QTransform::fromScale(1.0 / newest.width(), 1.0 / newest.height())
                .mapRect(QRectF(*changed));
        }
        previous = newest;
    }
}

} // namespace vebo
