/*
 * Merges the controls a program tells of with the text read from its picture into one numbered
 * list, and leads from a number or a point back to a control, its name or a place to click.
 * Numbers are looked up among the listed elements, places among the shown controls, where the
 * smallest one around a point wins. Names fall back on text nearby, judged by row, window and
 * neighbours. As y grows upwards, the bottom of a rectangle is its upper edge on the screen and
 * the top its lower one.
 */
#include "screen/perceive/screen_look.h"

#include "base/characters.h"
#include "base/stable_sort.h"
#include "screen/perceive/grounding.h"

namespace vebo {

namespace {

constexpr qsizetype mostOnScreen = 120;
constexpr double rowHeight = 12;

bool covers(const QRectF &control, const QRectF &text) {
    const auto area = [](const QRectF &rect) { return rect.width() * rect.height(); };
    const double shared = area(control & text);
    // The centre decides for a short name on a large button: 40 by 12 on 200 by 30 shares only 480
    // of 6000, but lies in its middle.
    return shared > (area(control) + area(text) - shared) / 2 || control.contains(text.center());
}

} // namespace

// The gaps across and upright are added, not taken as a diagonal: 10 to the right and 5 higher
// make 15. Rectangles that touch or overlap have 0.
double distance(const QRectF &one, const QRectF &other) {
    const double across = std::max(one.left() - other.right(), other.left() - one.right());
    const double upright = std::max(one.top() - other.bottom(), other.top() - one.bottom());
    return std::max(across, 0.0) + std::max(upright, 0.0);
}

QList<UIControl> ScreenLook::merge(const QList<UIControl> &controls, const QList<TextBox> &text,
                                   const QRectF &display) {
    QList<UIControl> all;
    for (const UIControl &control : controls)
        if (control.frame && control.frame->intersects(display))
            all += control;
    // A copy from before the text is added, so that lines of text are held against controls only
    // and don't push each other out.
    const QList<UIControl> covering = all;
    for (const TextBox &box : text)
        if (characterCount(box.text.trimmed()) >= 2 && box.frame.intersects(display) &&
            std::ranges::none_of(covering,
                                 [&](auto &one) { return covers(*one.frame, box.frame); }))
            all += UIControl{.kind = UIControl::Kind::text,
                             .label = firstCharacters(box.text, 80),
                             .frame = box.frame};
    // Cut before sorting, while the controls still come first: text is what gives way. With 100
    // controls and 50 lines, 20 lines stay.
    all = all.mid(0, mostOnScreen);
    stableSort(all, [&](const UIControl &one) {
        // Rows are bands of 12, counted from the display's upper edge down to that of the control,
        // and go from left to right. Upper edges 13 and 23 below it share a band; 23 and 25 don't.
        return std::pair(int((display.bottom() - one.frame->bottom()) / rowHeight), one.frame->x());
    });
    // Those without a frame follow last, beyond the limit, because the sorting above needs a
    // frame.
    for (const UIControl &control : controls)
        if (!control.frame)
            all += control;
    // Numbered after the sorting, so that the numbers follow the reading order. They replace
    // earlier ones and hold for this list alone.
    for (int number = 1; UIControl & one : all)
        one.id = number++;
    return all;
}

// Points into the list of elements, so it mustn't be kept once that list changes. A target that is
// a place gives null.
const UIControl *ScreenLook::element(const ComputerTarget &target) const {
    const int *const number = std::get_if<int>(&target);
    const auto found =
        number ? std::ranges::find(elements, *number, &UIControl::id) : elements.end();
    return found == elements.end() ? nullptr : &*found;
}

std::optional<UIControl> ScreenLook::control(const ComputerTarget &target) const {
    if (const UIControl *const found = element(target))
        return *found;
    // Only a target given as a place is searched for by position; an unknown number ends here with
    // nothing.
    const auto place = std::holds_alternative<QPointF>(target) ? point(target) : std::nullopt;
    if (!place)
        return std::nullopt;
    std::optional<UIControl> smallest = around(*place);
    if (smallest)
        return smallest;
    // A program that tells nothing of its buttons shows their names all the same.
    constexpr QMarginsF button(24, 10, 24, 10);
    // Across, it counts from the edge of the name, upright from its middle, so a long name isn't
    // at a disadvantage. For a name 60 wide with its middle at (100, 200), the point (140, 204) is
    // 10 + 4 = 14 away.
    const auto distance = [&](const UIControl &one) {
        const QPointF middle = one.frame->center();
        const double beside = std::abs(middle.x() - place->x()) - one.frame->width() / 2;
        return std::max(beside, 0.0) + std::abs(middle.y() - place->y());
    };
    // An empty path marks what came from read text and not from the program.
    for (const UIControl &one : elements)
        if (one.frame && one.element.path.isEmpty() &&
            one.frame->marginsAdded(button).contains(*place) &&
            (!smallest || distance(one) < distance(*smallest)))
            smallest = one;
    return smallest;
}

UIControl ScreenLook::thingAt(const ComputerTarget &target) const {
    const QSizeF small(10, 10);
    const QPointF middle = point(target).value_or(QPointF());
    // Where there is no control, a square of 10 by 10 around the place stands in for one, so that
    // text beside it can still be looked for.
    return control(target).value_or(UIControl{.frame = QRectF(middle - QPointF(5, 5), small)});
}

std::optional<UIControl> ScreenLook::control(const UINode *node) const {
    // The same element is the surest match; then comes whatever lies at the node's middle, and at
    // last a control with just its name and no frame.
    for (const UIControl &one : shown)
        if (node && !node->element.path.isEmpty() && one.element == node->element)
            return one;
    const auto found = node && node->frame ? around(node->frame->center()) : std::nullopt;
    return found || !node ? found : UIControl{.label = node->name};
}

// Controls lie within each other, as a button in a row in a list; the smallest is the innermost.
// Of equal ones, the first stays.
std::optional<UIControl> ScreenLook::around(const QPointF &place) const {
    const auto area = [](const UIControl &one) { return one.frame->width() * one.frame->height(); };
    std::optional<UIControl> smallest;
    for (const UIControl &one : shown)
        if (one.frame && one.frame->contains(place) && (!smallest || area(one) < area(*smallest)))
            smallest = one;
    return smallest;
}

QString ScreenLook::label(const ComputerTarget &target) const {
    const UIControl found = thingAt(target);
    return found.label.isEmpty() ? beside(found) : found.label;
}

QString ScreenLook::shownOn(const UIControl &control) const {
    if (!control.cover.isEmpty())
        return control.cover;
    QStringList lines;
    for (const TextBox &line : text)
        if (control.frame && control.frame->contains(line.frame.center()))
            lines += line.text;
    lines.removeDuplicates(); // some are read twice
    const QString words = lines.join(' ').simplified();
    const bool isName = words == control.label || UIMap::share(words, control.label);
    // A single word isn't enough, and words that merely repeat the label give nothing.
    return words.contains(' ') && !isName ? words : QString();
}

// Text to the left in the same row comes first, then text to the right, and the nearest line above
// only if it is asked for. Several pieces on one side are joined in the order in which they were
// read.
QString ScreenLook::beside(const UIControl &control, bool mayBeAbove) const {
    if (!control.frame)
        return {};
    const QPointF middle = control.frame->center();
    QStringList before, after;
    const TextBox *above = nullptr;
    const quint32 window = windowAt(layers, middle);
    const auto isOwnName = [&](const TextBox &line) { // read together with what follows it
        return control.frame->contains(line.frame.center()) ||
               (!control.label.isEmpty() && line.frame.contains(middle));
    };
    // Text in another window, or within a field or button, belongs to that and doesn't name this
    // control.
    const auto isElsewhere = [&](const TextBox &line) {
        const QPointF place = line.frame.center();
        const auto on = around(place);
        return windowAt(layers, place) != window ||
               (on && (on->kind == UIControl::Kind::field || on->kind == UIControl::Kind::button));
    };
    for (const TextBox &line : text) {
        const QPointF place = line.frame.center();
        if (characterCount(line.text.trimmed()) < 2 || // a scrap that was misread
            isOwnName(line) || isElsewhere(line) || isOfAnother(control, line))
            continue;
        // Middles less than 12 apart are in one row. Above means a greater y, and of the lines
        // there, the one with the lowest lower edge is nearest.
        if (std::abs(place.y() - middle.y()) < rowHeight)
            (place.x() < middle.x() ? before : after) += line.text;
        else if (mayBeAbove && place.y() > middle.y() &&
                 (!above || line.frame.y() < above->frame.y()))
            above = &line;
    }
    return !before.isEmpty()  ? before.join(' ')
           : !after.isEmpty() ? after.join(' ')
           : above            ? above->text
                              : QString();
}

bool ScreenLook::isOfAnother(const UIControl &control, const TextBox &line) const {
    // Text that lies wholly below the control isn't given to a twin.
    if (control.label.isEmpty() || !control.frame || line.frame.bottom() <= control.frame->top())
        return false;
    const QRectF &own = *control.frame;
    // With two equal buttons in a row, a line goes to the nearer one. At equal distance it counts
    // for both, and the control can't be its own rival, as it isn't nearer than itself.
    return std::ranges::any_of(shown, [&](const UIControl &one) {
        return one.kind == control.kind && one.label == control.label && one.frame &&
               one.frame->size() == own.size() &&
               std::abs(one.frame->center().y() - own.center().y()) < rowHeight &&
               windowAt(layers, one.frame->center()) == windowAt(layers, own.center()) &&
               distance(*one.frame, line.frame) < distance(own, line.frame);
    });
}

QList<TextBox> ScreenLook::textIn(const AppWindow &window, const QPointF &place) const {
    const quint32 there = windowAt(layers, place);
    QList<TextBox> lines = text;
    lines.removeIf([&](const TextBox &line) {
        const QPointF middle = line.frame.center();
        const quint32 top = windowAt(layers, middle);
        // A line stays if its middle lies in the window's frame and is covered by nothing but what
        // also lies at the place, such as a menu opened over the window.
        return !window.frame.contains(middle) || (top != window.id && top != there);
    });
    return lines;
}

std::optional<QPointF> ScreenLook::point(const ComputerTarget &target) const {
    if (const auto *place = std::get_if<QPointF>(&target))
        return Grounding::screenPoint(*place, display);
    const UIControl *const found = element(target);
    if (!found || !found->frame)
        return std::nullopt;
    const QRectF &frame = *found->frame;
    // Tried in this order: a row from 100 to 500 gives 300, 140, 220 and 380. Only rows are
    // tested; with a button at all four, the middle is used after all.
    for (const double share : {0.5, 0.1, 0.3, 0.7}) // a row may have a button in its middle
        if (const QPointF there(frame.x() + share * frame.width(), frame.center().y());
            found->kind != UIControl::Kind::row ||
            around(there).value_or(*found).kind != UIControl::Kind::button)
            return there;
    return frame.center();
}

std::optional<QPointF> ScreenLook::placeToScroll(QPointF place, const QRectF &window) const {
    QList<std::pair<double, double>> columns;
    // The place itself comes first with a distance of 0, so it is kept whenever it is free.
    QList<double> ways{place.x()};
    for (const UIControl &one : shown) {
        if (!one.isTurned())
            continue;
        double start = one.frame->left(); // of its name, under which the others have theirs
        for (const TextBox &line : text)
            if (std::abs(line.frame.center().y() - one.frame->center().y()) < rowHeight)
                start = std::min(start, line.frame.left());
        // Heights are left out, since scrolling can bring a control from farther up or down under
        // the pointer.
        columns += {start, one.frame->right()};
        ways += {start - 2, one.frame->right() + 2};
    }
    // The nearest way out is tried first. With a column from 250 to 400 and a place at 300, the
    // ways are 300, 248 and 402: the first is blocked, and 248 is taken if it lies within the
    // window.
    stableSort(ways, [&](double way) { return std::abs(way - place.x()); });
    const auto found = std::ranges::find_if(ways, [&](double way) {
        return window.left() < way && way < window.right() &&
               std::ranges::none_of(
                   columns,
                   [way](const auto &column) {
                       return column.first <= way && way <= column.second;
                   });
    });
    if (found != ways.end())
        return QPointF(*found, place.y());
    // Without a free way the place will do, unless such a control lies right under it; then there
    // is none.
    const auto under = around(place);
    return under && under->isTurned() ? std::nullopt : std::optional(place);
}

} // namespace vebo
