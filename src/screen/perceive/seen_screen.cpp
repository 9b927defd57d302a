/*
 * Remembers the windows, the picture and the motion of one moment, so that a later action can
 * check whether its place is still the same. The constructor notes the layers, setPicture then
 * gives the picture and its display, and the pixel checks compare fresh grabs with these.
 * watchMotion runs beside them and teaches motion_ what moves by itself. The checks of windows and
 * elements ask the system anew and need no picture.
 */
#include "screen/perceive/seen_screen.h"

#include "base/worker.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/screen_shot.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

SeenScreen::SeenScreen(Desktop &desktop)
    : layers_(desktop.capture->layers()) {
    if (const auto active = desktop.windows->active())
        keyboard_ = active->id;
}

void SeenScreen::setPicture(const QImage &picture, const QRectF &display) {
    picture_ = picture;
    display_ = display;
    // Starts afresh, as motion learned from an earlier picture need not fit this one.
    motion_ = {};
    motion_.add(picture);
}

Task<> SeenScreen::watchMotion(Clock &clock, Desktop &desktop) {
    for (;;) {
        co_await clock.pause(100ms);
        const Result<QImage> next = co_await desktop.capture->grab(display_);
        // The worker changes a copy of its own, and motion_ is replaced only when that is done. A
        // failed grab teaches nothing.
        if (next)
            motion_ = co_await inThread([motion = motion_, picture = *next]() mutable {
                motion.add(picture);
                return motion;
            });
    }
}

QList<TextBox> SeenScreen::apart(const QList<TextBox> &lines) const {
    QList<TextBox> all;
    for (const TextBox &line : lines) {
        // All letters are taken to be equally wide: "Save as Open", 120 wide from 0, puts "Save"
        // at 0 to 40, "as" at 50 to 70 and "Open" at 80 to 120. If another window begins at 75,
        // "Save as" and "Open" come out.
        const double letter = line.frame.width() / double(std::max<qsizetype>(line.text.size(), 1));
        std::optional<quint32> last;
        qsizetype start = 0;
        for (const QString &word : line.text.split(' ')) {
            const double left = line.frame.x() + letter * double(start);
            const QRectF place(left, line.frame.y(), letter * double(word.size()),
                               line.frame.height());
            const quint32 window = windowAt(layers_, place.center());
            if (window == last) {
                all.last().text += ' ' + word;
                all.last().frame.setRight(place.right());
            } else {
                all += {word, place};
            }
            last = window;
            start += word.size() + 1;
        }
    }
    return all;
}

QRectF SeenScreen::partAt(QPointF point) const {
    // The layers are searched from the front, so the first hit is what can be seen there.
    for (const ScreenLayer &layer : layers_)
        for (const QRectF &part : layer.parts)
            if (part.contains(point))
                return part;
    return display_;
}

bool SeenScreen::hasSameWindowAt(Desktop &desktop, QPointF point) const {
    return windowAt(layers_, point) == windowAt(desktop.capture->layers(), point);
}

Task<bool> SeenScreen::stillHas(Desktop &desktop, UIControl control) const {
    if (!control.frame || !hasSameWindowAt(desktop, control.frame->center()))
        co_return false;
    auto now = co_await desktop.accessibility->now(control.element);
    const auto isInPlace = [&] {
        constexpr double slack = 4;
        // The present frame, grown by 4, must hold the old one: for 100 to 200, a shift to 103
        // passes and one to 105 doesn't. A control that has grown around its old place passes,
        // too.
        return now && now->frame &&
               now->frame->adjusted(-slack, -slack, slack, slack).contains(*control.frame);
    };
    // Some count their points otherwise once the pointer has come: only the whole window tells how.
    if (const auto window = desktop.windows->at(control.frame->center());
        now && !isInPlace() && window) {
        const auto isIt = [&](const UINode &node) { return node.element == control.element; };
        const auto nodes = co_await desktop.accessibility->read({*window}, {});
        const UINode *const found = nodes.empty() ? nullptr : nodes.front().find(isIt);
        // isInPlace refers to this variable, so the check below judges the second answer.
        now = found ? std::optional(*found) : std::nullopt;
    }
    if (!isInPlace())
        co_return false;
    // Some fields are named after what stands in them, and some buttons after a text inside.
    co_return now->name.isEmpty() || control.kind == UIControl::Kind::field ||
        UIScan::label(now->name) == control.label;
}

Task<bool> SeenScreen::looksTheSame(Desktop &desktop, QRectF area, PictureChange::Pointer pointer,
                                    QRectF whole) const {
    const Result<QImage> now = co_await desktop.capture->grab(display_);
    // Without a fresh picture nothing can be confirmed, and the answer is no.
    co_return now &&PictureChange::isSameThing(picture_, *now, inPicture(area), motion_, pointer,
                                               inPicture(whole));
}

Task<bool> SeenScreen::stillShows(Desktop &desktop, QList<QRectF> areas) const {
    // One grab serves all places, so they are judged at the same moment.
    const Result<QImage> now = co_await desktop.capture->grab(display_);
    co_return now &&std::ranges::all_of(areas, [&](const QRectF &area) {
        return PictureChange::isSameThing(picture_, *now, inPicture(area), motion_);
    });
}

Task<> SeenScreen::refresh(Desktop &desktop) {
    // Layers, keyboard and motion stay as they were, and a failed grab keeps the old picture.
    if (const Result<QImage> now = co_await desktop.capture->grab(display_))
        picture_ = *now;
}

QRect SeenScreen::inPicture(const QRectF &part) const {
    return ScreenShot::toPicture(display_, picture_.size())
        .mapRect(part & display_)
        .toAlignedRect();
}

} // namespace vebo
