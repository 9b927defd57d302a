#pragma once

#include "platform/ui_node.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

struct Perception;

/// Where keys would go now.
struct KeyboardFocus {
    std::optional<RunningApp> app;
    std::vector<UINode> nodes; ///< empty when the program doesn't tell
    /// A password is asked for, or may be: the program is of such a kind, and doesn't tell.
    bool isSecure = false;

    static Task<KeyboardFocus> read(Perception &eyes);

    /// Null outside a text field, and in a password field.
    const UINode *field() const;
    bool isTerminal() const;
};

} // namespace vebo
