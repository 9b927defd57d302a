#include "screen/draw/art_placement.h"

#include <QGuiApplication>
#include <QScopeGuard>

#include "base/worker.h"
#include "model/buddy/buddy_controller.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/guide/guide_tools.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

using ArtPaste::Target;

namespace {

constexpr milliseconds mostKeysTake = 900ms;

/// False when nothing comes but a cursor that blinks or a field that is filled, as when a dialog
/// has taken the paste.
Task<bool> appears(Clock &clock, ScreenStream &screen, ScreenImage before, milliseconds limit) {
    constexpr double thickestField = 48;
    constexpr int faintest = 2; // a new version may differ by its colours alone
    const QTransform toPoints =
        ScreenShot::toPicture(before.displayFrame, before.image.size()).inverted();
    for (const milliseconds end = clock.uptime() + limit;;) {
        const Result<ScreenImage> now = co_await screen.current();
        const auto part =
            now ? PictureChange::find(before.image, now->image, now->image.rect(), {}, faintest)
                : std::nullopt;
        const QRectF changed = toPoints.mapRect(QRectF(part.value_or(QRect())));
        if (std::min(changed.width(), changed.height()) > thickestField)
            co_return true;
        if (clock.uptime() >= end)
            co_return false;
        co_await clock.pause(100ms);
    }
}

} // namespace

Task<ArtPlacement::Outcome> ArtPlacement::place(ArtWork work, std::optional<RunningApp> app) {
    return begin(std::move(work), std::move(app), Replacing::no);
}

Task<ArtPlacement::Outcome> ArtPlacement::replaceLast(ArtWork work) {
    return begin(std::move(work), last_->app, Replacing::yes);
}

Task<ArtPlacement::Outcome> ArtPlacement::begin(ArtWork work, std::optional<RunningApp> app,
                                                Replacing replacing) {
    const Completion<Outcome> end;
    isAwaited_ = true;
    const QScopeGuard leaving([this] { isAwaited_ = false; });
    placing_.start(run(std::move(work), std::move(app), replacing, end));
    co_return co_await end;
}

Task<> ArtPlacement::run(ArtWork work, std::optional<RunningApp> app, Replacing replacing,
                         Completion<Outcome> end) {
    Target target = Target::image;
    if (app) {
        DrawingProgram program(tools_, *app);
        if (const auto outcome = co_await paste(work, program, replacing))
            co_return end.complete(*outcome);
        target = program.target();
    }
    stopTouchWatch();
    const TextBridge::Content forms = co_await content(work, target);
    if (isAwaited_) // else nobody would tell the user what became of their clipboard
        tools_.eyes.desktop.text->put(forms);
    end.complete(Outcome::onClipboard);
}

Task<Result<ArtPlacement::Outcome>> ArtPlacement::paste(ArtWork work, DrawingProgram &program,
                                                        Replacing replacing) {
    CO_TRY(co_await program.bringToFront());
    const Target target = program.target();
    const QRectF frame = program.window().frame;
    const TextBridge::Content forms = co_await content(work, target, frame);
    QPointF point = frame.center() - QPointF(0, 0.04 * frame.height()); // tool bars are above
    if (replacing == Replacing::yes)
        point = CO_TRY(co_await makeRoom(program));
    const bool isBeside = replacing == Replacing::yes && point != last_->center;
    stopTouchWatch();

    if (isAwaited_) // else the buddy has been sent home
        tools_.buddy.ride(point);
    // Some programs paste where the pointer is. The others don't mind if that place is covered.
    (void)program.moveTo(point);
    if (co_await program.isTyping()) {
        CO_TRY(co_await program.click(point));
        co_await tools_.clock.pause(250ms);
    }
    co_await tools_.clock.pause(150ms);
    ScreenStream screen(tools_.clock, tools_.eyes.desktop);
    screen.start(point);
    const auto before = co_await screen.current();
    CO_TRY(program.requireKeyboard());
    CO_TRY(co_await tools_.eyes.desktop.text->beginPaste(forms));
    const auto former =
        std::exchange(last_, Drawing{work, program.app(), target, point, tools_.clock.uptime()});

    isUntouched_ = target == Target::excalidraw;
    watchTouches(InputWatch::Posted::no); // the keys of the paste are still on their way
    co_await tools_.clock.pause(mostKeysTake);
    watchTouches(InputWatch::Posted::yes);
    if (before &&
        !co_await appears(tools_.clock, screen, *before, TextBridge::longestPaste - mostKeysTake)) {
        last_ = former;
        co_return failure(Error::Code::unavailable, {}, "nothing has appeared");
    }
    co_return isBeside ? Outcome::pastedBeside : Outcome::pasted;
}

/// Where the new version goes. Only Excalidraw lets the old one be taken away, or be avoided.
Task<Result<QPointF>> ArtPlacement::makeRoom(DrawingProgram &program) {
    if (program.target() != last_->target)
        co_return failure(Error::Code::notFound, {}, "the window shows something else now");
    if (last_->target != Target::excalidraw)
        co_return last_->center;
    // A file manager has that name in its title too, when a folder does.
    const bool isRisky = program.app().isAnyOf({"FileManager", "Email"});
    if (isUntouched_ && program.window().id == last_->app.frontWindow().id && !isRisky) {
        CO_TRY(program.press(Qt::Key_Delete));
        co_await tools_.clock.pause(200ms);
        co_return last_->center;
    }
    constexpr double gap = 40;
    const QPointF beside = last_->center + QPointF(ArtWork::side + gap, 0);
    const QRectF room = program.window().frame.adjusted(gap, gap, -gap, -gap);
    co_return room.contains(beside) ? beside : last_->center;
}

/// A picture comes in as many pixels as it has, and what doesn't fit on the canvas is not seen.
Task<TextBridge::Content> ArtPlacement::content(ArtWork work, Target target, const QRectF &canvas) {
    constexpr double share = 0.7; // the rest of the window is tools
    ArtPaste::Size size{.ratio = qGuiApp->devicePixelRatio()};
    if (const double room = share * std::min(canvas.width(), canvas.height()); room > 0)
        size.side = std::min(size.side, room);
    return inThread([work = std::move(work), target, size, now = tools_.clock.now()] {
        return ArtPaste::content(work, target, now, size);
    });
}

void ArtPlacement::watchTouches(InputWatch::Posted posted) {
    if (!isUntouched_)
        return;
    Desktop &desktop = tools_.eyes.desktop;
    touchWatch_ = desktop.inputWatch->watch(posted, [this, &desktop](UserInput input) {
        if (input.kind != UserInput::Kind::key && input.kind != UserInput::Kind::click)
            return;
        // A click may be the very one that brings the program to the front.
        const auto window = input.kind == UserInput::Kind::key
                                ? desktop.windows->active()
                                : desktop.windows->at(desktop.mouse->position());
        if (window && isOfSameProgram(*window, last_->app.frontWindow())) {
            isUntouched_ = false;
            watchEnd_ = tools_.clock.after(0ms, [this] { stopTouchWatch(); }); // not from inside it
        }
    });
    // A change that is asked for in the last moment takes its time too.
    watchEnd_ = tools_.clock.after(2 * changeable, [this] { stopTouchWatch(); });
}

void ArtPlacement::stopTouchWatch() {
    isUntouched_ = false;
    touchWatch_.reset();
    watchEnd_.reset();
}

} // namespace vebo
