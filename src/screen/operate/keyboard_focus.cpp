#include "screen/operate/keyboard_focus.h"

#include <QRegularExpression>

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

const UINode *withRole(const std::vector<UINode> &nodes, UINode::Role role) {
    const auto found = std::ranges::find(nodes, role, &UINode::role);
    return found == nodes.end() ? nullptr : &*found;
}

bool dealsInPasswords(const RunningApp &app) {
    static const QRegularExpression prompts(
        "pinentry|askpass|gcr-prompter|kwallet|polkit|policykit|1password|bitwarden",
        QRegularExpression::CaseInsensitiveOption);
    return app.isAnyOf({"Security", "WebBrowser"}) ||
           app.frontWindow().classes.join(' ').contains(prompts);
}

} // namespace

Task<KeyboardFocus> KeyboardFocus::read(Perception &eyes) {
    KeyboardFocus focus{eyes.apps.active()};
    if (!focus.app)
        co_return focus;
    const AppWindow window = focus.app->frontWindow();
    focus.nodes =
        (co_await eyes.desktop.accessibility->focused(window)).value_or(std::vector<UINode>());
    focus.isSecure = focus.nodes.empty() ? dealsInPasswords(*focus.app)
                                         : withRole(focus.nodes, UINode::Role::password) != nullptr;
    // Editors have terminals inside too, and not every terminal says that it is one.
    if (!focus.isSecure)
        focus.isSecure = co_await asksForPassword(window.processID);
    co_return focus;
}

const UINode *KeyboardFocus::field() const {
    return isSecure ? nullptr : withRole(nodes, UINode::Role::field);
}

bool KeyboardFocus::isTerminal() const {
    return (app && app->isAnyOf({"TerminalEmulator"})) || withRole(nodes, UINode::Role::terminal);
}

} // namespace vebo
