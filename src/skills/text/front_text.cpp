#include "skills/text/front_text.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"
#include "platform/shown_text.h"

namespace vebo {

namespace {

using Role = UINode::Role;

QString wordsIn(const UINode &node) {
    QStringList lines;
    for (const ShownText &shown : ShownText::of(node))
        if (shown.kind == ShownText::Kind::text)
            lines += shown.text;
    return lines.join('\n');
}

/// Nothing where the text that matters is not told: in an editor or a terminal.
QString toldText(const UINode &window) {
    const auto keepsItsText = [](const UINode &node) {
        return (node.role == Role::field && node.isMultiLine) || node.role == Role::terminal;
    };
    if (window.find(keepsItsText))
        return {};
    const UINode *page = window.find([](const UINode &node) { return node.role == Role::webArea; });
    const QString words = wordsIn(page ? *page : window);
    constexpr qsizetype aFewLabels = 80; // around something that the program draws by itself
    return page || words.size() > aFewLabels ? words : QString();
}

std::optional<quint32> idOf(const std::optional<AppWindow> &window) {
    return window ? std::optional(window->id) : std::nullopt;
}

} // namespace

FrontText::FrontText(AppModel &model, Desktop &desktop)
    : desktop_(desktop) {
    connect(&model.notch(), &Notch::isExpandedChanged, this, [this, &model] {
        if (model.notch().isExpanded()) {
            forgetting_.reset();
            noted_ = idOf(window());
        } else { // a typed request closes the notch before it is carried out
            forgetting_ = model.clock().after(0ms, [this] { noted_.reset(); });
        }
    });
}

QString FrontText::cutForABrain(const QString &text) {
    return firstCharacters(text.left(4 * mostThatABrainReads), mostThatABrainReads);
}

std::optional<AppWindow> FrontText::window() const {
    if (!DesktopLimits::allows(DesktopLimits::Ability::pressKeys)) // Wayland hides which it is
        return std::nullopt;
    QList<AppWindow> windows = desktop_.windows->list();
    windows.removeIf(std::not_fn(&AppWindow::isVisible));
    const auto noted = std::ranges::find(windows, noted_, &AppWindow::id);
    if (noted != windows.end())
        return *noted;
    return windows.isEmpty() ? std::nullopt : std::optional(windows.first());
}

Task<Result<FrontText::Passage>> FrontText::selection() {
    CO_TRY(DesktopLimits::require(DesktopLimits::Ability::selection));
    const auto none = failure(Error::Code::notFound, localized(noSelection));
    // The desktop keeps what was marked last: in whatever program, and however long ago.
    const auto holdsIt = [this](const AppWindow &window) {
        return desktop_.text->isSelectionOf(window.id);
    };
    const std::optional<AppWindow> window = this->window();
    const bool isInFront = window && holdsIt(*window);
    const bool mayBeInUnlistedWindow =
        !window && std::ranges::none_of(desktop_.windows->list(), holdsIt);
    if (!isInFront && !mayBeInUnlistedWindow)
        co_return none;
    const std::optional<QString> text = co_await desktop_.text->selectedText();
    if (!text || text->trimmed().isEmpty())
        co_return none;
    if (!isInFront)
        co_return Passage{*text, std::nullopt};
    const auto marked = co_await desktop_.accessibility->marked(*window);
    if (marked == Accessibility::Marked::nothing)
        co_return none;
    const bool takesText = marked != Accessibility::Marked::textToRead;
    co_return Passage{*text, takesText ? idOf(window) : std::nullopt};
}

Task<Result<FrontText::Passage>> FrontText::windowText() {
    const std::optional<AppWindow> window = this->window();
    if (!window && !DesktopLimits::isWayland())
        co_return failure(Error::Code::notFound, localized("Non c'è nessuna finestra da leggere.",
                                                           "There's no window to read."));
    std::vector<UINode> told;
    if (window)
        told = co_await desktop_.accessibility->read({*window}, {.withTexts = true});
    Result<QString> text = told.empty() ? QString() : toldText(told.front());
    if (text->isEmpty())
        text = co_await readPixels(window);
    if (!text)
        co_return failure(text.error().code, localized("Non riesco a leggere lo schermo.",
                                                       "I can't read the screen."));
    if (text->isEmpty())
        co_return failure(Error::Code::notFound,
                          localized("Non trovo testo in questa finestra.",
                                    "I can't find any text in this window."));
    co_return Passage{cutForABrain(*text), idOf(window)};
}

} // namespace vebo
