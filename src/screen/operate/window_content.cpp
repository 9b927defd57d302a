/*
 * Flattens a window's tree of nodes into lists, and answers from them what is selected and which
 * dialog or page lies around a place. add() walks the tree from the top down, with the menu path
 * and the parent handed on to the children. The other methods only read what it gathered, so it
 * has to run first. Fields, lists and the list in use are kept as pointers into the tree, which
 * must therefore stay in place as long as this is used.
 */
#include "screen/operate/window_content.h"

#include "language/text_normalizer.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/step_rules.h"

namespace vebo {

void WindowContent::addText(TextBox text) {
    text.text.remove(placeInText); // a page may write it, too
    // The same words elsewhere are another text: only where the frames overlap are they taken for
    // one.
    const auto isSame = [&](const TextBox &other) {
        return other.text == text.text && other.frame.intersects(text.frame);
    };
    if (std::ranges::none_of(texts, isSame))
        texts += text;
}

QStringList WindowContent::chosenNames(const UIControl &touched) const {
    // True when the touched control stands in an unselected row of the same list. With the first
    // row selected and a button touched in the third, the first row's name is left out.
    const auto isBesideTouched = [&](const Chosen &one) {
        const auto holdsTouched = [&](const UINode &node) {
            return node.role == UINode::Role::row && !node.isOn && node.frame &&
                   node.frame->contains(touched.frame->center());
        };
        // These checks come before the search, because holdsTouched reads the touched frame
        // without asking whether there is one.
        return one.list && touched.kind != UIControl::Kind::row && touched.frame &&
               !one.place.contains(touched.frame->center()) && one.list->find(holdsTouched);
    };
    const auto isInUse = [this](const Chosen &one) { return one.list == listInUse; };
    // If the focused list has nothing selected, the focus says little, and the names from all
    // lists stay. Ticks have no list and pass in either case.
    const bool isKnown = listInUse && (listInUse->role == UINode::Role::other ||
                                       std::ranges::any_of(chosen, isInUse));
    QStringList names;
    for (const Chosen &one : chosen)
        if ((!isKnown || !one.list || isInUse(one)) && !isBesideTouched(one))
            names += one.name;
    return names;
}

QRectF WindowContent::dialogAround(const QPointF &place, const QRectF &window) const {
    const auto area = [](const QRectF &one) { return one.width() * one.height(); };
    // Starting with the window leaves out dialogs that are as large as it or larger. Of two
    // equally large ones the first stays.
    QRectF inner = window;
    for (const QRectF &one : dialogs)
        if (one.contains(place) && area(one) < area(inner))
            inner = one;
    return inner;
}

QRectF WindowContent::formAround(const QPointF &place, const AppWindow &window) const {
    const QRectF dialog = dialogAround(place, window.frame);
    if (window.isDialog || dialog != window.frame)
        return dialog;
    const auto page =
        std::ranges::find_if(pages, [&](const QRectF &one) { return one.contains(place); });
    // Beside the pages of a window that has commands or a page, there is no form, and the
    // rectangle is empty.
    return page != pages.end() ? *page : isForm ? window.frame : QRectF();
}

void WindowContent::add(const UINode &node, const QRectF &place, const UINode *parent,
                        const QString &menu) {
    const QString path = menu + ' ' + node.name;
    using enum UINode::Role;
    // Of a row with several cells, the first one names it.
    const auto isSameRow = [&](const Chosen &other) {
        // Centres at 100 and 104 are in one row, those at 100 and 105 are not.
        return node.isCell && other.list == parent &&
               std::abs(place.center().y() - other.place.center().y()) < 5;
    };
    const bool isPartOfRow = parent && parent->role == row;
    const bool isNamingRow = node.role == row && node.frame && !(isPartOfRow && parent->isOn) &&
                             std::ranges::none_of(chosen, isSameRow);
    // A focused row stands for the list around it. Focus within a row is passed over, or a mere
    // cell would take the place of the list.
    if (node.isFocused && !isPartOfRow)
        listInUse = node.role == row ? parent : &node;
    const auto *named = node.find([](const UINode &one) { return !one.name.isEmpty(); });
    const QString name = named                   ? named->name.simplified()
                         : node.role == checkbox ? look.beside({.frame = node.frame})
                                                 : QString();
    // Below a menu item or tool bar the path is never empty, for it has at least a blank. So what
    // is on in there isn't taken for a selection.
    if (node.isOn && !name.isEmpty() && menu.isEmpty() &&
        (node.role == checkbox || node.role == menuItem || isNamingRow))
        chosen += {name, place, node.role == row ? parent : nullptr};
    // Two boxes of one name share the short key, where the later one wins; the path can still tell
    // them apart.
    if (node.role == checkbox && !name.isEmpty())
        for (const QString &one : {name, path})
            ticks.insert(TextNormalizer::normalize(one), node.isOn);
    const auto keys = KeyCombo::parse(node.shortcut);
    if (keys && node.isEnabled && !name.isEmpty())
        shortcuts[KeyCombo::symbol(*keys)] += name;
    if (node.role == field)
        fields += &node;
    if (node.role == dialog && node.frame)
        dialogs += *node.frame;
    const auto isAround = [&](const QRectF &part) { return part.contains(place.center()); };
    if (node.role == webArea && node.frame)
        pages += *node.frame;
    // One bar or page anywhere in the tree is enough, and nothing sets it back to true.
    isForm = isForm && node.role != menuBar && node.role != toolBar && node.role != webArea;
    // A bar whose middle lies in a part found earlier belongs to that part.
    if ((node.role == webArea || node.role == toolBar) && node.frame &&
        std::ranges::none_of(parts, isAround))
        parts += *node.frame;
    if (node.role == text && !node.name.isEmpty()) {
        addText({node.name.simplified(), place});
        told += {node.name.simplified(), place};
    }
    const bool hasCommands = node.role == menuItem || node.role == toolBar;
    // Only menu items and tool bars lengthen the path: "Zoom" in "View" gets " View Zoom". A child
    // without a frame is taken to be where its parent is.
    for (const UINode &child : node.children)
        add(child, child.frame.value_or(place), &node, hasCommands ? path : menu);
}

} // namespace vebo
