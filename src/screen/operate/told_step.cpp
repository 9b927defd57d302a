#include "base/characters.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/step_rules.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;

/// Most are called by their first letter.
QString calledBy(QChar letter, Kind kind, const ScreenLook &look) {
    const auto found = std::ranges::find_if(look.shown, [&](const UIControl &one) {
        return one.kind == kind && one.label.startsWith(letter, Qt::CaseInsensitive);
    });
    return found == look.shown.end() ? QString() : found->label;
}

/// Return in a line is for the window's own button.
QString pressedByReturn(const Step &step) {
    if (const UINode *const button = step.focus.pressable())
        return button->name;
    const auto main = std::ranges::find_if(step.look.shown, &UIControl::isDefault);
    const bool isLine = step.focus.field() && !step.focus.field()->isMultiLine;
    return isLine && main != step.look.shown.end() ? main->label : QString();
}

QString pressedBy(QKeyCombination keys, const Step &step) {
    const Qt::Key key = keys.key();
    const auto held = keys.keyboardModifiers() & ~Qt::ShiftModifier;
    const QString symbol = KeyCombo::symbol(keys);
    const UINode *const button = step.focus.pressable();
    if (!held && key == Qt::Key_Return)
        return pressedByReturn(step);
    if (!held && key == Qt::Key_Space)
        return button ? button->name : QString();
    if (!step.focus.hasField() && (key == Qt::Key_Delete || key == Qt::Key_Backspace))
        return localized("Elimina", "Delete");
    if (KeyCombo::isOneOf(keys, "Esc"))
        return localized("Annulla", "Cancel");
    if (KeyCombo::isOneOf(keys, "Ctrl+Q Alt+F4"))
        return localized("Esci", "Quit");
    const bool isInMenu = !held && step.focus.isInMenu;
    return isInMenu || held == Qt::AltModifier
               ? calledBy(symbol.back(), isInMenu ? Kind::menuItem : Kind::button, step.look)
               : step.look.shortcuts.value(symbol);
}

/// Of a terminal, a chat or a line, which Return sends off
QString toldOfSending(const Step &step) {
    if (step.command)
        return (step.isAnswer
                    ? localized("scrivere «%1» al programma nel terminale",
                                "write “%1” to the program in the terminal")
                    : localized("eseguire «%1» nel terminale", "run “%1” in the terminal"))
            .arg(visible(step.command->trimmed()));
    const QString place = step.app.frontWindow().title;
    return (isChat(step.app)
                ? localized("inviare il messaggio «%1» in «%2»", "send the message “%1” in “%2”")
                : localized("inviare «%1» in «%2»", "send off “%1” in “%2”"))
        .arg(visible(step.content.trimmed()), visible(place));
}

} // namespace

QString writtenBy(const ComputerAction &action) {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text;
    const auto *key = std::get_if<act::Key>(&action);
    if (!key || (key->keys.keyboardModifiers() & ~Qt::ShiftModifier))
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
        return type->text.contains('\n') ? pressedByReturn(step) : QString();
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

QString tell(const Step &step) {
    constexpr int longest = 100;
    if (!step.danger.isEmpty())
        return step.danger;
    const ScreenLook &look = step.look;
    const QString pressed = pressedBy(step);
    const auto target = targetOf(step.action);
    const auto control =
        target ? std::optional(look.thingAt(*target)) : look.control(step.focus.pressable());
    const bool isByKey = !target && !std::holds_alternative<act::Menu>(step.action);
    const bool isSent =
        writtenBy(step.action).contains('\n') && (pressed.isEmpty() || isChat(step.app));
    QString told = step.command || (isSent && !step.content.trimmed().isEmpty())
                       ? toldOfSending(step)
                   : isByKey && !pressed.isEmpty()
                       ? localized("premere «%1»", "press “%1”").arg(visible(pressed))
                       : forUser(step.action, look);
    const UINode *const field = step.focus.field();
    if (!step.replaced.isEmpty())
        told += (field && field->isMultiLine
                     ? localized(", e perdere il testo «%1»", ", and lose the text “%1”")
                     : localized(" al posto di «%1»", " in place of “%1”"))
                    .arg(visible(step.replaced));
    if (step.command)
        return told;
    if (control && control->kind == Kind::checkbox && !isByKey)
        told = (control->isOn ? localized("disattivare «%1»", "turn “%1” off")
                              : localized("attivare «%1»", "turn “%1” on"))
                   .arg(look.label(*target));
    if (control && control->kind != Kind::row) {
        if (const QString shown = look.shownOn(*control); !shown.isEmpty())
            told += localized(", che mostra «%1»", ", which shows “%1”").arg(visible(shown));
        const auto others = std::ranges::count(look.shown, control->label, &UIControl::label);
        if (const QString beside = look.beside(*control, others > 1);
            !beside.isEmpty() && beside != control->label)
            told += localized(" accanto a «%1»", " beside “%1”").arg(visible(beside));
    }
    QStringList others = step.chosen;
    others.removeIf([own = OwnWords(step.goal)](const QString &one) { return own.hold(one); });
    return others.isEmpty() ? told
                            : told + localized(", con «%1»", ", with “%1”")
                                         .arg(shortened(visible(others.join(", ")), longest));
}

} // namespace vebo
