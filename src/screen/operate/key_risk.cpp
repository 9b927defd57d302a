/*
 * Works out which question, if any, a key press raises before it is carried out. ofPressing()
 * looks for the control that Return or Space would set off and words the question after it.
 * ofKey() goes from the most telling evidence to the least: risky combinations, a name from the
 * known shortcuts, keys that only move, a control called by its letter, and last a general
 * question. The order matters, since the first match decides.
 */
#include "screen/operate/key_risk.h"

#include <QRegularExpression>

#include "base/visible_text.h"
#include "language/own_words.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/terminal_command.h"

namespace vebo::AgentRisk {

// Control with Alt is handled first and returns, so Ctrl+Alt+Q isn't judged by the rule for
// Ctrl+Q. Shift is never looked at: Shift+Delete counts as Delete.
static bool isRisky(QKeyCombination keys, const Situation &situation) {
    const auto &[look, app, focus, said, written, field] = situation;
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
    // In a field Delete only takes text away. Elsewhere it may remove a file or a message, or, in
    // a program that tells its focus, something that can't be undone.
    return key == Qt::Key_Delete && !focus.hasField() &&
           (app.isAnyOf({"FileManager", "Email"}) || (focus.isTold && !look.canUndo));
}

/// Whether it goes elsewhere in a text or a page, or marks or copies something. In a list or a
/// number, arrows choose.
static bool onlyMoves(QKeyCombination keys, const Situation &situation) {
    const Qt::Key key = keys.key();
    // The comparison is exact, so Ctrl+Shift+C isn't taken for Ctrl+C.
    if (keys.keyboardModifiers() & ~Qt::ShiftModifier)
        return keys == (Qt::CTRL | Qt::Key_A) || keys == (Qt::CTRL | Qt::Key_C) ||
               (situation.app.isAnyOf({"WebBrowser"}) &&
                (keys == (Qt::CTRL | Qt::Key_L) || keys == (Qt::CTRL | Qt::Key_T) ||
                 keys == (Qt::CTRL | Qt::Key_F)));
    const KeyboardFocus &focus = situation.focus;
    const UINode *const field = focus.field();
    const bool isAlong =
        key == Qt::Key_Home || key == Qt::Key_End || key == Qt::Key_Left || key == Qt::Key_Right;
    // Qt numbers Home, End, the arrows and the page keys in one run, which the range covers. In a
    // field of one line, Up and Down don't count as moving, as they may choose a suggestion or
    // change a number.
    return key == Qt::Key_Tab || key == Qt::Key_Backtab ||
           (key >= Qt::Key_Home && key <= Qt::Key_PageDown &&
            (field ? isAlong || field->isMultiLine
                   : focus.isInMenu || (!focus.isTold && focus.nodes.empty()) ||
                         focus.withRole({UINode::Role::webArea})));
}

Question ofPressing(const Situation &situation, bool isReturn, const QString &deed) {
    const auto &[look, app, focus, said, written, field] = situation;
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    const UINode *const pressed = focus.pressable();
    // An open menu without a known item still ends here, as an unnamed press, and doesn't fall
    // through to the rules for fields.
    if (pressed || focus.isInMenu)
        return ofNamed(pressed ? pressed->name : QString(), situation, {}, look.control(pressed));
    const bool isLine = focus.field() && !focus.field()->isMultiLine;
    const auto main = std::ranges::find_if(look.shown, &UIControl::isDefault);
    // Return in a field of one line is judged as a press of the window's default button, so that a
    // button's name decides and not the field.
    if (isReturn && isLine && main != look.shown.end())
        return ofNamed(main->label, situation, {}, *main);
    // A dialog with no known default button: Return may still confirm it, so this is asked as an
    // unnamed press, unless the text holds something the user didn't say. That case is left to the
    // question below, which quotes the text.
    if (isReturn && place.isDialog && isLine && !hasAdded(situation, place))
        return ofNamed({}, situation);
    // A user who spoke of a draft hardly wants it sent, so Return in such a line, where nothing
    // can be undone, counts as unlikely.
    const bool isDraft = isLine && !place.canUndo && OwnWords(said).say("bozza, draft");
    const bool sendsOff = isReturn && !written.trimmed().isEmpty();
    return Question{
        (sendsOff ? localized("inviare «%1»", "send off “%1”").arg(visible(written)) : deed) +
            within(situation.field),
        isDraft || (isReturn && isLine && hasAdded(situation, place)) ? PressRisk::Need::unlikely
                                                                      : PressRisk::Need::likely,
        place.near};
}

std::optional<Question> ofKey(QKeyCombination keys, const Situation &situation) {
    const ScreenLook &look = situation.look;
    // Comes before the shortcuts, so that a harmless name in a menu can't soften it.
    if (isRisky(keys, situation))
        return Question{forUser(act::Key{keys}, look) + alongWith({}, situation)};
    const QString symbol = KeyCombo::symbol(keys);
    const bool isPlain = !(keys.keyboardModifiers() & ~Qt::ShiftModifier);
    const QRegularExpression named( // by the user
        QString(R"(\b(press|hit|keys?|premi|tast[oi]) %1\b)").arg(symbol),
        QRegularExpression::CaseInsensitiveOption);
    const bool saves = // also where no menu tells it
        symbol == "Ctrl+S" && hasAdded(situation, PressRisk::Place::of(situation.app, look));
    // The name from the shortcuts wins. "Save" stands in for Ctrl+S only if text was written that
    // the user didn't say, so that ofNamed() can mention that text.
    const QString name = look.shortcuts.value(symbol, saves ? localized("Salva", "Save") : "");
    if (isPlain && situation.app.isAnyOf({"Calculator"}))
        return std::nullopt;
    // Before onlyMoves(), so a program that gives Ctrl+L a command of its own has it judged by
    // that name.
    if (!name.isEmpty())
        return ofNamed(name, situation);
    if (onlyMoves(keys, situation))
        return std::nullopt;
    // For Alt+S the last character of the symbol is S, which finds a button "Save" or "send". The
    // first one shown wins.
    const auto calledBy = [&](UIControl::Kind kind) { // by its first letter, as most are
        const auto found = std::ranges::find_if(look.shown, [&](const UIControl &one) {
            return one.kind == kind && one.label.startsWith(symbol.back(), Qt::CaseInsensitive);
        });
        return found != look.shown.end() ? &*found : nullptr;
    };
    const bool isInMenu = isPlain && situation.focus.isInMenu;
    const bool isWithAlt = keys.keyboardModifiers() == Qt::AltModifier;
    const UIControl *const called = isInMenu    ? calledBy(UIControl::Kind::menuItem)
                                    : isWithAlt ? calledBy(UIControl::Kind::button)
                                                : nullptr;
    // The situation is built anew without the written text, which has no part in a press by
    // letter.
    if (called)
        return ofNamed(called->label, {look, situation.app, situation.focus, situation.said});
    // Reached only if no button begins with that letter.
    if (isWithAlt && calledBy(UIControl::Kind::menu)) // which only opens
        return std::nullopt;
    const auto control =
        situation.focus.nodes.empty() ? std::nullopt : look.control(&situation.focus.nodes.front());
    const QString on = control ? control->label : QString(); // as of letters, the chosen one
    // Text is quoted only for keys that paste it.
    Question question =
        ofOther(forUser(act::Key{keys}, look) +
                    (on.isEmpty() ? QString() : localized(" su «%1»", " on “%1”").arg(on)) +
                    (TerminalCommand::pastes(act::Key{keys}) ? with(situation.written) : QString()),
                situation);
    using enum UINode::Role;
    const KeyboardFocus &focus = situation.focus;
    // Qt's codes for printable characters lie below Key_Escape. On a message list "J" is then a
    // command, not a letter.
    const bool isCommand = // as letters are where nothing is written
        keys.key() < Qt::Key_Escape && focus.isTold && !focus.takesText();
    // Such a key acts at once or changes a value, so it counts as unlikely unless the user named
    // it, as in "press J".
    if (isPlain && (isCommand || focus.withRole({checkbox, popup, slider})) &&
        !situation.said.contains(named))
        question.need = PressRisk::Need::unlikely;
    return question;
}

} // namespace vebo::AgentRisk
