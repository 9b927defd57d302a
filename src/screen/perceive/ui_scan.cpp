/*
 * Turns the accessibility trees of a program's windows into a numbered list of controls, short
 * enough to go with a question. `UIScan::of` feeds the windows one by one to a `Collector`, which
 * walks each tree and gathers controls, texts and menu items; its `finish` then names bare
 * switches, notes overlaps, picks and orders the list, and numbers it last.
 * `UIScan::removeCovered` is a later step, for when the texts read off the screen are known.
 * Vertical positions grow upwards here, so `bottom()` of a `QRectF` is the upper edge of what one
 * sees.
 */
#include <deque>
#include <QRegularExpression>
#include <QScopeGuard>

#include "base/characters.h"
#include "base/stable_sort.h"
#include "language/text_normalizer.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;
using Role = UINode::Role;

// The first three limits hold for `map` alone; `shown` gets the full lists of what is visible.
constexpr qsizetype mostWindowControls = 80;
constexpr qsizetype mostOpenItems = 30;
constexpr qsizetype mostClosedItems = 6;
// Counts the menu's own title and the item's: File, Export, Image, PNG is still listed, anything
// deeper isn't.
constexpr qsizetype longestMenuPath = 4;

// For a role without an entry, such as a text, `walk` lists no control but still goes into the
// children.
std::optional<Kind> kindOf(Role role) {
    static const QMap<Role, Kind> kinds{
        {Role::button, Kind::button},     {Role::popup, Kind::popup},
        {Role::checkbox, Kind::checkbox}, {Role::tab, Kind::tab},
        {Role::link, Kind::link},         {Role::field, Kind::field},
        {Role::password, Kind::field},    {Role::slider, Kind::slider},
        {Role::row, Kind::row},           {Role::menuItem, Kind::menuItem},
    };
    return kinds.contains(role) ? std::optional(kinds[role]) : std::nullopt;
}

QString ownLabel(const UINode &node) {
    const QString name = node.name.simplified();
    return name.isEmpty() ? node.hint.simplified() : name;
}

/// The first label inside a control that has none of its own.
QString innerText(const UINode &control) {
    // Breadth first, so that a label near the top wins over one deeper down; the control's own
    // name or hint comes before both. The search ends after 24 nodes, takes at most 8 children of
    // each and goes 4 levels down, which bounds the work in large rows.
    std::deque<std::pair<const UINode *, int>> queue{{&control, 0}};
    for (int seen = 0; seen < 24 && !queue.empty(); ++seen) {
        const auto [node, depth] = queue.front();
        queue.pop_front();
        if (QString label = ownLabel(*node); !label.isEmpty())
            return label;
        for (size_t child = 0; depth <= 3 && child < std::min(node->children.size(), 8UZ); ++child)
            queue.emplace_back(&node->children[child], depth + 1);
    }
    return {};
}

/// The largest part that the others leave free; nothing when hardly any of it can be seen.
std::optional<QRectF> uncovered(const QRectF &frame, const QList<QRectF> &covers) {
    const auto area = [](const QRectF &rect) { return rect.width() * rect.height(); };
    QRectF rest = frame;
    for (const QRectF &cover : covers) {
        if (!cover.intersects(rest))
            continue;
        // The strips left, right and on the two other sides of the cover, each as long as the
        // whole side of `rest`. Where the cover reaches beyond an edge, the strip's size is zero
        // or negative and counts as 0 below.
        const QRectF beside[] = {
            {rest.topLeft(), QPointF(cover.left(), rest.bottom())},
            {QPointF(cover.right(), rest.top()), rest.bottomRight()},
            {rest.topLeft(), QPointF(rest.right(), cover.top())},
            {QPointF(rest.left(), cover.bottom()), rest.bottomRight()},
        };
        rest = std::ranges::max(beside, {}, [&](const QRectF &part) {
            return part.width() > 0 && part.height() > 0 ? area(part) : 0;
        });
        if (rest.width() < 6 || rest.height() < 6)
            return std::nullopt;
    }
    // Of a button of 100 by 20 whose right 40 are covered, 60 by 20 is left: 1200 is more than a
    // quarter of 2000, so it stays. With 80 covered, 400 isn't more than 500 and it is dropped. An
    // empty frame gives nothing either, as 0 isn't more than 0.
    return area(rest) > area(frame) / 4 ? std::optional(rest) : std::nullopt;
}

/// What lies above a program's window.
QList<QRectF> coversOf(quint32 window, const QList<ScreenLayer> &layers) {
    QList<QRectF> covers;
    // The layers before the window's own lie above it. A window that isn't among them gets no
    // covers and counts as wholly visible.
    const auto own = std::ranges::find(layers, window, &ScreenLayer::window);
    if (own != layers.end())
        for (auto layer = layers.begin(); layer != own; ++layer)
            covers += layer->parts;
    return covers;
}

/// How much of the control's label can be read in the area.
double readableIn(const QRectF &area, const UIControl &control, const QList<TextBox> &read) {
    QStringList there;
    for (const TextBox &box : read)
        if (area.contains(box.frame.center()))
            there += TextNormalizer::words(box.text);
    const QStringList label = TextNormalizer::words(control.label);
    const auto found =
        std::ranges::count_if(label, [&](const QString &word) { return there.contains(word); });
    // With only “Save” read of “Save file” this is 0.5. The test for an empty label avoids a
    // division by zero.
    return label.isEmpty() ? 0 : double(found) / double(label.size());
}

/// Row by row. Where there are too many, those stay that the question names, if only by what stands
/// beside them: of fifty buttons “Delete” the one in the line of “Rossi”.
QList<UIControl> forReading(QList<UIControl> all, const QList<TextBox> &texts,
                            const QString &question) {
    if (all.size() > mostWindowControls) {
        const QSet<QString> wanted = UIMap::stems(question);
        QList<std::pair<double, QSet<QString>>> named; // with their heights
        const auto note = [&](const QString &text, const QRectF &frame) {
            if (const auto words = UIMap::stems(text) & wanted; !words.isEmpty())
                named.emplaceBack(frame.center().y(), words);
        };
        for (const TextBox &text : texts)
            note(text.text, text.frame);
        // `walk` doesn't go into buttons and links, so their words may be missing from the texts
        // and are noted from the labels.
        for (const UIControl &one : std::as_const(all))
            note(one.label, *one.frame);
        // The smallest key comes first, hence the minus signs. For “delete Rossi”, the button
        // beside “Rossi” finds 2 wanted words on its line, its own label included, and the other
        // buttons “Delete” find 1. Ties go by the control's own label, then rows come last.
        stableSort(all, [&](const UIControl &one) {
            QSet<QString> beside;
            for (const auto &[height, words] : std::as_const(named))
                if (std::abs(height - one.frame->center().y()) < 10)
                    beside |= words;
            return std::tuple(-beside.size(), -(UIMap::stems(one.label) & wanted).size(),
                              one.kind == Kind::row);
        });
        all.resize(mostWindowControls);
    }
    const auto top = [](const UIControl &one) { return one.frame->bottom(); };
    stableSort(all, [&](const UIControl &one) { return -top(one); });
    // Upper edges within 6 of the row's first one make a row, which is sorted from left to right.
    // With edges at 500, 497 and 490, the first two share a row and the third begins the next.
    // Measuring from the first, not from the neighbour, keeps a staircase of controls from
    // becoming one row.
    for (auto first = all.begin(); first != all.end();) {
        const auto end =
            std::find_if(first, all.end(), [&](auto &one) { return top(*first) - top(one) > 6; });
        stableSort(std::ranges::subrange(first, end), [](auto &one) { return one.frame->x(); });
        first = end;
    }
    return all;
}

// Serves one scan: `take` for each window, the front one first, then `finish` once. The lists grow
// over all the windows, while the covers are replaced for each.
class Collector {
public:
    explicit Collector(const QRectF &display)
        : display_(display) {}

    /// What the covers leave to be seen of the window.
    void take(const UINode &window, const QList<QRectF> &covers) {
        covers_ = covers;
        // The window must have a frame, which `UIScan::of` checks.
        walk(window, *window.frame & display_);
    }
    UIScan finish(const QString &question) {
        // The names must be there before the next steps, which copy the controls into `overlaps`
        // and the two lists.
        nameSwitches();
        findOverlaps();
        scan_.shown = openItems_ + titles_ + controls_ + arrows_;
        scan_.map.controls = forReading(controls_, texts_, question) + titles_ +
                             openItems_.mid(0, mostOpenItems) + closedItemsFor(question);
        // The numbers follow the final order, from 1. The copies in `shown` and `overlaps` keep
        // the id 0, and so `removeCovered` matches by `element`.
        for (int number = 1; UIControl & control : scan_.map.controls)
            control.id = number++;
        return scan_;
    }

private:
    static bool areOnLine(const QRectF &one, const QRectF &other) {
        return std::abs(one.center().y() - other.center().y()) < 10;
    }

    /// Many a switch has its name beside it, and so has a choice that is still to be made.
    void nameSwitches() {
        for (UIControl &one : controls_) {
            if ((one.kind != Kind::checkbox && one.kind != Kind::popup) || !one.label.isEmpty())
                continue;
            QStringList beside;
            for (const TextBox &text : std::as_const(texts_))
                if (areOnLine(text.frame, *one.frame))
                    beside += text.text;
            // In a table with the heads “Read” and “Write”, the two boxes in the line of “Rossi”
            // become “Rossi Read” and “Rossi Write”. With nothing beside or above, the label stays
            // empty.
            one.label = UIScan::label((beside + headsOf(one)).join(' '));
        }
    }

    /// The head of its column, in a table with several of them on a line
    QStringList headsOf(const UIControl &one) const {
        // The control counts itself, so more than 1 means that another of its kind shares the
        // line, and the words beside them can't tell the two apart.
        const auto onLine = std::ranges::count_if(controls_, [&](const UIControl &other) {
            return other.kind == one.kind && areOnLine(*other.frame, *one.frame);
        });
        const double column = one.frame->center().x();
        QList<TextBox> above = texts_;
        above.removeIf([&](const TextBox &text) {
            return text.frame.y() < one.frame->bottom() || text.frame.left() > column ||
                   text.frame.right() < column;
        });
        const auto nearest =
            std::ranges::min_element(above, {}, [](const TextBox &text) { return text.frame.y(); });
        return onLine > 1 && nearest != above.end() ? QStringList(nearest->text) : QStringList();
    }

    void walk(const UINode &node, const QRectF &clip) {
        // Runs at every return below, so that a node's siblings don't inherit its holder or its
        // page.
        const QScopeGuard leaving([this, holder = holder_, isInPage = isInPage_] {
            holder_ = holder;
            isInPage_ = isInPage;
        });
        isInPage_ = isInPage_ || node.role == Role::webArea;
        // Comes before the test against the clip, as a menu bar need not lie within its window.
        if (node.role == Role::menuBar)
            return takeMenuBar(node);
        // Skips the whole branch. A missing or empty frame is no reason for that, since the
        // children may have places of their own.
        if (node.frame && !node.frame->isEmpty() && !node.frame->intersects(clip))
            return;
        if (node.role == Role::text && node.frame)
            texts_ += {node.name, *node.frame};
        const auto kind = kindOf(node.role);
        if (kind && node.frame && node.frame->width() > 2 && node.frame->height() > 2) {
            const QString label = kind == Kind::field ? ownLabel(node) : innerText(node);
            // Only a visible part is kept, so that the middle of the frame is a point that no
            // other window covers.
            const auto frame = uncovered(*node.frame & clip, covers_);
            // A button or link without a label is left out, for no words could name it. These four
            // stay, and `nameSwitches` may still find a name for two of them.
            const bool mayBeUnnamed = kind == Kind::field || kind == Kind::checkbox ||
                                      kind == Kind::popup || kind == Kind::slider;
            if (frame && (mayBeUnnamed || !label.isEmpty())) {
                // This control lies over the middle of the field that holds it, so a click there
                // would reach the control and not the field.
                if (holder_ >= 0 && controls_[holder_].kind == Kind::field &&
                    frame->contains(controls_[holder_].frame->center())) {
                    controls_[holder_].cover = label; // a button inside a short field
                    controls_[holder_].mayAct = true;
                }
                controls_ += {.kind = *kind,
                              .label = UIScan::label(label),
                              .frame = frame,
                              .enabled = node.isEnabled,
                              .element = node.element,
                              .isOn = node.isOn,
                              .isDefault = node.isDefault,
                              .isReadOnly = node.isReadOnly,
                              .mayAct = isInPage_,
                              .link = node.link};
                // Without arrows the rectangle is empty and `uncovered` returns nothing. Arrows go
                // to `shown` only.
                if (const auto arrows = uncovered(node.arrows.value_or(QRectF()) & clip, covers_))
                    arrows_ += {.kind = Kind::slider,
                                .label = controls_.last().label,
                                .frame = arrows,
                                .mayAct = true};
                // `holders_` grows in step with `controls_`, so that one index fits both. From
                // here on, this control is the holder of what is found inside it.
                holders_ += holder_;
                holder_ = holders_.size() - 1;
            }
            const bool holdsOthers = kind == Kind::row && node.find([](const UINode &inner) {
                return inner.role == Role::checkbox || inner.role == Role::button;
            });
            // The walk ends at these, even when the control itself wasn't listed. A row with a
            // button or checkbox in it is entered, so that those can be listed too.
            if (kind == Kind::button || kind == Kind::link || kind == Kind::popup ||
                (kind == Kind::row && !holdsOthers))
                return;
        }
        // Backwards, which puts what is drawn last at the front of `controls_`; `findOverlaps`
        // tells by the index which one is upper.
        for (const UINode &child : node.children | std::views::reverse)
            walk(child, clip);
    }

    bool isPartOf(qsizetype control, qsizetype other) const {
        // Climbs from holder to holder until it meets the other or reaches -1. A holder is listed
        // before its parts, so the index falls with each step.
        while (control >= 0 && control != other)
            control = holders_[control];
        return control == other;
    }

    /// Programs draw later what is to lie on top, and so it comes first here.
    void findOverlaps() {
        for (qsizetype upper = 0; upper < controls_.size(); ++upper)
            for (qsizetype lower = upper + 1; lower < controls_.size(); ++lower) {
                const QRectF &one = *controls_[upper].frame;
                const QRectF &other = *controls_[lower].frame;
                if ((one.contains(other.center()) || other.contains(one.center())) &&
                    !isPartOf(upper, lower) && !isPartOf(lower, upper))
                    scan_.overlaps += {controls_[upper], controls_[lower]};
            }
    }

    /// Each window of a program may have one: that of the front window counts.
    void takeMenuBar(const UINode &bar) {
        if (!scan_.menuBar.isEmpty())
            return;
        for (const UINode &menu : bar.children) {
            if (menu.name.isEmpty())
                continue;
            scan_.menuBar[menu.name] = menu;
            // A title that can't be seen isn't listed, but its items are taken all the same.
            if (menu.frame && uncovered(*menu.frame, covers_))
                titles_ += {.kind = Kind::menu,
                            .label = menu.name,
                            .frame = menu.frame,
                            .element = menu.element,
                            .mayAct = menu.children.empty()};
            takeItems(menu, {menu.name});
        }
    }

    void takeItems(const UINode &menu, const QStringList &path) {
        // An item adds its own title to the path: at 3 titles the items are still taken, at 4 no
        // more.
        if (path.size() >= longestMenuPath)
            return;
        for (const UINode &item : menu.children) {
            if (item.name.isEmpty())
                continue;
            if (!item.children.empty()) {
                takeItems(item, path + QStringList(item.name));
                continue;
            }
            const bool isOpen = item.frame && item.frame->width() > 1 && item.frame->height() > 1 &&
                                item.frame->intersects(display_);
            // In a closed menu such an item is listed as a plain menu item; `isOn` is passed on in
            // both cases.
            const bool hasTick = isOpen && item.role == Role::checkbox;
            (isOpen ? openItems_ : closedItems_) +=
                {.kind = hasTick ? Kind::checkbox : Kind::menuItem,
                 .label = item.name,
                 .frame = isOpen ? item.frame : std::nullopt,
                 .menuPath = path + QStringList(item.name),
                 .enabled = item.isEnabled,
                 .shortcut = item.shortcut,
                 .element = item.element,
                 .isOn = item.isOn};
        }
    }

    QList<UIControl> closedItemsFor(const QString &question) {
        // Must come before the paths are gathered, because the positions from `rankMenu` are used
        // as positions in `closedItems_`.
        stableSort(closedItems_, [](const UIControl &item) { return !item.enabled; });
        QList<QStringList> paths;
        for (const UIControl &item : closedItems_)
            paths += item.menuPath;
        QList<UIControl> best;
        for (const qsizetype position : UIMap::rankMenu(paths, question, mostClosedItems))
            best += closedItems_[position];
        return best;
    }

    QRectF display_;
    UIScan scan_;
    QList<QRectF> covers_;
    QList<UIControl> controls_, titles_, openItems_, closedItems_;
    QList<UIControl> arrows_; ///< of numbers, for which the numbers themselves are listed
    QList<TextBox> texts_;
    QList<qsizetype> holders_; ///< of each of the controls: the one that it is a part of
    // The index of the innermost listed control around the current node, or -1 outside of any.
    qsizetype holder_ = -1;
    bool isInPage_ = false;
};

std::optional<QString> pageIn(const UINode &window) {
    const UINode *page = window.find([](const UINode &node) { return !node.address.isEmpty(); });
    if (!page)
        return std::nullopt;
    return window.name.isEmpty() ? page->address : window.name + " — " + page->address;
}

} // namespace

UIScan UIScan::of(const std::vector<UINode> &windows, const QList<ScreenLayer> &layers,
                  const QRectF &display, const QString &question) {
    Collector collector(display);
    for (const UINode &window : windows)
        if (window.frame && window.frame->intersects(display))
            collector.take(window, coversOf(window.window, layers));
    UIScan scan = collector.finish(question);
    // The front window alone decides: a page in one behind it isn't reported.
    if (!windows.empty())
        scan.page = pageIn(windows.front());
    return scan;
}

void UIScan::removeCovered(const QList<TextBox> &read) {
    for (const auto &[upper, lower] : std::as_const(overlaps)) {
        const QRectF both = *upper.frame & *lower.frame;
        // On a tie, as when nothing was read, the upper one counts as seen. If “Open” below is
        // read in full (1) but only half of “Save file” above (0.5), the lower one is seen.
        const bool isUpperSeen = readableIn(both, upper, read) >= readableIn(both, lower, read);
        const UIControl &seen = isUpperSeen ? upper : lower;
        const UIControl &covered = isUpperSeen ? lower : upper;
        // The unseen upper control may still get a click meant for the lower one, so its name is
        // kept there, though it leaves the lists itself.
        if (!isUpperSeen && upper.frame->contains(lower.frame->center()))
            for (QList<UIControl> *const all : {&map.controls, &shown})
                for (UIControl &one : *all)
                    if (one.element == lower.element) {
                        one.cover = upper.label;
                        one.mayAct = true;
                    }
        // Where the middle of the covered one stays free, both are kept.
        if (!seen.frame->contains(covered.frame->center()))
            continue;
        const auto isCovered = [&](const UIControl &one) { return one.element == covered.element; };
        map.controls.removeIf(isCovered);
        shown.removeIf(isCovered);
    }
}

std::optional<UIElement> UIScan::menuItem(const QStringList &path) const {
    // The path must hold at least the menu's title.
    UINode item = menuBar.value(path.first());
    for (const QString &title : path.mid(1)) {
        const auto next = std::ranges::find(item.children, title, &UINode::name);
        if (next == item.children.end())
            return std::nullopt;
        // The copy is made first, since `next` points into the children of `item`, which the
        // assignment replaces.
        item = UINode(*next);
    }
    return item.element;
}

QString UIScan::label(const QString &name) {
    constexpr qsizetype half = 100; // what a long name is about may stand at its end
    const QString whole = name.simplified();
    // 200 characters stay as they are; of 250, the middle 50 give way to “…”.
    return characterCount(whole) <= 2 * half
               ? whole
               : firstCharacters(whole, half) + "…" + lastCharacters(whole, half);
}

} // namespace vebo
