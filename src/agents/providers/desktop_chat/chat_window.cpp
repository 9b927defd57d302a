/*
 * Finds the window of one application, brings it to the front, and looks for the field to write
 * in. open comes first, as it fixes which window is meant from then on. Before keys, clicks and
 * the search for the field, inFront is asked again, because the user may have switched windows
 * during a pause. read does without that check and works on a window in the background.
 */
#include "agents/providers/desktop_chat/chat_window.h"

#include "agents/providers/desktop_chat/composer_heuristics.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"

namespace vebo {

namespace {

constexpr int mostNodes = 5000;

/// The field with the best score, and of equals the lowest. One that has the keyboard and is called
/// a composer goes before all others.
std::optional<UINode> composerAmong(const std::vector<UINode> &nodes) {
    constexpr double lowest = 8; // a field, not a line that stands for one
    std::optional<UINode> best;
    std::tuple<bool, int, double> highest;
    const auto weigh = [&](const UINode &node) {
        const auto score = node.role == UINode::Role::field
                               ? ComposerHeuristics::score(node.isMultiLine, {node.name, node.hint})
                               : std::nullopt;
        if (!score || !node.frame || node.frame->height() <= lowest)
            return false;
        // Tuples compare from left to right, so a focused field scoring 3 beats an unfocused one
        // scoring 4. More than 2 takes a matching phrase, as being multi-line gives just 1.
        const std::tuple rating(node.isFocused && *score > 2, *score, -node.frame->top());
        if (!best || rating > highest) {
            best = node;
            highest = rating;
        }
        return false; // so that all are seen
    };
    for (const UINode &node : nodes)
        node.find(weigh);
    return best;
}

} // namespace

ChatWindow::ChatWindow(ChatTools &tools, AppEntry app)
    : tools_(tools)
    , desktop_(tools.desktop)
    , app_(std::move(app)) {}

std::optional<AppWindow> ChatWindow::window() const {
    for (const AppWindow &window : desktop_.windows->list())
        if (id_ ? window.id == id_ : isWindowOf(window, app_))
            return window;
    return std::nullopt;
}

std::optional<AppWindow> ChatWindow::inFront() const {
    const auto window = desktop_.windows->active();
    // Our own window having the keyboard, or a locked screen, counts as not in front. id_ isn't
    // compared, so another window of the same application passes.
    const bool isIt = window && isWindowOf(*window, app_) && !desktop_.windows->ownHasKeyboard() &&
                      !tools_.isScreenLocked();
    return isIt ? window : std::nullopt;
}

Task<Result<bool>> ChatWindow::open() {
    if (!window())
        CO_TRY(co_await desktop_.applications->start(app_));
    // A new window has 10 seconds to appear. One that exists already skips the loop.
    const milliseconds end = tools_.clock.uptime() + 10s;
    while (!window() && tools_.clock.uptime() < end)
        co_await tools_.clock.pause(250ms);
    const std::optional<AppWindow> found = window();
    if (!found || !co_await desktop_.windows->activate(found->id))
        co_return false;
    id_ = found->id;
    co_return true;
}

bool ChatWindow::press(QKeyCombination keys) {
    // Keys go to whatever has the keyboard, so the check comes right before the press.
    return inFront() && desktop_.keyboard->press(keys);
}

Task<std::optional<UINode>> ChatWindow::findComposer() {
    // Twelve tries with 300 ms after each make at least 3.6 seconds before giving up. The window
    // is looked up anew for each try.
    for (int tries = 0; tries < 12; ++tries) {
        if (const auto window = inFront())
            if (const auto composer = composerAmong(
                    co_await desktop_.accessibility->read({*window}, {.nodes = mostNodes})))
                co_return composer;
        co_await tools_.clock.pause(300ms);
    }
    co_return std::nullopt;
}

Task<bool> ChatWindow::focus(UINode field) {
    co_await desktop_.accessibility->focus(field.element);
    co_await tools_.clock.pause(150ms);
    // The answer to the focus request isn't relied upon: what counts is whether the field has the
    // keyboard afterwards.
    if (co_await hasKeyboard(field.element))
        co_return true;
    // The frame is asked for again, as the field may have moved since it was found. The window at
    // its centre must belong to the application, or the click would land in one that covers it.
    const auto frame = co_await desktop_.accessibility->frame(field.element);
    const auto target = frame ? desktop_.windows->at(frame->center()) : std::nullopt;
    if (!inFront() || !target || !isWindowOf(*target, app_) ||
        !co_await tools_.click(frame->center()))
        co_return false;
    co_await tools_.clock.pause(200ms);
    co_return co_await hasKeyboard(field.element);
}

Task<bool> ChatWindow::hasKeyboard(UIElement field) {
    const auto window = inFront();
    if (!window)
        co_return false;
    // Without an answer from the accessibility interface, the field counts as not having the
    // keyboard.
    const auto nodes = co_await desktop_.accessibility->focused(*window);
    co_return nodes &&std::ranges::find(*nodes, field, &UINode::element) != nodes->end();
}

Task<std::vector<ShownText>> ChatWindow::read() {
    const auto shown = window();
    if (!shown)
        co_return std::vector<ShownText>();
    const std::vector<UINode> nodes = co_await desktop_.accessibility->read(
        {*shown}, {.withScrolledOut = true, .nodes = mostNodes, .time = 3s});
    co_return nodes.empty() ? std::vector<ShownText>() : ShownText::of(nodes.front());
}

} // namespace vebo
