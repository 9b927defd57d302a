#pragma once

#include "base/clock.h"
#include "platform/screen_capture.h"

namespace vebo {

namespace X11 {
class StackPainter;
struct Layer;
} // namespace X11

class X11Capture : public ScreenCapture {
public:
    explicit X11Capture(Clock &clock)
        : clock_(clock) {}

    QList<QRectF> displays() override;
    QList<ScreenLayer> layers() override;
    Task<Result<QImage>> grab(QRectF area) override;
    Task<Result<QImage>> grabWindow(AppWindow window) override;

private:
    Task<Result<QImage>> paint(QRectF area, std::function<bool(const X11::Layer &)> isWanted);

    Clock &clock_;
    std::shared_ptr<X11::StackPainter> painter_; ///< kept while pictures follow each other
    DelayedCall lettingGo_;
};

} // namespace vebo
