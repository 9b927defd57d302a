#include "screen/operate/typing.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/action_gate.h"
#include "screen/operate/secret_prompt.h"
#include "screen/operate/step_failure.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

constexpr qsizetype longestTyped = 40; // what is longer is pasted

bool movesToOtherField(Qt::Key key) {
    return key == Qt::Key_Tab || key == Qt::Key_Return || key == Qt::Key_Up || key == Qt::Key_Down;
}

QString anotherField() {
    return localized("un altro campo ha preso la tastiera", "another field has taken the keyboard");
}

} // namespace

Typing::Typing(Clock &clock, Perception &eyes, ActionGate &gate)
    : clock_(clock)
    , eyes_(eyes)
    , desktop_(eyes.desktop)
    , gate_(gate) {}

Task<Result<>> Typing::type(QString text) {
    focus.isInMenu |= std::exchange(hasCalledMenu, false);
    if (focus.isInMenu) {
        CO_TRY(co_await mayType()); // a prompt for a password may take all keys as well
        CO_TRY(co_await leaveMenus());
    }
    CO_TRY(co_await mayType());
    CO_TRY(takesText());
    if (!text.trimmed().isEmpty()) // else it only ends the line
        CO_TRY(co_await beginLine(text.trimmed()));
    const UINode *const field = focus.field();
    const bool hasLines = // in a chat, Return would send the first of them
        focus.hasLines() && text.trimmed().contains('\n');
    const bool isShort = characterCount(text) <= longestTyped && !hasLines;
    if (isShort || focus.isTerminal || focus.cell()) // a table pastes when it finds the time
        co_return co_await typeKeyByKey(text);
    const bool endsEntry = field && text.endsWith('\n'); // a pasted one would send nothing off
    text.chop(endsEntry);
    CO_TRY(co_await gate_.passKeys());
    CO_TRY(posted(co_await desktop_.text->beginPaste({{"text/plain", text.toUtf8()}})));
    pasteEnd_ = clock_.uptime() + TextBridge::longestPaste;
    if (!endsEntry)
        co_return Result<>();
    CO_TRY(co_await completeEntry(text));
    co_return co_await typeKeyByKey("\n");
}

Task<Result<>> Typing::press(QKeyCombination keys) {
    const Qt::Key key = keys.key();
    const bool isShortcut = keys.keyboardModifiers() & ~Qt::ShiftModifier;
    const bool pastes = keys.keyboardModifiers().testFlag(Qt::ControlModifier) && key == Qt::Key_V;
    const bool writes = !isShortcut && key < Qt::Key_Escape; // the others have no character
    focus.isInMenu |= hasCalledMenu;
    hasCalledMenu &= key != Qt::Key_Escape && key != Qt::Key_Return;
    if (pastes || writes) {
        if (focus.isInMenu)
            co_return failed(localized("un menu è aperto: clicca una voce, o premi Esc",
                                       "a menu is open: click an item, or press Escape"));
        CO_TRY(co_await mayType());
        if (writes || focus.isTerminal)
            CO_TRY(co_await beginLine({}));
    }
    if (const milliseconds left = pasteEnd_ - clock_.uptime(); pastes && left > 0ms)
        co_await clock_.pause(left); // it is the user's clipboard that is meant
    CO_TRY(co_await gate_.passKeys());
    if (movesToOtherField(key))
        lastClick.reset();
    const bool onlyMoves = key == Qt::Key_Return && focus.cell() && isLineNew;
    CO_TRY(posted( // Return would also paste what was copied before
        desktop_.keyboard->press(onlyMoves ? QKeyCombination(Qt::Key_Down) : keys)));
    co_return Result<>();
}

Task<Result<>> Typing::mayType() {
    if (!focus.app)
        co_return failed(
            localized("nessuna finestra ha la tastiera", "no window has the keyboard"));
    co_return co_await SecretPrompt::check(eyes_, focus, placeClicked());
}

/// Whoever writes a name into a line wants it to hold that name; and a shell would also run what
/// stands there already.
Task<Result<>> Typing::beginLine(QString text) {
    constexpr int mostParts = 6;                             // "05/31/2027, 09:30 PM"
    static const QRegularExpression onePart(R"(^\w{0,4}$)"); // "2027", "PM"
    if (!std::exchange(isLineNew, false))
        co_return Result<>();
    QList<QKeyCombination> keys;
    const AppWindow window = focus.app->frontWindow();
    const UINode *const field = focus.field();
    Accessibility &programs = *desktop_.accessibility;
    if (focus.isTerminal) {
        if (!co_await takesLines(window.processID) &&
            !(co_await shellFolder(window.processID)).isEmpty())
            keys = {Qt::CTRL | Qt::Key_E, Qt::CTRL | Qt::Key_U};
    } else if (field && !field->isMultiLine && !focus.cell()) {
        const bool isInParts = !field->whole.isEmpty() && !text.contains(onePart);
        if (isInParts) // a click on a date or time gives the keyboard to whatever lies there
            keys.fill(Qt::Key_Left, mostParts);
        if (!(co_await programs.content(field->element)).value_or("").isEmpty() &&
            (isInParts || (co_await programs.markedText(window)).isEmpty()))
            keys += Qt::CTRL | Qt::Key_A;
    }
    for (const QKeyCombination one : keys) {
        CO_TRY(co_await gate_.passKeys());
        CO_TRY(posted(desktop_.keyboard->press(one)));
    }
    co_return Result<>();
}

/// Nothing in a dialog that has come up since.
std::optional<QPointF> Typing::placeClicked() const {
    const bool isHere = lastClick && lastClick->window == focus.app->frontWindow().id;
    return isHere ? std::optional(lastClick->place) : std::nullopt;
}

/// In a button, letters are lost or even commands. A list may have the keyboard and not tell.
Result<> Typing::takesText() const {
    if (!focus.deafToText() && (!focus.isTold || focus.takesText() || lastClick))
        return {};
    return failed(localized("nessun campo ha la tastiera: prima cliccane uno",
                            "no field has the keyboard: click one first"));
}

/// Letters would choose their items, and a click on a title close its menu.
Task<Result<>> Typing::leaveMenus() {
    constexpr int mostLevels = 4;
    for (int level = 0; focus.isInMenu; ++level) {
        if (level == mostLevels)
            co_return failed(localized("un menu è aperto", "a menu is open"));
        CO_TRY(co_await gate_.passKeys());
        CO_TRY(posted(desktop_.keyboard->press(Qt::Key_Escape)));
        co_await clock_.pause(200ms);
        focus = co_await KeyboardFocus::read(eyes_);
    }
    co_return Result<>();
}

Task<Result<>> Typing::typeKeyByKey(QString text) {
    static const QRegularExpression afterTabOrReturn(R"((?<=[\t\n]))");
    // A space comes first: it would press a button that has taken the keyboard meanwhile.
    static const QRegularExpression fewLetters(" [^ ]{0,5}|[^ ]{1,6}");
    bool isFirst = true;
    for (const QString &part : text.split(afterTabOrReturn, Qt::SkipEmptyParts)) {
        if (!std::exchange(isFirst, false)) { // they may have led to a password, or to a button
            lastClick.reset();
            co_await clock_.pause(300ms);
            focus = co_await KeyboardFocus::read(eyes_);
            CO_TRY(co_await mayType());
            const bool isUnjudged = // a page may do anything with it
                focus.app->isAnyOf({"WebBrowser"}) && !focus.hasLines();
            const bool presses = focus.isInMenu || (part != "\t" && focus.deafToText());
            if (isUnjudged || presses)
                co_return failed(localized(
                    "un altro campo ha la tastiera: scrivi il resto con un altro passo",
                    "another field has the keyboard: type the rest in a step of its own"));
        }
        const bool endsEntry = focus.field() && (part.endsWith('\n') || part.endsWith('\t'));
        for (const auto &some : fewLetters.globalMatch(endsEntry ? part.chopped(1) : part)) {
            if (some.capturedStart() > 0 && !co_await isStillThere())
                co_return failed(anotherField());
            CO_TRY(co_await gate_.passKeys());
            CO_TRY(posted(co_await desktop_.keyboard->type(some.captured())));
            co_await clock_.pause(12ms);
        }
        if (!endsEntry)
            continue;
        CO_TRY(co_await completeEntry(part.chopped(1)));
        if (!co_await isStillThere()) // which a full field may have handed on
            co_return failed(anotherField());
        CO_TRY(co_await gate_.passKeys());
        CO_TRY(posted(co_await desktop_.keyboard->type(part.last(1))));
    }
    co_return Result<>();
}

/// Some fields complete a name, and mark what they have added; tables do so without telling. A
/// field that takes digits alone makes 1250 of "12,50".
Task<Result<>> Typing::completeEntry(QString text) {
    text = text.simplified();
    if (text.isEmpty())
        co_return Result<>();
    Accessibility &programs = *desktop_.accessibility;
    const bool hasMarked = !(co_await programs.markedText(focus.app->frontWindow())).isEmpty();
    if (focus.cell() || (hasMarked && !focus.hasLines()))
        CO_TRY(posted(desktop_.keyboard->press(Qt::Key_Delete)));
    if (focus.cell() || focus.hasLines()) // of which a program may only tell one
        co_return Result<>();
    co_await clock_.pause(300ms); // many a program looks up what fits, and Return takes the first
    QString held;
    for (int look = 0; look < 3 && !held.contains(text); ++look) {
        co_await clock_.pause(look * 100ms);
        held = (co_await heldIn(programs, *focus.field())).value_or(text).simplified();
    }
    if (!held.contains(text))
        co_return failed(localized("nel campo c'è ora «%1»: se va bene, premi Invio da solo",
                                   "the field holds “%1” now: press Return by itself if that is "
                                   "right")
                             .arg(held));
    co_return Result<>();
}

/// A busy program may not tell at once, and none does in the moment when a field takes over.
Task<bool> Typing::isStillThere() {
    constexpr int mostLooks = 10;
    KeyboardFocus now = co_await KeyboardFocus::read(eyes_);
    for (int look = 1; look < mostLooks && now.nodes.empty() && !focus.nodes.empty(); ++look) {
        co_await clock_.pause(100ms);
        now = co_await KeyboardFocus::read(eyes_);
    }
    const bool isInLines =
        focus.hasLines() && now.hasLines() && !now.isInMenu; // some name each paragraph
    const bool isSameWindow = !now.app || now.app->frontWindow().id == focus.app->frontWindow().id;
    co_return isSameWindow && (isInLines || now.isWhere(focus));
}

} // namespace vebo
