/*
 * Puts a step into words for the user: what it touches, writes, presses, changes or loses. tell
 * builds the main phrase from touchedBy, writtenBy and pressedBy, which work from the step alone
 * and keep no state. tellPlace and tellPasted add clauses that begin with a comma, so they belong
 * after that phrase. Much depends on the keyboard focus held in the step, since the same Return
 * may end a line, press a button or change a tick.
 */
#include <QRegularExpression>

#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/step_rules.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;

/// A key that is pressed with these is for no button that has the keyboard.
Qt::KeyboardModifiers heldWith(const ComputerAction &action) {
    // Shift is left out, as it belongs to the character. Typing and clicks count as having nothing
    // held.
    const auto *key = std::get_if<act::Key>(&action);
    return key ? key->keys.keyboardModifiers() & ~Qt::ShiftModifier : Qt::KeyboardModifiers();
}

/// Most are called by their first letter.
QStringList itemsCalledBy(QChar letter, const ScreenLook &look) {
    QStringList names;
    for (const UIControl &one : look.shown)
        if ((one.kind == Kind::menuItem || one.kind == Kind::checkbox) &&
            one.label.startsWith(letter, Qt::CaseInsensitive))
            names += one.label;
    return names;
}

/// What Return presses in a line, and on a tick, which only Space changes
const UIControl *mainButton(const Step &step) {
    // Null when another button has the keyboard, or a field of several lines, where Return may
    // belong to the text. The pointer leads into step.look.shown and lasts no longer than that.
    const UINode *const button = step.focus.pressable();
    const bool isTick = button && button->role == UINode::Role::checkbox && !step.focus.isInMenu;
    const bool isLine = !button && step.focus.field() && !step.focus.hasLines();
    const auto main = std::ranges::find_if(step.look.shown, &UIControl::isDefault);
    return (isTick || isLine) && main != step.look.shown.end() ? &*main : nullptr;
}

// Tries the meanings of a key in turn, and the first that applies ends the search: Return or
// Space, deletion, Escape, the letter of a menu entry, then the shortcuts known for the step.
QString pressedBy(QKeyCombination keys, const Step &step) {
    const Qt::Key key = keys.key();
    const auto held = keys.keyboardModifiers() & ~Qt::ShiftModifier;
    // Return prefers the default button, Space knows only the one with the keyboard. It returns
    // even if there is neither, so a bare Return or Space isn't looked up among the shortcuts.
    if (!held && (key == Qt::Key_Return || key == Qt::Key_Space)) {
        const UIControl *const main = key == Qt::Key_Return ? mainButton(step) : nullptr;
        const UINode *const button = step.focus.pressable();
        return main ? main->label : button ? button->name : QString();
    }
    if (!step.focus.hasField() && (key == Qt::Key_Delete || key == Qt::Key_Backspace)) {
        // Shift counts here, unlike above: Delete alone in the file manager goes to the trash,
        // Shift+Delete is told as deletion.
        const bool goesToTrash = step.app.isAnyOf({"FileManager"}) && !keys.keyboardModifiers();
        return goesToTrash ? localized("Sposta nel cestino", "Move to the trash")
                           : localized("Elimina", "Delete");
    }
    if (KeyCombo::isOneOf(keys, "Esc") && !step.focus.isTerminal)
        return localized("Annulla", "Cancel");
    // Qt's keys below Key_Escape are characters. S in a menu with “Save” and “Send” gives both,
    // told as “Save / Send”.
    QStringList called = !held && step.focus.isInMenu && key < Qt::Key_Escape
                             ? itemsCalledBy(QChar(key), step.look)
                             : QStringList();
    // A letter that goes into a field is text, not a shortcut. With Control held writtenBy is
    // empty, so Ctrl+S still reaches the shortcuts.
    const bool isWritten = step.focus.hasField() && !writtenBy(step.action).isEmpty();
    if (called.isEmpty() && !isWritten)
        called = step.shortcuts.value(KeyCombo::symbol(keys));
    called.removeDuplicates();
    return called.join(" / "); // several may have the same letter
}

} // namespace

std::optional<UIControl> touchedBy(const Step &step) {
    const auto target = targetOf(step.action);
    if (target)
        return step.look.thingAt(*target);
    // Without this, a wheel with no target would be told as turning whatever has the keyboard.
    if (isOneOf<act::Scroll>(step.action))
        return std::nullopt;
    // A cell is told as a row, which later keeps tell from adding that a value changes.
    if (const UINode *const cell = step.focus.cell())
        return UIControl{.kind = Kind::row, .label = cell->name, .frame = cell->frame};
    using enum UINode::Role;
    // With Control or Alt held the key isn't for a focused button, so a row is sought instead,
    // then a field or slider.
    const UINode *const node =
        heldWith(step.action) ? step.focus.withRole({row}) : step.focus.pressable();
    return step.look.control(node ? node : step.focus.withRole({field, slider}));
}

QString writtenBy(const ComputerAction &action) {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text;
    const auto *key = std::get_if<act::Key>(&action);
    if (!key || heldWith(action) || key->keys == (Qt::SHIFT | Qt::Key_Space)) // it marks a row
        return {};
    // Of the keys without a character only Return counts as writing, for it ends a line; Tab and
    // the arrows give an empty string.
    if (key->keys.key() >= Qt::Key_Escape)
        return key->keys.key() == Qt::Key_Return ? "\n" : "";
    // Qt names letter keys by their capitals: A alone is lowered to “a”, Shift+A stays “A”. Only
    // Shift can still be held here.
    const QString letter = QChar(key->keys.key());
    return key->keys.keyboardModifiers() ? letter : letter.toLower();
}

QString pressedBy(const Step &step) {
    if (const auto *key = std::get_if<act::Key>(&step.action))
        return pressedBy(key->keys, step);
    // The path needs at least one entry, and the first is dropped: File, Export, Image becomes
    // “Export Image”.
    if (const auto *menu = std::get_if<act::Menu>(&step.action))
        return menu->path.sliced(1).join(' ');
    if (const auto *type = std::get_if<act::Type>(&step.action))
        return type->text.contains('\n') ? pressedBy(Qt::Key_Return, step) : QString();
    if (const auto *drag = std::get_if<act::Drag>(&step.action))
        return step.look.label(drag->to);
    const auto *point = std::get_if<act::Point>(&step.action);
    const auto control = point ? step.look.control(point->target) : std::nullopt;
    if (!control || control->kind == Kind::field)
        return {};
    // A page may call a button otherwise than it shows it.
    const QString shown = control->kind == Kind::row ? QString() : step.look.shownOn(*control);
    return step.look.label(point->target) + (shown.isEmpty() ? QString() : " , " + shown);
}

namespace {

/// Arrows and the wheel set a value, or choose from a list.
bool turns(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return isOneOf<act::Scroll>(action) ||
           (key && KeyCombo::isOneOf(key->keys, "Up Down Left Right PgUp PgDown Home End"));
}

/// What is typed, pressed or clicked; of a key not yet on what
QString toldDeed(const Step &step, const UIControl &control, const QString &name) {
    // The first case that fits is told, so their order matters: a Return that changes a tick or
    // presses a button also counts as writing a line break.
    const auto *key = std::get_if<act::Key>(&step.action);
    const QString pressed = quotable(pressedBy(step)), written = writtenBy(step.action);
    // Return changes a tick only if there is no default button to press; otherwise just Space or a
    // click does.
    const bool isTick =
        control.kind == Kind::checkbox &&
        (key ? KeyCombo::isOneOf(key->keys, mainButton(step) ? "Space" : "Return Space")
             : isOneOf<act::Point>(step.action));
    // The state is the one before the step, so what is on gets turned off. step.isOn outranks the
    // control's own state and also applies to things that are no checkbox.
    if (isTick || step.isOn)
        return (step.isOn.value_or(control.isOn) ? localized("disattivare «%1»", "turn “%1” off")
                                                 : localized("attivare «%1»", "turn “%1” on"))
            .arg(isTick ? name : pressed);
    const bool isMarked = // the name of a closed list is its old value
        control.kind == Kind::popup || (step.focus.isInMenu && pressed.isEmpty());
    if (key && isMarked && KeyCombo::isOneOf(key->keys, "Return Space"))
        return localized("scegliere la voce evidenziata", "choose the marked entry");
    const bool endsLine = written.contains('\n') && !step.focus.cell();
    const QString line = // a Tab leads to another field
        endsLine ? quotable(step.content.trimmed().replace('\t', u'⇥')) : QString();
    // A known button comes before the line that goes with it: Return after “rome” gives press
    // “Search” with “rome”.
    if (isOneOf<act::Key, act::Type>(step.action) && !pressed.isEmpty())
        return localized("premere «%1»", "press “%1”").arg(pressed) +
               (line.isEmpty() ? "" : localized(" con «%1»", " with “%1”").arg(line));
    if (!line.isEmpty() && (written == "\n" || !step.focus.hasLines()))
        return localized("inviare «%1» in «%2»", "send off “%1” in “%2”")
            .arg(line, quotable(step.app.title()));
    if (!written.isEmpty() && !endsLine && !step.content.isEmpty()) // which may have begun before
        return localized("scrivi «%1»", "type “%1”").arg(quotable(step.content));
    return forUser(step.action, step.look).replace('\n', u'⏎').replace('\t', u'⇥');
}

} // namespace

QString tell(const Step &step) {
    if (!step.danger.isEmpty())
        return step.danger;
    if (step.command)
        return localized("inviare «%1» nel terminale", "enter “%1” in the terminal")
                   .arg(quotable(step.command->trimmed())) +
               (step.files.isEmpty() ? QString()
                                     : localized("; c'è già «%1»", "; there is already “%1”")
                                           .arg(quotable(step.files.join(", "))));
    const UIControl control = touchedBy(step).value_or(UIControl());
    // A control without a label goes by the text beside it, which tellPlace then doesn't repeat.
    const QString name =
        quotable(control.label.isEmpty() ? step.look.beside(control, false) : control.label);
    QString told = toldDeed(step, control, name);
    if (step.focus.isTerminal)
        return told + localized(" nel terminale", " in the terminal");
    const auto *key = std::get_if<act::Key>(&step.action);
    // Alt with a character presses whatever goes by that letter; if no name was found, the user
    // hears that the effect is unknown.
    const bool isUnderlined = // somewhere in the window
        key && heldWith(step.action) == Qt::AltModifier && key->keys.key() < Qt::Key_Escape;
    if (isUnderlined && pressedBy(step).isEmpty())
        return told +
               localized(", e non si sa che cosa preme", ", and it isn't known what that presses");
    const bool isByKey = isOneOf<act::Key, act::Type>(step.action);
    const bool writes = !writtenBy(step.action).isEmpty();
    // Typing puts new text in place of the old, while a key that writes nothing, such as Delete,
    // just loses it.
    if (!step.replaced.isEmpty() && isByKey)
        told += (writes ? localized(" al posto di «%1»", " in place of “%1”")
                        : localized(", e perdere «%1»", ", and lose “%1”"))
                    .arg(quotable(step.replaced));
    const QString on = !writes && !step.content.isEmpty() ? quotable(step.content)
                       : isByKey                          ? name
                                                          : QString();
    if (isByKey && step.focus.nodes.empty() && !heldWith(step.action)) // its program doesn't tell
        told +=
            localized(" su ciò che ha la tastiera in «%1»", " on whatever has the keyboard in “%1”")
                .arg(quotable(step.app.title()));
    // Otherwise Return on a focused button could be told as press “Save” on “Save”.
    if (!on.isEmpty() && !told.contains(on))
        told += localized(" su «%1»", " on “%1”").arg(on);
    if ((turns(step.action) || control.kind == Kind::slider) && control.kind != Kind::row &&
        !name.isEmpty() && ruleFor(step) != StepRule::moves)
        told += localized(", e cambiarne il valore", ", which changes it");
    // What a row or a field in use shows is its text, not another name for it.
    const bool isText =
        control.kind == Kind::row || (control.kind == Kind::field && (isByKey || !control.mayAct));
    const QString shown = isText ? QString() : step.look.shownOn(control);
    if (!shown.isEmpty())
        told += localized(", cioè «%1»", ", that is “%1”").arg(quotable(shown));
    if (!control.link.isEmpty())
        told +=
            localized(", che porta a «%1»", ", which leads to “%1”").arg(quotable(control.link));
    return told;
}

/// Shortened only as far as nobody would listen to the end
static QString toldAround(const QString &text, qsizetype most, const Text &around) {
    // Empty text drops the whole clause with its comma. Spaces are joined before the cut, so they
    // don't use up the limit.
    return text.isEmpty() ? QString()
                          : localized(around).arg(quotable(shortened(text.simplified(), most)));
}

QString tellPlace(const Step &step) {
    const QString written = writtenBy(step.action);
    // Writing that neither ends a line nor presses anything leaves out the surrounding text and
    // the other filled fields; what is chosen is still told.
    const bool onlyWrites =
        !written.isEmpty() && !written.contains('\n') && pressedBy(step).isEmpty();
    const UIControl control = touchedBy(step).value_or(UIControl());
    const auto isCalledSo = [&](const UIControl &one) { return one.label == control.label; };
    const bool isRow = control.kind == Kind::row; // a click selects it in place of others
    const QString beside = step.look.beside(control, false); // such as whose button it is
    const bool isOneOfSeveral = std::ranges::count_if(step.look.shown, isCalledSo) > 1;
    // The neighbour is left out where it would repeat something. Of two “Delete” buttons, the one
    // beside “Invoice 1” keeps it even if step.says contains it, because it tells them apart.
    const bool isTold = control.label.isEmpty() || beside == control.label || beside == step.says ||
                        (!isOneOfSeveral && (isRow || step.says.contains(beside)));
    const QStringList with = step.chosen + (onlyWrites ? QStringList() : step.filledIn);
    return (isTold ? QString() : toldAround(beside, 100, {", accanto a «%1»", ", beside “%1”"})) +
           (onlyWrites
                ? QString()
                : toldAround(step.says, 500, {", dove c'è scritto «%1»", ", where it says “%1”"})) +
           (isRow && isOneOf<act::Point>(step.action)
                ? QString()
                : toldAround(with.join(", "), 200, {", con «%1»", ", with “%1”"}));
}

QString tellPasted(const Step &step) {
    return toldAround(step.pasted, 200, {", cioè «%1»", ", that is “%1”"});
}

} // namespace vebo
