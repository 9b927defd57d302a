/*
 * Writes into other programs by activating their window and pasting, and later finds that text
 * again to replace it or bring back what stood there. A write yields a record of the window, the
 * focused fields, the text and what was selected, and the later calls work from that record. To
 * replace, the old text is first marked, through accessibility or with key presses, or in a
 * terminal deleted with Backspace, and then the new one is pasted. Each step may suspend, so focus
 * and cursor can change in between, and results are checked by reading them back.
 */
#include "skills/text/text_writer.h"

#include "base/characters.h"
#include "base/text.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/input_watch.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"

namespace vebo {

/// In a terminal a line break would run what was written, and so would other control characters.
static QString onOneLine(QString text) {
    // Each of these turns into a space of its own, so that words stay apart: "a\tb" becomes "a b",
    // and "\r\n" leaves two spaces.
    for (QChar &character : text)
        if (character.category() == QChar::Other_Control ||
            character.category() == QChar::Separator_Line ||
            character.category() == QChar::Separator_Paragraph)
            character = ' ';
    return text.trimmed();
}

/// The old terminals of X, which know nothing of Ctrl+Shift+V.
static bool pastesWithInsert(const AppWindow &window) {
    static const QStringList terminals{"xterm", "uxterm", "koi8rxterm", "rxvt", "urxvt"};
    return std::ranges::any_of(window.classes, [](const QString &name) {
        return terminals.contains(name, Qt::CaseInsensitive);
    });
}

/// "mon" and "day" are one word, "(" and "day" belong together.
static bool needsGapBehind(QChar last) {
    static const QString opening = "([{<«“‘\"'/\\@#_-=";
    return !last.isSpace() && !opening.contains(last);
}

/// ", and then" goes on at once; "(and then)", "-5" and a quoted word don't.
static bool needsGapBefore(const QString &text) {
    // The text must not be empty here, as its first character is read.
    static const QString closing = ".,;:!?…)]}>»”’%", quotes = "'\"";
    const QChar first = text.front();
    const bool isQuote = quotes.contains(first);
    // A quote opens a word when the same one comes again later and no space follows it: "'so' he"
    // gets a gap, "'s" doesn't. In a text of one character the search fails first, so text[1]
    // isn't read.
    const bool isOpening = isQuote && text.sliced(1).contains(first) && !text[1].isSpace();
    return !first.isSpace() && !closing.contains(first) && (!isQuote || isOpening);
}

/// What is marked in a terminal can't be replaced.
static Task<bool> eraseInTerminal(Clock &clock, Desktop &desktop, Writing writing) {
    for (const UINode &terminal : writing.fields) {
        const auto line = co_await desktop.accessibility->cursorLine(terminal.element);
        const auto beside = co_await desktop.accessibility->besideCursor(terminal.element);
        // The text must end the cursor's line and stand right before the cursor. Otherwise
        // Backspace would delete something else.
        if (!line || !line->endsWith(writing.text) || !beside ||
            beside->before != lastCharacters(writing.text, 1))
            continue;
        for (auto left = characterCount(writing.text); left > 0; --left)
            if (!desktop.keyboard->press(Qt::Key_Backspace))
                co_return false;
        for (int look = 0; look < 5; ++look) { // an editor may take the keys for something else
            co_await clock.pause(100ms);
            // Any change of the line counts as success. When it stays the same for half a second,
            // the next field gets its turn.
            if (co_await desktop.accessibility->cursorLine(terminal.element) != line)
                co_return true;
        }
    }
    co_return false;
}

bool TextWriter::isTerminal(const AppWindow &window) const {
    return pastesWithInsert(window) || catalog_.isOf(window, "TerminalEmulator");
}

Task<std::optional<Writing>> TextWriter::write(AppWindow window, QString text, Gap gap) {
    const bool isCommand = isTerminal(window);
    // Trimming first lets a break at the end pass: "ls\n" is written as "ls", while "cd a\nls" is
    // refused.
    if (isCommand && text.trimmed().contains(anyLineBreak())) // on one line it would be another
        co_return std::nullopt;
    if (!co_await desktop_.windows->activate(window.id) || !co_await takesText(window))
        co_return std::nullopt;
    // This has to come before the gaps are added, because trimming would take them away again.
    if (isCommand)
        text = onOneLine(text);
    if (gap == Gap::betweenWords && !text.isEmpty())
        text = co_await parted(window, text);
    // The paste replaces what is marked, so it must be read now. A selection in another window
    // isn't recorded, as nothing happens to it.
    const auto marked = co_await front_.selection();
    const bool isMarkedHere = marked && marked->window == window.id;
    const auto before = co_await hashOf(co_await focusedFields(window));
    if (!co_await paste(window, text))
        co_return std::nullopt;
    // From here on parted assumes that the cursor stands behind words in this window, until a key
    // or a click makes that uncertain.
    writtenInto_ = window.id;
    inputWatch_ = desktop_.inputWatch->watch(InputWatch::Posted::yes, [this](UserInput input) {
        if (input.kind == UserInput::Kind::key || input.kind == UserInput::Kind::click)
            writtenInto_.reset();
    });
    co_return Writing{.window = window,
                      .fields = co_await focusedFields(window),
                      .text = text,
                      .before = isMarkedHere ? marked->text : QString(),
                      .fieldBefore = before};
}

Task<std::optional<Writing>> TextWriter::writeOver(quint32 window, QString original, QString text) {
    const QList<AppWindow> windows = desktop_.windows->list();
    const auto place = std::ranges::find(windows, window, &AppWindow::id);
    if (place == windows.end() || !co_await desktop_.windows->activate(window))
        co_return std::nullopt;
    const auto marked = co_await front_.selection();
    // With an empty original there is nothing to look for. If it is still marked it stays so;
    // otherwise mark searches the focused fields for it, which is why it goes in as the text of a
    // Writing.
    const bool isMarked = original.isEmpty() || (marked && marked->text == original);
    if (!isMarked && !co_await mark({*place, co_await focusedFields(*place), original, {}}))
        co_return std::nullopt;
    auto writing = co_await write(*place, text);
    // write knows only the selection it could read in this window, which may be none. The original
    // is what was really replaced.
    if (writing && !original.isEmpty())
        writing->before = original;
    co_return writing;
}

Task<bool> TextWriter::paste(AppWindow window, QString text) {
    // One Backspace removes the whole selection, so an empty text needs something marked
    // beforehand.
    if (text.isEmpty())
        co_return desktop_.keyboard->press(Qt::Key_Backspace).has_value();
    // These windows count as terminals too, so they must be sorted out before the general case
    // below.
    if (pastesWithInsert(window))
        co_return co_await desktop_.text->pasteWith(Qt::SHIFT | Qt::Key_Insert, text);
    if (isTerminal(window))
        co_return co_await desktop_.text->pasteWith(Qt::CTRL | Qt::SHIFT | Qt::Key_V, text);
    co_return co_await desktop_.text->paste(text);
}

/// A page in which no field has the keyboard swallows what is pasted.
Task<bool> TextWriter::takesText(AppWindow window) const {
    if (!catalog_.isOf(window, "WebBrowser"))
        co_return true;
    const auto nodes = co_await desktop_.accessibility->focused(window);
    const auto isOnlyRead = [](const UINode &node) {
        using enum UINode::Role;
        return node.role == webArea || node.role == link || node.role == button;
    };
    // Only a browser that names focused nodes, all of them read-only, is refused: a page with a
    // link is, a page with a field isn't. The test for an empty list is needed because all_of is
    // true for one.
    co_return !nodes || nodes->empty() || !std::ranges::all_of(*nodes, isOnlyRead);
}

Task<std::vector<UINode>> TextWriter::focusedFields(AppWindow window) const {
    // No answer and no focused node both end as an empty list, so callers can't tell them apart.
    auto nodes = (co_await desktop_.accessibility->focused(window)).value_or(std::vector<UINode>());
    std::erase_if(nodes, std::not_fn(&TextWriter::takesTyping));
    co_return nodes;
}

Task<QString> TextWriter::parted(AppWindow window, QString text) const {
    // This guess holds only when no field can tell what stands beside the cursor.
    bool isBehindWords = writtenInto_ == window.id;
    bool isBeforeWords = false;
    const std::vector<UINode> fields = co_await focusedFields(window);
    for (const UINode &field : fields)
        if (const auto beside = co_await desktop_.accessibility->besideCursor(field.element)) {
            // The first field that answers overrules the guess. With the cursor between "n" and
            // "d", the text "x" becomes " x "; between "(" and ")" it stays "x".
            isBehindWords = !beside->before.isEmpty() && needsGapBehind(beside->before.back());
            isBeforeWords = !beside->after.isEmpty() && beside->after.front().isLetterOrNumber();
            break;
        }
    const bool isGapBefore = isBehindWords && needsGapBefore(text);
    if (isBeforeWords && needsGapBehind(text.back()))
        text += ' ';
    co_return isGapBefore ? ' ' + text : text;
}

Task<bool> TextWriter::replace(Writing writing, QString text) {
    co_await clock_.pause(350ms); // until the notch has given the keyboard back
    if (!co_await desktop_.windows->activate(writing.window.id))
        co_return false;
    const bool isInTerminal = isTerminal(writing.window);
    const bool isReady =
        isInTerminal ? co_await eraseInTerminal(clock_, desktop_, writing) : co_await mark(writing);
    // In a terminal the erasing has already done everything for an empty text, and paste would
    // press Backspace once more and take a character too many. Elsewhere the text is only marked
    // by now, and that Backspace deletes it.
    if (!isReady || (isInTerminal && text.isEmpty()))
        co_return isReady;
    co_return co_await paste(writing.window, text);
}

Task<std::optional<size_t>> TextWriter::hashOf(std::vector<UINode> fields) const {
    // Only the first field is hashed. Without a field or its content there is no hash, and
    // isAsBefore has to go by the selection.
    const auto content = fields.empty()
                             ? std::nullopt
                             : co_await desktop_.accessibility->content(fields.front().element);
    co_return content ? std::optional(qHash(*content)) : std::nullopt;
}

/// The undo of browsers and word processors brings back lists and headings too.
Task<bool> TextWriter::undoThere(Writing writing) {
    const AppWindow window = writing.window;
    // Other programs go straight to replace, which takeBack tries next.
    if (!catalog_.isOf(window, "WebBrowser") && !catalog_.isOf(window, "WordProcessor"))
        co_return false;
    co_await clock_.pause(350ms); // until the notch has given the keyboard back
    if (!co_await desktop_.windows->activate(window.id) ||
        !desktop_.keyboard->press(Qt::CTRL | Qt::Key_Z))
        co_return false;
    // The program needs time to undo, so the result is looked for up to eight times, over 800 ms.
    for (int look = 0; look < 8; ++look) {
        co_await clock_.pause(100ms);
        if (co_await isAsBefore(writing))
            co_return true;
    }
    (void)desktop_.keyboard->press(Qt::CTRL | Qt::SHIFT | Qt::Key_Z); // that was something else
    co_return false;
}

Task<bool> TextWriter::isAsBefore(Writing writing) const {
    // Without the first test two missing hashes would be equal, and a field that can't be read
    // would pass as restored.
    if (writing.fieldBefore &&
        co_await hashOf(co_await focusedFields(writing.window)) == writing.fieldBefore)
        co_return true;
    // An undo may also leave the old text marked again. An empty one proves nothing, so it doesn't
    // count.
    const auto marked = co_await front_.selection();
    co_return !writing.before.isEmpty() && marked && marked->text == writing.before;
}

Task<bool> TextWriter::mark(Writing writing) {
    for (const UINode &field : writing.fields) {
        if (co_await desktop_.accessibility->mark(field.element, writing.text))
            co_return true;
        const auto content = co_await desktop_.accessibility->content(field.element);
        const bool mayBeInSeveral = writing.text.contains('\n'); // some have one for each paragraph
        // A field that can be read and lacks the text ends the search, before any keys are
        // pressed. A text with line breaks may be spread over several fields, so for that the
        // search goes on.
        if (content && !content->contains(writing.text) && !mayBeInSeveral)
            co_return false;
    }
    co_return co_await markBeforeCursor(writing.text);
}

/// For programs that tell nothing, and for what stands there twice.
Task<bool> TextWriter::markBeforeCursor(QString text) {
    constexpr int most = 2000;
    const int characters = characterCount(text);
    // Each character costs a key press, so longer texts are given up before the first one.
    if (characters > most)
        co_return false;
    // This works only while the cursor still stands right behind the text. A failed press just
    // ends the loop, as the comparison below finds a selection that is too short.
    for (int left = characters; left > 0; --left)
        if (!desktop_.keyboard->press(Qt::SHIFT | Qt::Key_Left))
            break;
    for (int look = 0; look < 10; ++look) {
        co_await clock_.pause(100ms);
        // Only an exact match counts, so that nothing else is overwritten. The program has up to a
        // second to get there.
        if (co_await desktop_.text->selectedText() == text)
            co_return true;
    }
    (void)desktop_.keyboard->press(Qt::Key_Right); // the cursor goes back to its place
    co_return false;
}

Task<Result<>> TextWriter::takeBack(Writing writing) {
    // replace runs only when the undo has failed. With an empty before it simply deletes what was
    // written.
    if (co_await undoThere(writing) || co_await replace(writing, writing.before))
        co_return Result<>();
    // Nothing stood there, so there is nothing to save on the clipboard, and the message says only
    // why the text stays.
    if (writing.before.isEmpty())
        co_return failure(Error::Code::refused,
                          writing.fields.empty()
                              ? localized("Lì non vedo che cosa c'è scritto: il testo resta.",
                                          "I can't see what is written there, so the text stays.")
                              : localized("Il testo resta: lì è cambiato qualcosa.",
                                          "The text stays: something has changed there."));
    desktop_.text->put({{"text/plain", writing.before.toUtf8()}});
    co_return failure(
        Error::Code::refused,
        localized("Lì è cambiato qualcosa: il testo di prima è negli appunti.",
                  "Something has changed there: the text from before is on the clipboard."));
}

} // namespace vebo
