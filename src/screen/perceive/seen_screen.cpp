#include "screen/perceive/seen_screen.h"

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/screen_shot.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

namespace {

quint32 windowAt(const QList<ScreenLayer> &layers, QPointF point) {
    const auto top =
        std::ranges::find_if(layers, [&](auto &layer) { return layer.contains(point); });
    return top == layers.end() ? 0 : top->window;
}

/// A cursor may blink, and a picture's edge may fall on the next pixel.
bool areAlike(const QImage &one, const QImage &other) {
    const QImage left = one.convertToFormat(QImage::Format_Grayscale8);
    const QImage right = other.convertToFormat(QImage::Format_Grayscale8);
    const int width = std::min(left.width(), right.width());
    const int height = std::min(left.height(), right.height());
    int different = 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            different += std::abs(left.constScanLine(y)[x] - right.constScanLine(y)[x]) > 40;
    return different * 50 <= width * height;
}

} // namespace

SeenScreen::SeenScreen(Desktop &desktop)
    : layers_(desktop.capture->layers()) {
    if (const auto active = desktop.windows->active())
        keyboard_ = active->id;
}

void SeenScreen::setPicture(const QImage &picture, const QRectF &display) {
    picture_ = picture;
    display_ = display;
}

bool SeenScreen::hasSameWindowAt(Desktop &desktop, QPointF point) const {
    return windowAt(layers_, point) == windowAt(desktop.capture->layers(), point);
}

Task<bool> SeenScreen::stillHas(Desktop &desktop, UIControl control) const {
    if (!control.frame || !hasSameWindowAt(desktop, control.frame->center()))
        co_return false;
    const auto now = co_await desktop.accessibility->now(control.element);
    constexpr double slack = 4;
    if (!now || !now->frame ||
        !now->frame->adjusted(-slack, -slack, slack, slack).contains(*control.frame))
        co_return false;
    // Some fields are named after what stands in them, and some buttons after a text inside.
    co_return now->name.isEmpty() || control.kind == UIControl::Kind::field ||
        UIScan::label(now->name) == control.label;
}

Task<bool> SeenScreen::looksTheSame(Desktop &desktop, QRectF area) const {
    const QRectF seen = QRectF((area & display_).toAlignedRect()) & display_;
    const Result<QImage> now = co_await desktop.capture->grab(seen);
    if (!now || picture_.isNull() || seen.isEmpty())
        co_return false;
    const QRectF part = ScreenShot::toPicture(display_, picture_.size()).mapRect(seen);
    co_return areAlike(picture_.copy(part.toRect()), *now);
}

} // namespace vebo
