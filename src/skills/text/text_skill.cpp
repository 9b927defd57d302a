/*
 * Writes a text at the cursor of the front window, and reads the selection, the clipboard or the
 * screen for a brain. Writing passes a row of checks, and whichever fails leads to
 * leaveOnClipboard, so the text isn't lost without a word. Reading ends in seen, which shapes what
 * was found, or a label for its absence, into an outcome.
 */
#include "skills/text/text_skill.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "platform/accessibility.h"
#include "platform/desktop_limits.h"
#include "skills/text/front_text.h"

namespace vebo {

namespace {

using DesktopLimits::Ability;

// The first value is for the brain, the second is the sentence for the user, which stays empty
// when there is a text.
DeedOutcome seen(const std::optional<QString> &text, const Text &label) {
    if (text)
        return {FrontText::cutForABrain(*text), QString()}; // a brain is to tell of it
    return {label.english, localized(label)};
}

} // namespace

Task<DeedOutcome> TextSkill::write(QString text, TextWriter::Gap gap) {
    if (io_.model().notch().takesTyping())
        co_return co_await leaveOnClipboard(text);
    if (io_.model().notch().isExpanded()) {
        io_.model().notch().collapse(); // it may have the keyboard
        co_await io_.clock().pause(350ms);
    }
    if (!DesktopLimits::allows(Ability::pressKeys))
        co_return co_await leaveOnClipboard(text);
    // Listed after the pause, when the notch has closed. The first visible window counts as the
    // front one; with none, the text goes to the clipboard.
    const auto windows = desktop_.windows->list();
    const auto front = std::ranges::find_if(windows, &AppWindow::isVisible);
    const auto writing =
        front == windows.end() ? std::nullopt : co_await writer_.write(*front, text, gap);
    if (!writing)
        co_return co_await leaveOnClipboard(text);
    // The lambda keeps a copy of the writing, which the undo needs long after this call.
    io_.history().add({History::Kind::deed, writing->text,
                       [this, writing] { return writer_.takeBack(*writing); }});
    co_return DeedOutcome{"written"};
}

Task<DeedOutcome> TextSkill::leaveOnClipboard(QString text) {
    // Kept to compare with what the clipboard holds afterwards, which shows whether the text has
    // arrived.
    const TextBridge::Content content{{"text/plain", text.toUtf8()}};
    desktop_.text->put(content);
    // Plasma's clipboard takes it only through a program that the user may have switched off.
    if (!DesktopLimits::allows(Ability::clipboard) &&
        co_await desktop_.text->snapshot() != content) {
        io_.fail(localized("Wayland non mi lascia scrivere in quel programma.",
                           "Wayland doesn't let me write in that program."));
        co_return DeedOutcome{"not written: Wayland doesn't allow it"};
    }
    io_.fail(localized("Il testo è negli appunti.", "The text is on the clipboard."));
    co_return DeedOutcome{"not written: the text is on the clipboard"};
}

Task<DeedOutcome> TextSkill::look(LookSource source) {
    switch (source) {
    case LookSource::selection: {
        const auto marked = co_await front_.selection();
        // A refusal is passed on in its own words, to the brain and to the user. Other failures
        // count as nothing marked.
        if (!marked && marked.error().code == Error::Code::refused)
            co_return DeedOutcome{marked.error().message, marked.error().message};
        co_return seen(marked ? std::optional(marked->text) : std::nullopt, FrontText::noSelection);
    }
    case LookSource::clipboard:
        co_return seen(co_await desktop_.text->clipboardText(),
                       {"Gli appunti sono vuoti.", "The clipboard is empty."});
    case LookSource::screen: {
        // The screenContext hook must have been set by now, as calling an empty std::function
        // throws.
        const auto shown = co_await screenContext();
        const QString limit = localized(
            "Questo è solo ciò che si vede ora: documenti e pagine possono continuare.\n",
            "This is only what is in sight now: documents and pages may go on beyond it.\n");
        co_return seen(shown ? std::optional(limit + *shown) : std::nullopt,
                       {"Non riesco a leggere lo schermo.", "I can't read the screen."});
    }
    }
}

} // namespace vebo
