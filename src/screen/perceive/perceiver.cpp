/*
 * Puts together one observation of the screen: what the programs tell of their controls, and what
 * can be read in the picture. The scan is started before the picture is fetched, and its result is
 * awaited only after the text has been read. Then both are merged, texts with a drawn frame become
 * buttons, and the marked picture is made from the final list. Only a missing picture or a failed
 * JPEG ends it with an error.
 */
#include "screen/perceive/perceiver.h"

#include "base/worker.h"
#include "platform/desktop.h"
#include "screen/perceive/drawn_button.h"
#include "screen/perceive/mark_renderer.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"

namespace vebo::Perceiver {

namespace {

template <typename T>
Task<> timed(Clock &clock, Task<T> work, Completion<T> end, milliseconds *time) {
    const milliseconds begin = clock.uptime();
    T value = co_await work;
    *time = clock.uptime() - begin;
    // Completed last, so whoever waits for the value finds the time already written.
    end.complete(std::move(value));
}

} // namespace

Task<Result<LiveObservation>> observe(Clock &clock, Perception &eyes, ScreenStream &stream,
                                      QString goal) {
    const milliseconds begin = clock.uptime();
    LiveObservation seen;
    const QRectF display = stream.displayFrame();
    seen.screen = SeenScreen(eyes.desktop);
    const Completion<std::optional<UIScan>> scanned;
    // It writes into `seen`, which is declared earlier and so outlives the slot.
    const TaskSlot scanning(timed(clock, eyes.scan(display, goal), scanned, &seen.scanTime));

    const QImage picture = CO_TRY(co_await stream.current()).image;
    const milliseconds grabbed = clock.uptime();
    seen.screen.setPicture(picture, display);
    TaskSlot watching(seen.screen.watchMotion(clock, eyes.desktop));
    // If reading fails, the observation goes on without text, as it does below without a scan.
    const QList<TextBox> text = seen.screen.apart(
        (co_await eyes.desktop.textRecognizer->read(picture, display)).value_or(QList<TextBox>()));
    seen.ocrTime = clock.uptime() - grabbed;

    UIScan scan = (co_await scanned).value_or(UIScan());
    // Motion is watched until the slower of reading and scan is done, and no longer when the
    // layers are taken.
    watching.stop();
    scan.removeCovered(text);
    QList<UIControl> elements = ScreenLook::merge(scan.map.controls, text, display);
    const QTransform toPicture = ScreenShot::toPicture(display, picture.size());
    // This has to come before the marks are drawn, because their colour depends on the kind.
    for (UIControl &one : elements)
        if (one.kind == UIControl::Kind::text &&
            isButtonAround(toPicture.mapRect(*one.frame).toRect(), picture))
            one.kind = UIControl::Kind::button;
    seen.observation = {display,    scan.map.app, scan.page,           elements,
                        scan.shown, text,         seen.screen.layers()};
    // The thread gets copies of its own, and shares nothing with this coroutine's variables.
    seen.jpegBase64 = co_await inThread([elements, picture, display] {
        return QString::fromLatin1(
            ScreenShot::jpegBase64(MarkRenderer::render(elements, picture, display, 1440), 75));
    });
    if (seen.jpegBase64.isEmpty())
        co_return failure(Error::Code::unavailable, {}, "the picture can't be written as JPEG");
    seen.time = clock.uptime() - begin;
    co_return seen;
}

} // namespace vebo::Perceiver
