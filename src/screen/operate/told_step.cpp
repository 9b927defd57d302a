#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/step_rules.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;

/// Most are called by their first letter, and several may have the same.
QString itemsCalledBy(QChar letter, const ScreenLook &look) {
    QStringList names;
    for (const UIControl &one : look.shown)
        if ((one.kind == Kind::menuItem || one.kind == Kind::checkbox) &&
            one.label.startsWith(letter, Qt::CaseInsensitive))
            names += one.label;
    return names.join(localized("» o «", "” or “"));
}

QString pressedBy(QKeyCombination keys, const Step &step) {
    const Qt::Key key = keys.key();
    const auto held = keys.keyboardModifiers() & ~Qt::ShiftModifier;
    const QString symbol = KeyCombo::symbol(keys);
    if (!held && (key == Qt::Key_Return || key == Qt::Key_Space)) {
        if (const UINode *const button = step.focus.pressable())
            return button->name;
        // Return in a line is for the window's own button.
        const auto main = std::ranges::find_if(step.look.shown, &UIControl::isDefault);
        const bool isLine = step.focus.field() && !step.focus.hasLines();
        return isLine && key == Qt::Key_Return && main != step.look.shown.end() ? main->label : "";
    }
    if (!step.focus.hasField() && (key == Qt::Key_Delete || key == Qt::Key_Backspace))
        return localized("Elimina", "Delete");
    if (KeyCombo::isOneOf(keys, "Esc") && !step.focus.isTerminal)
        return localized("Annulla", "Cancel");
    const QString called = !held && step.focus.isInMenu && key < Qt::Key_Escape
                               ? itemsCalledBy(QChar(key), step.look)
                               : QString();
    return called.isEmpty() ? step.look.shortcuts.value(symbol) : called;
}

} // namespace

std::optional<UIControl> touchedBy(const Step &step) {
    const auto target = targetOf(step.action);
    if (target)
        return step.look.thingAt(*target);
    if (isOneOf<act::Scroll>(step.action))
        return std::nullopt;
    if (const UINode *const cell = step.focus.cell())
        return UIControl{.kind = Kind::row, .label = cell->name, .frame = cell->frame};
    using enum UINode::Role;
    const UINode *const node = step.focus.pressable();
    return step.look.control(node ? node : step.focus.withRole({field, slider}));
}

QString writtenBy(const ComputerAction &action) {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text;
    const auto *key = std::get_if<act::Key>(&action);
    if (!key || (key->keys.keyboardModifiers() & ~Qt::ShiftModifier) ||
        key->keys == (Qt::SHIFT | Qt::Key_Space)) // it marks a row
        return {};
    if (key->keys.key() >= Qt::Key_Escape)
        return key->keys.key() == Qt::Key_Return ? "\n" : "";
    const QString letter = QChar(key->keys.key());
    return key->keys.keyboardModifiers() ? letter : letter.toLower();
}

QString pressedBy(const Step &step) {
    if (const auto *key = std::get_if<act::Key>(&step.action))
        return pressedBy(key->keys, step);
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

/// What is typed or pressed, and what goes by that; not yet on what
QString toldDeed(const Step &step) {
    const QString pressed = pressedBy(step);
    const bool isByKey = isOneOf<act::Key, act::Type>(step.action);
    const bool hasLines = step.focus.cell() || step.focus.hasLines();
    const QString written = writtenBy(step.action);
    const QString line = written.contains('\n') ? visible(step.content.trimmed()) : "";
    const QString title = visible(step.app.frontWindow().title);
    QString told = !line.isEmpty() && pressed.isEmpty() && !hasLines
                       ? localized("inviare «%1» in «%2»", "send off “%1” in “%2”").arg(line, title)
                   : isByKey && !pressed.isEmpty()
                       ? localized("premere «%1»", "press “%1”").arg(visible(pressed)) +
                             (line.isEmpty() ? "" : localized(" con «%1»", " with “%1”").arg(line))
                       : forUser(step.action, step.look).replace('\n', u'⏎').replace('\t', u'⇥');
    if (pressed.isEmpty() && step.focus.hasLines() && !line.isEmpty() && !told.contains(title))
        told += (written == "\n" ? localized(" dopo «%1»", " after “%1”").arg(line) : QString()) +
                localized(" in «%1»", " in “%1”").arg(title); // where it may be sent off
    if (!step.replaced.isEmpty() && isByKey)
        told += (written.isEmpty() ? localized(", e perdere «%1»", ", and lose “%1”")
                                   : localized(" al posto di «%1»", " in place of “%1”"))
                    .arg(visible(step.replaced));
    return told;
}

/// Arrows and the wheel set a value, or choose from a list.
bool turns(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return isOneOf<act::Scroll>(action) ||
           (key && KeyCombo::isOneOf(key->keys, "Up Down Left Right PgUp PgDown Home End"));
}

bool isWrittenInto(const UIControl &control, const Step &step) {
    return isOneOf<act::Key, act::Type>(step.action) && !turns(step.action) &&
           control.kind == Kind::field;
}

/// The deed, with the thing that it is done to
QString toldOn(const UIControl &control, const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    const bool isNamedBeside = control.label.isEmpty() && !isWrittenInto(control, step);
    const QString name = visible(isNamedBeside ? step.look.beside(control) : control.label);
    const bool isTick =
        control.kind == Kind::checkbox &&
        (key ? KeyCombo::isOneOf(key->keys, "Return Space") : isOneOf<act::Point>(step.action));
    if (isTick || step.isOn)
        return (step.isOn.value_or(control.isOn) ? localized("disattivare «%1»", "turn “%1” off")
                                                 : localized("attivare «%1»", "turn “%1” on"))
            .arg(isTick ? name : visible(pressedBy(step)));
    if (control.kind == Kind::popup && isOneOf<act::Point>(step.action)) {
        const QString beside = visible(step.look.beside(control, false)); // its name may be a value
        return localized("aprire l'elenco «%1»", "open the list “%1”")
            .arg(beside.isEmpty() || beside == name ? name : beside + ": " + name);
    }
    if (control.kind == Kind::popup && key && !turns(step.action)) // its name is the old value
        return localized("scegliere la voce evidenziata nell'elenco «%1»",
                         "choose the marked entry of the list “%1”")
            .arg(name);
    if (step.focus.isInMenu && key && !turns(step.action) && pressedBy(step).isEmpty())
        return localized("scegliere la voce evidenziata del menu aperto",
                         "choose the marked entry of the open menu");
    const QString told = toldDeed(step);
    const bool isCommand = isOneOf<act::Menu>(step.action) || key || control.kind == Kind::menuItem;
    if (isCommand && !step.content.isEmpty() && writtenBy(step.action).isEmpty())
        return told + localized(" su «%1»", " on “%1”").arg(visible(step.content));
    const bool isSet = (turns(step.action) || control.kind == Kind::slider) &&
                       control.kind != Kind::row && !isFree(ruleFor(step));
    const auto *click = std::get_if<act::Point>(&step.action);
    const auto place = click ? step.look.point(click->target) : std::nullopt;
    if (isSet && control.kind == Kind::slider && place && control.frame->width() > 0)
        return localized("portare «%1» al %2%", "set “%1” to %2%")
            .arg(name, QString::number(std::lround(100 * (place->x() - control.frame->x()) /
                                                   control.frame->width())));
    if (isSet && !name.isEmpty())
        return told + localized(", che cambia «%1»", ", which changes “%1”").arg(name);
    const bool isByKey = isOneOf<act::Key, act::Type>(step.action);
    return isByKey && !told.contains(name) ? told + localized(" su «%1»", " on “%1”").arg(name)
                                           : told;
}

} // namespace

QString tell(const Step &step) {
    if (!step.danger.isEmpty())
        return step.danger;
    if (step.command)
        return localized("inviare «%1» nel terminale", "enter “%1” in the terminal")
                   .arg(visible(step.command->trimmed())) +
               (step.files.isEmpty()
                    ? QString()
                    : localized(", dove ci sono già «%1»", ", where there are already “%1”")
                          .arg(visible(step.files.join(", "))));
    if (step.focus.isTerminal)
        return toldDeed(step) + localized(" nel terminale", " in the terminal");
    const ScreenLook &look = step.look;
    // Not every program tells that a closed list has the keyboard.
    const auto list = std::ranges::find(look.shown, Kind::popup, &UIControl::kind);
    const bool isList = turns(step.action) && step.focus.nodes.empty() && list != look.shown.end();
    const UIControl control = touchedBy(step).value_or(isList ? *list : UIControl());
    QString told = toldOn(control, step);
    const bool isText = control.kind == Kind::field && !control.mayAct; // which tells nothing of it
    const QString shown = control.kind == Kind::row || isWrittenInto(control, step) || isText
                              ? QString()
                              : look.shownOn(control);
    if (!shown.isEmpty())
        told += localized(", cioè «%1»", ", that is “%1”").arg(visible(shown));
    if (!control.link.isEmpty())
        told += localized(", che porta a «%1»", ", which leads to “%1”").arg(visible(control.link));
    if (isOneOf<act::Drag>(step.action) && step.app.isAnyOf({"FileManager"}))
        told += localized(", che sposta i file", ", which moves the files") +
                (step.chosen.size() > 1 ? ": " + visible(step.chosen.join(", ")) : QString());
    return told;
}

QString tellPlace(const Step &step) {
    constexpr qsizetype enough = 60;
    if (!step.pasted.isEmpty())
        return localized(", cioè «%1»", ", that is “%1”")
            .arg(visible(shortened(step.pasted.simplified(), enough)));
    if (step.focus.isTerminal && !step.command) // what asks for the key
        return localized(", dopo «%1»", ", after “%1”")
            .arg(visible(lastCharacters(step.around.simplified(), 3 * enough)));
    QString told;
    if (const qsizetype place = step.around.indexOf(placeInText); place >= 0)
        told =
            localized(", dopo «%1» e prima di «%2»", ", after “%1” and before “%2”")
                .arg(visible(lastCharacters(step.around.first(place).simplified(), enough)),
                     visible(firstCharacters(step.around.sliced(place + 1).simplified(), enough)));
    const QString held = (step.chosen + step.entered).join(' ').simplified(); // and may be sent
    return held.isEmpty() ? told
                          : told + localized(", con «%1»", ", with “%1”")
                                       .arg(visible(firstCharacters(held, 5 * enough)));
}

} // namespace vebo
