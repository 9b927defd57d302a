#include "screen/operate/keyboard_focus.h"

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/perceive/perception.h"

namespace vebo {

using Role = UINode::Role;

Task<KeyboardFocus> KeyboardFocus::read(Perception &eyes) {
    KeyboardFocus focus{eyes.apps.active()};
    if (!focus.app)
        co_return focus;
    const AppWindow window = focus.app->frontWindow();
    auto told = co_await eyes.desktop.accessibility->focused(window);
    if (!told && focus.app->isAnyOf({"WebBrowser"})) // busy with its page, and nothing may be typed
        told = co_await eyes.desktop.accessibility->focused(window);
    focus.isTold = told.has_value();
    focus.nodes = std::move(told).value_or(std::vector<UINode>());
    // Editors have terminals inside too, and not every terminal says that it is one.
    focus.isTerminal = focus.app->isAnyOf({"TerminalEmulator"}) ||
                       focus.withRole({Role::terminal}) ||
                       (focus.nodes.empty() && co_await runsTerminal(window.processID));
    // GTK 4 takes the keys also for a small window with a field, and then tells that truly.
    const UINode *const field = focus.field();
    const bool isGrabbed = isKeyboardGrabbed() && (!field || field->element.tellsWhatShows);
    focus.isInMenu = isGrabbed || focus.withRole({Role::menuItem, Role::menuBar});
    co_return focus;
}

const UINode *KeyboardFocus::withRole(std::initializer_list<Role> roles) const {
    const auto found = std::ranges::find_if(nodes, [&](const UINode &node) {
        return std::ranges::find(roles, node.role) != roles.end();
    });
    return found == nodes.end() ? nullptr : &*found;
}

bool KeyboardFocus::hasField() const {
    return withRole({Role::field, Role::password});
}

bool KeyboardFocus::takesText() const {
    return hasField() || isTerminal || app->isAnyOf({"Calculator", "Spreadsheet"});
}

const UINode *KeyboardFocus::deafToText() const {
    return takesText() ? nullptr
                       : withRole({Role::button, Role::popup, Role::checkbox, Role::link,
                                   Role::slider, Role::row, Role::webArea});
}

const UINode *KeyboardFocus::field() const {
    // LibreOffice goes on telling the paragraph while a line of its toolbar has the keyboard.
    const auto line = std::ranges::find_if(
        nodes, [](const UINode &node) { return node.role == Role::field && !node.isMultiLine; });
    return withRole({Role::password}) ? nullptr
           : line != nodes.end()      ? &*line
                                      : withRole({Role::field});
}

const UINode *KeyboardFocus::cell() const {
    return hasField() ? withRole({Role::row}) : nullptr;
}

const UINode *KeyboardFocus::pressable() const {
    for (const UINode &item : nodes | std::views::reverse) // the title of its menu comes before it
        if (item.role == Role::menuItem)
            return &item;
    return hasField() ? nullptr
                      : withRole({Role::button, Role::popup, Role::checkbox, Role::link, Role::tab,
                                  Role::row});
}

bool KeyboardFocus::isWhere(const KeyboardFocus &other) const {
    const auto isAmong = [](const UINode &one, const std::vector<UINode> &nodes) {
        return std::ranges::any_of(nodes, [&](const UINode &node) {
            return node.element == one.element ||
                   (!node.whole.isEmpty() && node.whole == one.whole) ||
                   (node.role == one.role && node.frame && node.frame == one.frame);
        });
    };
    const auto hasStayed = [&](const UINode &node) {
        return isAmong(node, nodes) || &node == other.cell() || // not told during a formula
               (node.role == Role::other && other.hasField());  // nor is its window any more
    };
    const auto belongs = [&](const UINode &node) { // a table's cell gets an editor when one types
        return node.role == Role::field || isAmong(node, other.nodes);
    };
    return isInMenu == other.isInMenu &&
           (other.nodes.empty() ||
            (std::ranges::all_of(other.nodes, hasStayed) && std::ranges::all_of(nodes, belongs)));
}

Task<std::optional<QString>> heldIn(Accessibility &programs, UINode field) {
    if (!field.whole.isEmpty()) {
        UIElement whole = field.element;
        whole.path = field.whole;
        if (auto all = co_await programs.content(whole); all && !all->isEmpty())
            co_return all;
    }
    co_return co_await programs.content(field.element);
}

} // namespace vebo
