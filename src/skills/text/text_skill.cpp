#include "skills/text/text_skill.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "platform/accessibility.h"
#include "platform/desktop_limits.h"
#include "platform/input_watch.h"
#include "skills/text/front_text.h"

namespace vebo {

namespace {

using DesktopLimits::Ability;

const DeedOutcome written{"written"};

/// In a terminal a line break would run what was written, and so would other control characters.
QString onOneLine(QString text) {
    for (QChar &character : text)
        if (character.category() == QChar::Other_Control ||
            character.category() == QChar::Separator_Line ||
            character.category() == QChar::Separator_Paragraph)
            character = ' ';
    const bool goesOn = text.startsWith(' ');
    return (goesOn ? " " : "") + text.trimmed();
}

/// The old terminals of X, which know nothing of Ctrl+Shift+V.
bool pastesWithInsert(const AppWindow &window) {
    static const QStringList terminals{"xterm", "uxterm", "koi8rxterm", "rxvt", "urxvt"};
    return std::ranges::any_of(window.classes, [](const QString &name) {
        return terminals.contains(name, Qt::CaseInsensitive);
    });
}

DeedOutcome seen(const std::optional<QString> &text, const Text &label) {
    if (text)
        return {FrontText::cutForABrain(*text),
                localized("Ho letto il testo, ma adesso nessun modello risponde.",
                          "I've read the text, but no model is answering now.")};
    return {label.english, localized(label)};
}

} // namespace

TextSkill::TextSkill(SkillIO &io, Clock &clock, Desktop &desktop, const AppCatalog &catalog,
                     FrontText &front)
    : io_(io)
    , clock_(clock)
    , desktop_(desktop)
    , catalog_(catalog)
    , front_(front) {}

Task<DeedOutcome> TextSkill::write(QString text) {
    if (io_.model().notch().takesTyping())
        co_return co_await leaveOnClipboard(text);
    if (io_.model().notch().isExpanded()) {
        io_.model().notch().collapse(); // it may have the keyboard
        co_await clock_.pause(350ms);
    }
    if (!DesktopLimits::allows(Ability::pressKeys))
        co_return co_await leaveOnClipboard(text);
    if (const auto front = frontWindow(); front && co_await writeInto(*front, text)) {
        const auto undo = [this, id = front->id, text] { return takeBack(id, text); };
        io_.history().add({History::Kind::deed, text,
                           isTerminal(*front) ? History::Undo() : History::Undo(undo)});
        co_return written;
    }
    co_return co_await leaveOnClipboard(text);
}

Task<DeedOutcome> TextSkill::dictate(QString text) {
    const auto front = frontWindow();
    const bool goesOn = front && dictatedInto_ == front->id;
    if (goesOn && !text.isEmpty() && text.front().isLetterOrNumber())
        text.prepend(' ');
    dictatedInto_.reset();
    const DeedOutcome outcome = co_await write(text);
    if (outcome != written)
        co_return outcome;
    if (const auto place = frontWindow())
        dictatedInto_ = place->id;
    inputWatch_ = desktop_.inputWatch->watch(InputWatch::Posted::yes, [this](UserInput input) {
        if (input.kind == UserInput::Kind::key || input.kind == UserInput::Kind::click)
            dictatedInto_.reset();
    });
    co_return outcome;
}

std::optional<AppWindow> TextSkill::frontWindow() const {
    const auto windows = desktop_.windows->list();
    const auto front = std::ranges::find_if(windows, &AppWindow::isVisible);
    return front == windows.end() ? std::nullopt : std::optional(*front);
}

Task<bool> TextSkill::writeInto(AppWindow window, QString text) {
    if (!co_await desktop_.windows->activate(window.id) || !co_await takesText(window))
        co_return false;
    if (pastesWithInsert(window))
        co_return co_await desktop_.text->pasteWith(Qt::SHIFT | Qt::Key_Insert, onOneLine(text));
    if (isTerminal(window))
        co_return co_await desktop_.text->pasteWith(Qt::CTRL | Qt::SHIFT | Qt::Key_V,
                                                    onOneLine(text));
    co_return co_await desktop_.text->paste(text);
}

bool TextSkill::isTerminal(const AppWindow &window) const {
    return pastesWithInsert(window) || catalog_.isOf(window, "TerminalEmulator");
}

/// Only what still stands right before the cursor is marked, and so known to be the text.
Task<Result<>> TextSkill::takeBack(quint32 window, QString text) {
    co_await clock_.pause(350ms); // until the notch has given the keyboard back
    if (co_await desktop_.windows->activate(window)) {
        for (int left = characterCount(text); left > 0; --left)
            if (const Result<> pressed = desktop_.keyboard->press(Qt::SHIFT | Qt::Key_Left);
                !pressed)
                break;
        for (int look = 0; look < 10; ++look) {
            co_await clock_.pause(100ms);
            if (co_await desktop_.text->selectedText() == text)
                co_return desktop_.keyboard->press(Qt::Key_Backspace);
        }
        (void)desktop_.keyboard->press(Qt::Key_Right); // the cursor goes back to its place
    }
    co_return failure(Error::Code::refused,
                      localized("Il testo resta: lì è cambiato qualcosa.",
                                "The text stays: something has changed there."));
}

/// A page in which no field has the keyboard swallows what is pasted.
Task<bool> TextSkill::takesText(AppWindow window) {
    if (!catalog_.isOf(window, "WebBrowser"))
        co_return true;
    const auto nodes = co_await desktop_.accessibility->focused(window);
    const auto isOnlyRead = [](const UINode &node) {
        using enum UINode::Role;
        return node.role == webArea || node.role == link || node.role == button;
    };
    co_return !nodes || nodes->empty() || !std::ranges::all_of(*nodes, isOnlyRead);
}

Task<DeedOutcome> TextSkill::leaveOnClipboard(QString text) {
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
        if (!marked && marked.error().code == Error::Code::refused)
            co_return DeedOutcome{marked.error().message, marked.error().message};
        co_return seen(marked ? std::optional(marked->text) : std::nullopt, FrontText::noSelection);
    }
    case LookSource::clipboard:
        co_return seen(co_await desktop_.text->clipboardText(),
                       {"Gli appunti sono vuoti.", "The clipboard is empty."});
    case LookSource::screen:
        co_return seen(co_await screenContext(),
                       {"Non riesco a leggere lo schermo.", "I can't read the screen."});
    }
}

} // namespace vebo
