#pragma once

#include "platform/ui_node.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

class Accessibility;
struct Perception;

/// Where keys would go now.
struct KeyboardFocus {
    std::optional<RunningApp> app;
    std::vector<UINode> nodes;
    bool isTold = false; ///< whether the program tells; what it tells may still be nothing
    bool isTerminal = false;
    bool isInMenu = false; ///< an open one has the keys, whatever the nodes say

    static Task<KeyboardFocus> read(Perception &eyes);

    /// The first node with one of these roles, or null.
    const UINode *withRole(std::initializer_list<UINode::Role> roles) const;
    /// One that takes typing, be it for a password.
    bool hasField() const;
    /// Be it without a field, as in a calculator.
    bool takesText() const;
    /// Such as a button, where letters are lost or even commands; nothing where text may go.
    const UINode *deafToText() const;
    /// Null outside a text field, and in a password field.
    const UINode *field() const;
    /// Whether it takes several of them.
    bool hasLines() const { return field() && field()->isMultiLine; }
    /// The one of a sheet in which typing would begin.
    const UINode *cell() const;
    /// What Return or Space would press; null in a text field.
    const UINode *pressable() const;

    /// As far as the other was known. Some programs give a field a new name on the bus each time.
    bool isWhere(const KeyboardFocus &other) const;
    bool operator==(const KeyboardFocus &other) const {
        return isWhere(other) && other.isWhere(*this);
    }
};

/// What stands in the field; of a date, that is all of it and not its day alone.
Task<std::optional<QString>> heldIn(Accessibility &programs, UINode field);

} // namespace vebo
