#include "screen/perceive/screen_stream.h"

#include "base/worker.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"

namespace vebo {

namespace {

constexpr milliseconds betweenLooks = 33ms;
constexpr milliseconds rest = 150ms;

} // namespace

ScreenStream::ScreenStream(Clock &clock, Desktop &desktop)
    : clock_(clock)
    , desktop_(desktop) {}

void ScreenStream::start(QPointF point) {
    display_ = ScreenShot::displayAt(desktop_, point);
}

Task<Result<ScreenImage>> ScreenStream::current() {
    const QRectF display = display_;
    co_return ScreenImage{CO_TRY(co_await desktop_.capture->grab(display)), display};
}

Task<std::optional<FrameSignature>> ScreenStream::signature() {
    const Result<ScreenImage> frame = co_await current();
    if (!frame)
        co_return std::nullopt;
    co_return co_await inThread(
        [picture = frame->image] { return FrameSignature::sample(picture); });
}

Task<std::optional<QRectF>> ScreenStream::settle(FrameSignature baseline, milliseconds patience,
                                                 milliseconds timeout) {
    const milliseconds begin = clock_.uptime();
    std::optional<milliseconds> lastChange;
    for (FrameSignature previous = baseline;;) {
        co_await clock_.pause(betweenLooks);
        const FrameSignature newest = (co_await signature()).value_or(baseline);
        const milliseconds now = clock_.uptime();
        if (newest.changedRegion(previous))
            lastChange = now;
        if (now - begin >= timeout ||
            (lastChange ? now - *lastChange >= rest : now - begin >= patience))
            co_return newest.changedRegion(baseline);
        previous = newest;
    }
}

} // namespace vebo
