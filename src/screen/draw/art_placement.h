#pragma once

#include "platform/input_watch.h"
#include "screen/draw/drawing_program.h"

namespace vebo {

/// Pastes a drawing into its program, and remembers the last one.
class ArtPlacement {
public:
    /// For so long after its paste, a drawing can be changed.
    static constexpr milliseconds changeable = 300s;

    struct Drawing {
        ArtWork work;
        RunningApp app;
        ArtPaste::Target target = ArtPaste::Target::image;
        QPointF center;
        milliseconds at{};
    };
    enum class Outcome { pasted, pastedBeside, onClipboard };

    explicit ArtPlacement(GuideTools &tools)
        : tools_(tools) {}

    const std::optional<Drawing> &last() const { return last_; }

    /// Once begun, these go on to their end even when nobody waits any more: the old drawing may be
    /// gone already. Without a program, the drawing is left on the clipboard.
    Task<Outcome> place(ArtWork work, std::optional<RunningApp> app);
    Task<Outcome> replaceLast(ArtWork work);

private:
    enum class Replacing { no, yes };

    Task<Outcome> begin(ArtWork work, std::optional<RunningApp> app, Replacing replacing);
    Task<> run(ArtWork work, std::optional<RunningApp> app, Replacing replacing,
               Completion<Outcome> end);
    Task<Result<Outcome>> paste(ArtWork work, DrawingProgram &program, Replacing replacing);
    Task<Result<QPointF>> makeRoom(DrawingProgram &program);
    Task<TextBridge::Content> content(ArtWork work, ArtPaste::Target target,
                                      const QRectF &canvas = {});

    void watchTouches(InputWatch::Posted posted);
    void stopTouchWatch();

    GuideTools &tools_;
    std::optional<Drawing> last_;
    /// The last drawing is still selected, as its paste left it, and nothing else is.
    bool isUntouched_ = false;
    std::shared_ptr<void> touchWatch_;
    DelayedCall watchEnd_;
    bool isAwaited_ = false;
    TaskSlot placing_;
};

} // namespace vebo
