/*
 * Checks that a remembered chain of focused nodes is recognised again after the chain has changed,
 * and that the last field in a chain is the one taken.
 */
#include "screen/operate/keyboard_focus.h"

#include <gtest/gtest.h>

using namespace vebo;

using Role = UINode::Role;

static KeyboardFocus on(std::initializer_list<std::pair<Role, const char *>> nodes) {
    KeyboardFocus focus;
    for (const auto &[role, path] : nodes)
        focus.nodes.push_back({.element = {.path = path}, .role = role});
    return focus;
}

TEST(KeyboardFocus, ACellStaysTheSamePlaceWhileItIsWritten) {
    const KeyboardFocus cell =
        on({{Role::other, "window"}, {Role::field, "sheet"}, {Role::row, "B2"}});
    // The window is gone and an editor has come in, yet it is still the same cell. Below, the row
    // may even be missing, but another row, B3, is another place.
    EXPECT_TRUE(
        on({{Role::field, "sheet"}, {Role::field, "editor"}, {Role::row, "B2"}}).isWhere(cell));
    EXPECT_TRUE(on({{Role::field, "sheet"}, {Role::field, "editor"}}).isWhere(cell));
    EXPECT_FALSE(on({{Role::field, "search"}}).isWhere(cell));
    EXPECT_FALSE(on({{Role::field, "sheet"}, {Role::row, "B3"}}).isWhere(cell));
}

TEST(KeyboardFocus, ALineHasTheKeyboardThoughTheDocumentStillTellsSo) {
    KeyboardFocus focus = on({{Role::field, "paragraph"}, {Role::field, "font size"}});
    focus.nodes[0].isMultiLine = true;
    EXPECT_EQ(focus.field()->element.path, "font size");
    focus.nodes.pop_back();
    EXPECT_EQ(focus.field()->element.path, "paragraph");
}
