/*
 * Remembers the window and its focused elements, and later pastes there only if they still fit.
 * note has to come first, as write gives nothing without a place. The window is stored at once,
 * the focus only after a pause, and the writing itself is left to TextWriter.
 */
#include "skills/text/typing_place.h"

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"

namespace vebo {

void TypingPlace::note() {
    place_.reset();
    if (const auto window = front_.window())
        place_ = Place{*window, {}};
    noting_.start(noteFocus());
}

Task<> TypingPlace::noteFocus() {
    co_await clock_.pause(400ms); // until the notch has given the keyboard back
    if (place_)
        place_->focused = co_await focusedIn(place_->window);
}

Task<std::vector<UINode>> TypingPlace::focusedIn(AppWindow window) const {
    auto nodes = co_await desktop_.accessibility->focused(window);
    co_return std::move(nodes).value_or(std::vector<UINode>());
}

Task<std::optional<Writing>> TypingPlace::write(QString text) {
    // A focus noted from now on would no longer be the one from back then. If it hasn't been noted
    // yet, the list stays empty and any field that takes typing will do.
    noting_.stop();
    if (!place_ || !co_await takesText(*place_))
        co_return std::nullopt;
    co_return co_await writer_.write(place_->window, text, TextWriter::Gap::betweenWords);
}

Task<bool> TypingPlace::takesText(Place place) {
    const auto window = front_.window();
    if (!window || window->id != place.window.id || catalog_.isOf(*window, "Calculator"))
        co_return false;
    if (const auto marked = co_await front_.selection(); marked && marked->window)
        co_return false; // it would take the place of that text
    const std::vector<UINode> focused = co_await focusedIn(*window);
    if (focused.empty()) // many a program doesn't tell, but files take no text
        co_return !catalog_.isOf(*window, "FileManager");
    // If field A was noted and B has the keyboard now, nothing is written, even in the same
    // window.
    const auto isMeant = [&](const UINode &node) {
        const bool wasFocused =
            place.focused.empty() ||
            std::ranges::find(place.focused, node.element, &UINode::element) != place.focused.end();
        return wasFocused && TextWriter::takesTyping(node);
    };
    co_return std::ranges::any_of(focused, isMeant);
}

} // namespace vebo
