/*
 * Writes text where the user was typing and can later exchange it. noteHere() records the window
 * at once and its focused fields a little later; write() compares that place with the current one
 * before it hands the text to the writer. A successful write is remembered separately, and
 * replace() works only from that record.
 */
#include "skills/text/field_text.h"

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"
#include "skills/text/text_skill.h"

namespace vebo {

namespace {

bool takesTyping(const UINode &node) {
    return node.role == UINode::Role::field || node.role == UINode::Role::terminal;
}

} // namespace

FieldText::FieldText(Clock &clock, Desktop &desktop, const AppCatalog &catalog, FrontText &front,
                     TextSkill &writer)
    : clock_(clock)
    , desktop_(desktop)
    , catalog_(catalog)
    , front_(front)
    , writer_(writer) {}

void FieldText::noteHere() {
    // Cleared first, so that without a front window write() refuses instead of using an older
    // place.
    here_.reset();
    if (const auto window = front_.window())
        here_ = Place{*window, {}};
    noting_.start(noteFocus());
}

Task<> FieldText::noteFocus() {
    co_await clock_.pause(400ms); // until the notch has given the keyboard back
    if (here_)
        here_->focused = co_await focusedIn(here_->window);
}

Task<std::vector<UINode>> FieldText::focusedIn(AppWindow window) const {
    auto nodes = co_await desktop_.accessibility->focused(window);
    co_return std::move(nodes).value_or(std::vector<UINode>());
}

Task<bool> FieldText::write(QString text) {
    // A note still pending must not change the place during the write. Within the first 400 ms the
    // fields are then unknown, and takesText() accepts any typing field of the same window.
    noting_.stop();
    if (!here_)
        co_return false;
    // A copy, because noteHere() may replace the member while this task is suspended.
    const Place here = *here_;
    if (!co_await takesText(here) || !co_await writer_.writeInto(here.window, text))
        co_return false;
    co_await noteWritten(here.window.id);
    co_return true;
}

Task<bool> FieldText::takesText(Place place) {
    const auto window = front_.window();
    if (!window || window->id != place.window.id || catalog_.isOf(*window, "Calculator") ||
        co_await front_.selection())
        co_return false;
    const std::vector<UINode> focused = co_await focusedIn(*window);
    // A program that tells nothing about its focus can't be checked further, so the matching
    // window has to do.
    if (focused.empty())
        co_return true;
    const auto wasFocused = [&](const UINode &node) {
        return place.focused.empty() || std::ranges::find(place.focused, node.element,
                                                          &UINode::element) != place.focused.end();
    };
    co_return std::ranges::any_of(
        focused, [&](const UINode &node) { return takesTyping(node) && wasFocused(node); });
}

Task<> FieldText::noteWritten(quint32 window) {
    // If the window has gone from the list, nothing stays recorded and replace() returns false.
    written_.reset();
    const QList<AppWindow> windows = desktop_.windows->list();
    const auto place = std::ranges::find(windows, window, &AppWindow::id);
    if (place != windows.end())
        written_ = Place{*place, co_await focusedIn(*place)};
}

Task<bool> FieldText::replace(QString old, QString text) {
    if (!written_ || !co_await desktop_.windows->activate(written_->window.id))
        co_return false;
    const Place place = *written_;
    // The old text must be found and marked in a field first. What is written next then takes its
    // place, and for an empty text Backspace deletes the marked part.
    for (const UINode &field : place.focused) {
        if (!takesTyping(field) || !co_await desktop_.accessibility->mark(field.element, old))
            continue;
        if (text.isEmpty())
            co_return desktop_.keyboard->press(Qt::Key_Backspace).has_value();
        co_return co_await writer_.writeInto(place.window, text);
    }
    co_return false;
}

} // namespace vebo
