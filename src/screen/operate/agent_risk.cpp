#include "screen/operate/agent_risk.h"

#include "base/characters.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"

namespace vebo::AgentRisk {

namespace {

constexpr Text sending{"inviare il messaggio", "send the message"};

bool holds(const QString &text, V::Phrases phrases) {
    return containsOneOf(TextNormalizer::normalize(text), phrases);
}

/// There, Return sends.
bool isChat(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    return app.isAnyOf({"InstantMessaging", "Chat", "IRCClient"}) ||
           holds(window.classes.join(' ').replace('.', ' '), V::chatServices) ||
           (app.isAnyOf({"WebBrowser"}) && holds(window.title, V::chatServices));
}

bool isRisky(QKeyCombination keys, const Situation &situation) {
    const auto &[look, app, focus, said, typed] = situation;
    const Qt::Key key = keys.key();
    const bool control = keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool alt = keys.keyboardModifiers().testFlag(Qt::AltModifier);
    const bool isFunctionKey = key >= Qt::Key_F1 && key <= Qt::Key_F12;
    if (control && alt) // kills a window, or leaves the desktop
        return key == Qt::Key_Escape || isFunctionKey || key == Qt::Key_Delete ||
               key == Qt::Key_Backspace;
    if (control)
        return key == Qt::Key_Delete || key == Qt::Key_Backspace || key == Qt::Key_Q ||
               key == Qt::Key_Return;
    if (alt)
        return key == Qt::Key_F4 || key == Qt::Key_F2; // where desktops take a command
    return key == Qt::Key_Delete && !focus.hasField() &&
           (app.isAnyOf({"FileManager", "Email"}) || (focus.isTold && !look.canUndo));
}

/// What Return or Space would press. In a field, Return is for the dialog's own button.
std::optional<Question> ofPressing(const Situation &situation, bool isReturn) {
    const auto &[look, app, focus, said, typed] = situation;
    const QString name = focus.pressable();
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    const bool isLine = focus.field() && focus.field()->isMultiLine;
    const OwnWords own(said);
    const bool sendsMoreThanWanted = isReturn && focus.field() && !isLine && !place.canUndo &&
                                     (!own.cover(typed) || own.say("bozza, draft"));
    if (sendsMoreThanWanted)
        return Question{localized("inviare «%1»", "send off “%1”").arg(visible(typed)),
                        PressRisk::Need::yes};
    const bool isUnknownItem = name.isEmpty() && focus.isInMenu;
    if (name.isEmpty() && !isUnknownItem && (!isReturn || isLine || !place.isDialog))
        return std::nullopt;
    const PressRisk::Need need =
        isUnknownItem ? PressRisk::Need::confirm : PressRisk::need(name, place, said);
    const QString what = isUnknownItem
                             ? localized("scegliere nel menu aperto", "choose in the open menu")
                         : name.isEmpty() ? localized("premere Invio", "press Return")
                                          : localized("premere «%1»", "press “%1”").arg(name);
    return need == PressRisk::Need::nothing ? std::nullopt : std::optional(Question{what, need});
}

PressRisk::Need needOfClick(const act::Point &click, const Situation &situation) {
    using enum UIControl::Kind;
    const auto &[look, app, focus, said, typed] = situation;
    const auto control = look.control(click.target);
    const bool isDescribed = control && !control->element.path.isEmpty();
    if (isDescribed && (control->kind == menu || control->kind == popup)) // it only opens
        return PressRisk::Need::nothing;
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    const auto need = PressRisk::need(control ? control->label : click.label, place, said);
    if (control && (control->kind == button || control->kind == checkbox)) // a drawn one, too
        return need;
    const QString names = click.label + " , " + (control ? control->label : QString());
    if (PressRisk::isFinal(names))
        return PressRisk::need(names, place, said);
    // What only looks like a button may be none.
    return !isDescribed && need == PressRisk::Need::confirm ? need : PressRisk::Need::nothing;
}

} // namespace

bool presses(const QString &text, const KeyboardFocus &focus) {
    return (text.startsWith('\n') || text.startsWith(' ')) && !focus.pressable().isEmpty() &&
           PressRisk::need(focus.pressable(), {}, {}) != PressRisk::Need::nothing;
}

std::optional<Question> ofAction(const ComputerAction &action, const Situation &situation) {
    using How = act::Point::How;
    const auto &[look, app, focus, said, typed] = situation;
    const auto asked = [&](PressRisk::Need need) {
        return need == PressRisk::Need::nothing
                   ? std::nullopt
                   : std::optional(Question{forUser(action, look), need});
    };
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const bool isReturn = key->keys.key() == Qt::Key_Return;
        if (isReturn && isChat(app))
            return Question{localized(sending)};
        if (isRisky(key->keys, situation))
            return asked(PressRisk::Need::confirm);
        return isReturn || key->keys.key() == Qt::Key_Space ? ofPressing(situation, isReturn)
                                                            : std::nullopt;
    }
    if (const auto *type = std::get_if<act::Type>(&action)) {
        if (type->text.contains(anyLineBreak()) && isChat(app))
            return Question{localized(sending)};
        const bool hasReturn = type->text.contains('\n');
        return hasReturn || type->text.startsWith(' ') ? ofPressing(situation, hasReturn)
                                                       : std::nullopt;
    }
    if (const auto *point = std::get_if<act::Point>(&action);
        point && (point->how == How::click || point->how == How::doubleClick))
        return asked(needOfClick(*point, situation));
    QString name;
    if (const auto *drag = std::get_if<act::Drag>(&action))
        name = look.label(drag->to);
    else if (const auto *menu = std::get_if<act::Menu>(&action))
        name = menu->path.last();
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    return PressRisk::isFinal(name) ? asked(PressRisk::need(name, place, said)) : std::nullopt;
}

bool opensDeveloperTools(const ComputerAction &action) {
    if (const auto *key = std::get_if<act::Key>(&action)) {
        constexpr auto both = Qt::ControlModifier | Qt::ShiftModifier;
        const Qt::Key pressed = key->keys.key();
        const bool isOnFunctionKey =
            pressed == Qt::Key_F12 || (pressed >= Qt::Key_F4 && pressed <= Qt::Key_F9 &&
                                       key->keys.keyboardModifiers() == Qt::ShiftModifier);
        static const QList<Qt::Key> letters{Qt::Key_C, Qt::Key_E, Qt::Key_I, Qt::Key_J,
                                            Qt::Key_K, Qt::Key_M, Qt::Key_S};
        const bool isShowingSource = key->keys == QKeyCombination(Qt::ControlModifier, Qt::Key_U);
        return isOnFunctionKey || isShowingSource ||
               ((key->keys.keyboardModifiers() & both) == both && letters.contains(pressed));
    }
    constexpr V::Phrase names[] = {"console",      "inspect",      "inspector",
                                   "developer",    "page source",  "ispeziona",
                                   "sviluppatore", "sviluppatori", "sviluppo"};
    const auto *menu = std::get_if<act::Menu>(&action);
    return menu && holds(menu->path.join(" , "), names);
}

} // namespace vebo::AgentRisk
