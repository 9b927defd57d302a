/*
 * Sorts what the model wants to do into what may be done at once, given as nullopt, and what needs
 * a question with a degree of consent. ofAction takes the kinds of action in turn and hands each
 * to the helper that fits: a message in a chat, a click, a press of the focused control, a key, or
 * a thing judged by its name. It goes by the Situation it is given, so an answer holds for the
 * screen as it was when that was put together. leavesPage and opensDeveloperTools answer narrower
 * yes-or-no questions about the same actions.
 */
#include "screen/operate/agent_risk.h"

#include "base/characters.h"
#include "base/visible_text.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"
#include "screen/operate/key_risk.h"

namespace vebo::AgentRisk {

namespace {

bool holds(const QString &text, V::Phrases phrases) {
    return containsOneOf(TextNormalizer::normalize(text), phrases);
}

/// Each message is asked about, and to whom it goes.
Question ofMessage(const Situation &situation) {
    QString deed = localized("inviare il messaggio", "send the message");
    if (const QString text = situation.written.trimmed(); !text.isEmpty())
        deed += localized(" «%1»", " “%1”").arg(visible(text));
    // The session asks for a full confirmation for any need but Need::yes, so a quick yes doesn't
    // send a message.
    return {deed + within(situation.app.frontWindow().title), PressRisk::Need::unlikely};
}

/// And not on a sign at the end of a line, which may do anything.
bool isOnText(const act::Point &click, const UIControl &field, const ScreenLook &look) {
    const auto place = look.point(click.target);
    if (!place || !field.frame)
        return false;
    const double height = field.frame->height();
    const QMarginsF ends(height, 0, height, 0);
    // One height is cut off at each end: in a field of 300 by 30, the text reaches from 30 to 270,
    // and a click at 285 isn't on it. A field less than four times as wide as high counts as a
    // whole, since the cuts would take half of it or more.
    return field.frame->width() < 4 * height || field.frame->marginsRemoved(ends).contains(*place);
}

std::optional<Question> ofClick(const act::Point &click, const Situation &situation) {
    using enum UIControl::Kind;
    const ScreenLook &look = situation.look;
    const auto control = look.control(click.target);
    // Only a control with a path is believed to be what its kind says. Without one, even a menu or
    // a field goes on to be judged by its name.
    const bool isDescribed = control && !control->element.path.isEmpty();
    if (isDescribed && (control->kind == menu || control->kind == popup || // which only opens
                        (control->kind == field && isOnText(click, *control, look))))
        return std::nullopt;
    const QString name = look.label(click.target);
    QString deed = forUser(click, look);
    // A switch is asked about by what the click will do to it: if “Wi-Fi” is on now, the question
    // says that it will be turned off.
    if (control && (control->kind == checkbox || (control->isOn && control->kind != row)) &&
        !name.isEmpty())
        deed = (control->isOn ? localized("disattivare «%1»", "turn “%1” off")
                              : localized("attivare «%1»", "turn “%1” on"))
                   .arg(name);
    const bool isLink = // and not "Refuse", or "Cancel my booking"
        control && control->kind == link && TextNormalizer::words(control->label).size() > 1 &&
        !OwnWords(control->label).order();
    // Where no control is known, the click is judged as one on a button, the stricter way. So is a
    // link of a single word.
    const bool isButton = !control || control->kind == button || control->kind == menuItem ||
                          holdsValue(control) || (control->kind == link && !isLink);
    if (isButton)
        return ofNamed(name, situation, deed, look.thingAt(click.target));
    // What only looks like a button may be none.
    const QString names = click.label + " , " + control->label;
    // A described control that is no button gets this far only with a final name. Even then only a
    // verdict of confirm is kept; a weaker one gives way to ofOther.
    const bool mayBeFinal = !isDescribed || PressRisk::isFinal(names);
    const Question question = ofNamed(names, situation, deed, control);
    return mayBeFinal && question.need == PressRisk::Need::confirm
               ? question
               : ofOther(deed, situation, control);
}

} // namespace

bool isChat(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    // A browser is a chat by the title of its window, too. For other programs the title doesn't
    // count: a text about such a service doesn't make its editor a chat.
    return app.isAnyOf({"InstantMessaging", "Chat", "IRCClient"}) ||
           holds(window.classes.join(' ').replace('.', ' '), V::chatServices) ||
           (app.isAnyOf({"WebBrowser"}) && holds(window.title, V::chatServices));
}

bool presses(const QString &text, const KeyboardFocus &focus) {
    // Only the start of the text counts: "\nhello" may press the focused control, "hello\n"
    // doesn't count here.
    return (text.startsWith('\n') || text.startsWith(' ')) && focus.pressable();
}

std::optional<Question> ofAction(const ComputerAction &action, const Situation &situation) {
    using How = act::Point::How;
    const auto &[look, app, focus, said, written, field] = situation;
    const QString deed = forUser(action, look);
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const bool isReturn = key->keys.key() == Qt::Key_Return;
        // In a chat, Return counts as sending whatever modifiers are held with it.
        if (isReturn && isChat(app))
            return ofMessage(situation);
        // Shift alone doesn't make a shortcut: Shift+Return is still judged as a press,
        // Ctrl+Return as a key.
        const bool isPlain = !(key->keys.keyboardModifiers() & ~Qt::ShiftModifier);
        return isPlain && (isReturn || key->keys.key() == Qt::Key_Space)
                   ? ofPressing(situation, isReturn, deed)
                   : ofKey(key->keys, situation);
    }
    if (const auto *type = std::get_if<act::Type>(&action)) {
        // One line break anywhere is enough: "Hi\nthere" would send "Hi" before the rest is
        // written.
        if (type->text.contains(anyLineBreak()) && isChat(app))
            return ofMessage(situation);
        // A line break counts wherever it stands, a blank only at the start, where it may press
        // the focused control instead of being written.
        const bool hasReturn = type->text.contains('\n');
        if (hasReturn || type->text.startsWith(' '))
            return ofPressing(situation, hasReturn, deed);
        return app.isAnyOf({"Calculator"})
                   ? std::nullopt
                   : std::optional(ofOther(deed + within(situation.field), situation));
    }
    // The first entry only opens the menu, so File, Delete is judged as "Delete". The path needs
    // at least one entry, or sliced(1) is out of range.
    if (const auto *menu = std::get_if<act::Menu>(&action))
        return ofNamed(menu->path.sliced(1).join(' '), situation, deed);
    if (const auto *point = std::get_if<act::Point>(&action))
        return point->how == How::click || point->how == How::doubleClick
                   ? ofClick(*point, situation)
                   : std::nullopt;
    if (const auto *scroll = std::get_if<act::Scroll>(&action)) {
        constexpr double highestLine = 60; // the wheel sets a number, too
        const ComputerTarget target = scroll->at.value_or(QPointF(500, 500));
        const auto under = look.control(target);
        const bool isLine =
            under && under->kind == UIControl::Kind::field && under->frame->height() < highestLine;
        // Over anything else the wheel just moves the view. A field of 60 or higher is taken for
        // text that scrolls, a lower one for a single line whose value may change.
        if (!holdsValue(under) && !isLine)
            return std::nullopt;
        const QString name = look.label(target);
        return ofNamed(name, situation,
                       localized("cambiare «%1» con la rotella", "change “%1” with the wheel")
                           .arg(visible(name)),
                       under);
    }
    const auto *drag = std::get_if<act::Drag>(&action);
    if (!drag)
        return std::nullopt;
    const auto held = look.control(drag->from);
    const QString onto = look.label(drag->to);
    // What is held decides first, since dragging a thing with a value changes it. Next comes the
    // name it is dropped on, if that is final.
    return holdsValue(held)           ? ofNamed(held->label, situation, deed, held)
           : PressRisk::isFinal(onto) ? ofNamed(onto, situation, deed)
                                      : ofOther(deed, situation, look.control(drag->to));
}

bool leavesPage(const ComputerAction &action, const Situation &situation) {
    QString name;
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const Qt::Key pressed = key->keys.key();
        const auto held = key->keys.keyboardModifiers();
        const bool isByControl =
            pressed == Qt::Key_R || pressed == Qt::Key_W || pressed == Qt::Key_F4;
        const bool isByAlt =
            pressed == Qt::Key_Left || pressed == Qt::Key_Right || pressed == Qt::Key_Home;
        // Ctrl may come with more modifiers, so Ctrl+Shift+R counts as well, while Alt has to be
        // the only one. F5 counts with any, Escape only with none.
        if (pressed == Qt::Key_F5 || (pressed == Qt::Key_Escape && !held) ||
            (held.testFlag(Qt::ControlModifier) && isByControl) ||
            (held == Qt::AltModifier && isByAlt))
            return true;
        const bool presses = pressed == Qt::Key_Return || pressed == Qt::Key_Space;
        // Return and Space do what the focused button says, so its name goes through the same test
        // as a click on it.
        if (const UINode *const button = situation.focus.pressable(); button && presses)
            name = button->name;
    } else if (const auto *menu = std::get_if<act::Menu>(&action)) {
        name = menu->path.last();
    } else if (const auto *point = std::get_if<act::Point>(&action);
               point && point->how == act::Point::How::click) {
        name = situation.look.label(point->target);
    }
    // The name is read as if the user had said it. If that makes a command for the browser, the
    // page is taken to go, except for the two that open a tab and leave this one as it is.
    const Intent meant = IntentParser::parse(name);
    const auto *turn = std::get_if<intent::Browser>(&meant);
    return PressRisk::backsOut(name) || (turn && turn->action != BrowserAction::newTab &&
                                         turn->action != BrowserAction::reopenTab);
}

bool opensDeveloperTools(const ComputerAction &action) {
    if (const auto *key = std::get_if<act::Key>(&action)) {
        constexpr auto both = Qt::ControlModifier | Qt::ShiftModifier;
        const Qt::Key pressed = key->keys.key();
        // F12 counts with any modifiers, F4 to F9 with Shift alone: Shift+F7 does, plain F5
        // doesn't. The range relies on Qt numbering the function keys in a row.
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
    // Unlike in ofAction, the first entry is searched too, so a menu named for developers is
    // enough, whatever is chosen in it.
    return menu && holds(menu->path.join(" , "), names);
}

} // namespace vebo::AgentRisk
