#pragma once

#include <chrono>

#include "platform/ui_node.h"
#include "platform/windows.h"

namespace vebo {

/// The controls and texts of other programs. A program that hangs costs a second, and one that
/// tells nothing of itself gives nothing.
class Accessibility {
public:
    static std::unique_ptr<Accessibility> ofSystem();

    virtual ~Accessibility() = default;

    /// How much to read. At a limit, what was read so far is given.
    struct Scope {
        bool withClosedMenus = false;
        bool withTexts = false;       ///< paragraphs too; else only the short texts that are names
        bool withScrolledOut = false; ///< also what lies outside the visible part of a page
        bool withHidden = false;      ///< the same of all lists, and what stands on other tabs
        /// Also outside menus and pages, where that takes as long as all else: which keys press the
        /// buttons, and where they lead
        bool withPurpose = false;
        int nodes = 3000;
        std::chrono::milliseconds time{1600};
    };

    /// What these windows of one program show: a node for each that the program describes, in
    /// their order, and then one for each list or menu that has popped up.
    virtual Task<std::vector<UINode>> read(QList<AppWindow> windows, Scope scope) = 0;

    /// The nodes of the window's program that claim to have the keyboard, with their names and
    /// places and without their children. Browsers have several. Nothing when the program doesn't
    /// tell.
    virtual Task<std::optional<std::vector<UINode>>> focused(AppWindow window) = 0;

    enum class Marked { nothing, textToRead, textToEdit };
    /// What is marked in the window. Nothing when its program doesn't tell.
    virtual Task<std::optional<Marked>> marked(AppWindow window) = 0;
    /// The text that is marked in the field with the keyboard: some programs don't hand "select
    /// all" to the desktop. Empty when there is none, or it isn't told.
    virtual Task<QString> markedText(AppWindow window) = 0;

    /// What stands in a field now. It may be a password, which some programs hand out like any
    /// text: compare it, but never show, log or send it.
    virtual Task<std::optional<QString>> content(UIElement field) = 0;

    /// The characters on both sides of the cursor, or of what is marked in the field: no text at
    /// its beginning and end. Nothing when its program doesn't tell.
    struct Neighbours {
        QString before, after;
    };
    virtual Task<std::optional<Neighbours>> besideCursor(UIElement field) = 0;

    /// The line of a terminal or a text in which the cursor stands. Nothing when its program
    /// doesn't tell.
    virtual Task<std::optional<QString>> cursorLine(UIElement field) = 0;

    /// Its name and its place as they are now; nothing while it isn't shown. To use it, click it:
    /// programs may run a whole dialog before they answer a call that presses something.
    virtual Task<std::optional<UINode>> now(UIElement element) = 0;
    Task<std::optional<QRectF>> frame(UIElement element) {
        const auto node = co_await now(std::move(element));
        co_return node ? node->frame : std::nullopt;
    }
    virtual Task<bool> focus(UIElement field) = 0;
    /// Marks a text that stands in a field. False when it doesn't, or stands there twice.
    virtual Task<bool> mark(UIElement field, QString text) = 0;
};

} // namespace vebo
