/*
 * Finds the window the user works in and reads either the marked text or all of its text. While
 * the notch is open, the window noted at its opening takes precedence over the first visible one.
 * selection() weighs the desktop's last marked text against what the accessibility interface
 * reports. windowText() prefers the text a program tells and reads pixels when toldText() returns
 * an empty passage.
 */
#include "skills/text/front_text.h"

#include "base/characters.h"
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

// Goes depth first, so the texts of several editors are later joined in the order of the tree.
void collectEditors(const UINode &node, QList<UIElement> &editors) {
    if (node.role == Role::field && node.isMultiLine)
        editors += node.element;
    for (const UINode &child : node.children)
        collectEditors(child, editors);
}

std::optional<quint32> idOf(const std::optional<AppWindow> &window) {
    return window ? std::optional(window->id) : std::nullopt;
}

} // namespace

FrontText::FrontText(AppModel &model, Desktop &desktop)
    : desktop_(desktop) {
    connect(&model.notch(), &Notch::isExpandedChanged, this, [this, &model] {
        if (model.notch().isExpanded()) {
            // Cancels a forgetting that is still pending from a notch closed just before; it would
            // otherwise wipe the new note.
            forgetting_.reset();
            noted_ = idOf(window());
        } else { // a typed request closes the notch before it is carried out
            forgetting_ = model.clock().after(0ms, [this] { noted_.reset(); });
        }
    });
}

QString FrontText::cutForABrain(const QString &text) {
    // The first cut bounds the work on a huge text. It counts UTF-16 units, of which one visible
    // character can take several, so it leaves four for each before the exact cut.
    return firstCharacters(text.left(4 * mostThatABrainReads), mostThatABrainReads);
}

std::optional<AppWindow> FrontText::window() const {
    if (!DesktopLimits::allows(DesktopLimits::Ability::pressKeys)) // Wayland hides which it is
        return std::nullopt;
    QList<AppWindow> windows = desktop_.windows->list();
    windows.removeIf(std::not_fn(&AppWindow::isVisible));
    // An empty noted_ equals no id, so without a note the search fails and the first visible
    // window is taken. The same happens when the noted window was closed or hidden.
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
    // The desktop's text counts only if the front window owns it, or if no window is known and
    // none of the listed ones owns it. Text marked in a browser is thus not taken for a selection
    // in the editor in front of it.
    const bool isInFront = window && holdsIt(*window);
    const bool mayBeInUnlistedWindow =
        !window && std::ranges::none_of(desktop_.windows->list(), holdsIt);
    QString text;
    if (isInFront || mayBeInUnlistedWindow)
        text = (co_await desktop_.text->selectedText()).value_or(QString());
    // Some programs hand it nothing, or still an earlier part, when the user selects all.
    const QString told = window ? co_await desktop_.accessibility->markedText(*window) : QString();
    // The program's report wins if it includes the desktop's text: "one two" replaces "one". An
    // empty desktop text is contained in any report, so the report then stands alone.
    const bool isTold = !told.isEmpty() && told.contains(text);
    if (isTold)
        text = told;
    if (text.trimmed().isEmpty())
        co_return none;
    if (isTold || !window)
        co_return Passage{text, idOf(window)};
    // Only the desktop vouches for the text here, and it may be old, so the program is asked
    // whether anything is marked now.
    const auto marked = co_await desktop_.accessibility->marked(*window);
    if (marked == Accessibility::Marked::nothing)
        co_return none;
    // For text that can only be read, the passage carries no window id.
    const bool takesText = marked != Accessibility::Marked::textToRead;
    co_return Passage{text, takesText ? idOf(window) : std::nullopt};
}

Task<Result<FrontText::Passage>> FrontText::windowText() {
    const std::optional<AppWindow> window = this->window();
    // On Wayland the window can't be known, so the screen is read without one; elsewhere a missing
    // window is an error.
    if (!window && !DesktopLimits::isWayland())
        co_return failure(Error::Code::notFound, localized("Non c'è nessuna finestra da leggere.",
                                                           "There's no window to read."));
    Passage shown = window ? co_await toldText(*window) : Passage();
    if (shown.text.isEmpty()) {
        const Result<QString> read = co_await readPixels(window);
        if (!read)
            co_return failure(read.error().code, localized("Non riesco a leggere lo schermo.",
                                                           "I can't read the screen."));
        // Pixels show only what is in sight, so the passage is marked as a part.
        shown = {*read, {}, true};
    }
    if (shown.text.isEmpty())
        co_return failure(Error::Code::notFound,
                          localized("Non trovo testo in questa finestra.",
                                    "I can't find any text in this window."));
    const QString text = cutForABrain(shown.text);
    // A text that was shortened here counts as a part too, even if the program told all of it.
    co_return Passage{text, idOf(window), shown.isPart || text.size() < shown.text.size()};
}

Task<FrontText::Passage> FrontText::toldText(AppWindow window) {
    const auto isOf = [](Role role) {
        return [role](const UINode &node) { return node.role == role; };
    };
    const std::vector<UINode> told = co_await desktop_.accessibility->read(
        {window}, {.withTexts = true, .withScrolledOut = true});
    // An empty passage sends windowText() to the pixels; terminals take that way on purpose.
    if (told.empty() || told.front().find(isOf(Role::terminal)))
        co_return Passage();
    QList<UIElement> editors;
    collectEditors(told.front(), editors);
    QStringList written;
    for (const UIElement &editor : std::as_const(editors)) {
        const auto text = co_await desktop_.accessibility->content(editor);
        if (!text) // the screen tells more
            co_return Passage();
        if (!text->isEmpty())
            written += *text;
    }

    const UINode *const page = told.front().find(isOf(Role::webArea));
    const QString words = wordsIn(page ? *page : told.front());
    constexpr qsizetype aFewLabels = 80; // around something that the program draws by itself
    // Labels alone count only beyond 80 characters. A window with 30 characters of labels and no
    // editor text returns nothing here, and its pixels are read instead. Beside a web page or
    // editor text the words are kept at any length, and they come first.
    if (page || !written.isEmpty() || words.size() > aFewLabels)
        written.prepend(words);
    // Some programs tell each paragraph by itself, and only of those in sight.
    co_return Passage{written.join('\n'), {}, !page && editors.size() > 1};
}

} // namespace vebo
