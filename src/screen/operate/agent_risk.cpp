#include "screen/operate/agent_risk.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/visible_text.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"
#include "screen/operate/key_combo.h"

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
    const auto &[look, app, focus, said, written] = situation;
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

/// Whether Vebo has written what the user hasn't said, where nothing takes it back.
bool hasAdded(const Situation &situation, const PressRisk::Place &place) {
    static const QRegularExpression ending(R"(\.\w{2,4}\b)"); // "save it as shopping"
    const QString written = QString(situation.written).remove(ending).trimmed();
    return !place.canUndo && !written.isEmpty() && !OwnWords(situation.said).hold(written);
}

/// `deed` tells what will happen, where that is more than to press it. Whatever its name, it may
/// save or send what was written before.
std::optional<Question> ofNamed(const QString &name, const Situation &situation,
                                const QString &deed = {}) {
    const PressRisk::Place place = PressRisk::Place::of(situation.app, situation.look, name);
    const PressRisk::Need need = PressRisk::need(name, place, situation.said);
    const QString what = name.isEmpty()   ? localized(PressRisk::pressingUnnamed)
                         : deed.isEmpty() ? localized("premere «%1»", "press “%1”").arg(name)
                                          : deed;
    if (!PressRisk::backsOut(name) && hasAdded(situation, place))
        return Question{
            localized("%1, con «%2»", "%1, with “%2”").arg(what, visible(situation.written)),
            std::max(need, PressRisk::Need::unlikely)};
    return need == PressRisk::Need::nothing ? std::nullopt
                                            : std::optional(Question{what, need, place.words});
}

/// Whatever it may do where it happens
std::optional<Question> unknown(const QString &deed, const PressRisk::Place &place) {
    return Question{deed, PressRisk::Need::likely, place.words};
}

/// It is set by a click, a drag or the wheel.
bool holdsValue(const std::optional<UIControl> &control) {
    using enum UIControl::Kind;
    return control &&
           (control->kind == checkbox || control->kind == popup || control->kind == slider);
}

/// The wheel may set a number, too.
bool isLine(const std::optional<UIControl> &control) {
    constexpr double highest = 60;
    return control && control->kind == UIControl::Kind::field && control->frame &&
           control->frame->height() < highest;
}

/// What Return or Space would press. In a field, Return is for the dialog's own button.
std::optional<Question> ofPressing(const Situation &situation, bool isReturn) {
    const auto &[look, app, focus, said, written] = situation;
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    const bool isLine = focus.field() && focus.field()->isMultiLine;
    const bool isDraft = !place.canUndo && OwnWords(said).say("bozza, draft");
    if (isReturn && focus.field() && (hasAdded(situation, place) || (isDraft && !isLine)))
        return Question{localized("inviare «%1»", "send off “%1”").arg(visible(written)),
                        isLine ? PressRisk::Need::likely : PressRisk::Need::unlikely};
    const UINode *const pressed = focus.pressable();
    if (pressed || focus.isInMenu)
        return ofNamed(pressed ? pressed->name : QString(), situation);
    return isReturn && !isLine && place.isDialog ? ofNamed({}, situation) : std::nullopt;
}

/// Whether it may be a command, as letters are where nothing is written, or choose the next of
/// several values.
bool changesUnseen(QKeyCombination keys, const Situation &situation) {
    const auto &[look, app, focus, said, written] = situation;
    using enum UINode::Role;
    const bool leaves = keys.key() <= Qt::Key_Backtab; // Escape, Tab
    const bool mayBeOnChoice = // GTK 3 doesn't tell that a choice has the keyboard
        focus.isTold && focus.nodes.empty() &&
        std::ranges::find(look.shown, UIControl::Kind::popup, &UIControl::kind) != look.shown.end();
    if (keys.key() >= Qt::Key_Escape)
        return !focus.isInMenu && !leaves &&
               (focus.withRole({checkbox, popup, slider}) || mayBeOnChoice);
    return !(keys.keyboardModifiers() & ~Qt::ShiftModifier) && focus.isTold && !focus.takesText();
}

/// It goes elsewhere, marks, copies or looks for something.
bool onlyMoves(QKeyCombination keys) {
    constexpr Qt::Key byControl[] = {Qt::Key_0, Qt::Key_A,    Qt::Key_C,     Qt::Key_F,
                                     Qt::Key_L, Qt::Key_Plus, Qt::Key_Minus, Qt::Key_T};
    const bool isPlain = !(keys.keyboardModifiers() & ~Qt::ShiftModifier);
    return isPlain || keys.key() >= Qt::Key_Escape ||
           (keys.keyboardModifiers() == Qt::ControlModifier &&
            std::ranges::find(byControl, keys.key()) != std::end(byControl));
}

/// What a key does by itself: in a menu, on the button with that letter underlined, or unseen.
std::optional<Question> ofKey(QKeyCombination keys, const Situation &situation) {
    const ScreenLook &look = situation.look;
    const PressRisk::Place place = PressRisk::Place::of(situation.app, look);
    const bool saves = // also where no menu tells it
        keys == QKeyCombination(Qt::CTRL, Qt::Key_S) && hasAdded(situation, place);
    const QRegularExpression named( // by the user, or in what they have agreed to
        QString(R"(\b(press|hit|keys?|premi|tast[oi]) %1\b)").arg(KeyCombo::symbol(keys)),
        QRegularExpression::CaseInsensitiveOption);
    const QString deed = forUser(act::Key{keys}, look);
    if (changesUnseen(keys, situation) && !situation.said.contains(named) && !place.canUndo)
        return Question{deed, PressRisk::Need::unlikely};
    const QString name =
        look.shortcuts.value(KeyCombo::symbol(keys), saves ? localized("Salva", "Save") : "");
    if (!name.isEmpty())
        return ofNamed(name, situation);
    if (keys.keyboardModifiers() != Qt::AltModifier || keys.key() >= Qt::Key_Escape)
        return onlyMoves(keys) || place.canUndo ? std::nullopt : unknown(deed, place);
    const auto button = std::ranges::find_if(look.shown, [&](const UIControl &one) {
        return one.kind == UIControl::Kind::button &&
               one.label.startsWith(QChar(keys.key()), Qt::CaseInsensitive);
    });
    return button == look.shown.end() ? std::nullopt : ofNamed(button->label, situation);
}

std::optional<Question> ofClick(const act::Point &click, const Situation &situation) {
    using enum UIControl::Kind;
    const QString deed = forUser(click, situation.look);
    const auto control = situation.look.control(click.target);
    const bool isDescribed = control && !control->element.path.isEmpty();
    if (isDescribed && (control->kind == menu || control->kind == popup)) // it only opens
        return std::nullopt;
    if (holdsValue(control))
        return ofNamed(control->label, situation, deed);
    const bool mayAct = // "Refuse", "Cancel my booking"
        control && control->kind == link &&
        (TextNormalizer::words(control->label).size() == 1 || OwnWords(control->label).order());
    if (!control || control->kind == button || control->kind == menuItem || mayAct)
        return ofNamed(control ? control->label : QString(), situation, deed);
    // What only looks like a button may be none.
    const QString names = click.label + " , " + control->label;
    const auto question = ofNamed(names, situation, deed);
    const bool mayBeOne = !isDescribed || PressRisk::isFinal(names);
    if (!question || (mayBeOne && question->need == PressRisk::Need::confirm))
        return question;
    return isDescribed && control->kind != row
               ? std::nullopt
               : unknown(deed, PressRisk::Place::of(situation.app, situation.look));
}

} // namespace

bool presses(const QString &text, const KeyboardFocus &focus) {
    return (text.startsWith('\n') || text.startsWith(' ')) && focus.pressable() &&
           PressRisk::need(focus.pressable()->name, {}, {}) != PressRisk::Need::nothing;
}

std::optional<Question> ofAction(const ComputerAction &action, const Situation &situation) {
    using How = act::Point::How;
    const auto &[look, app, focus, said, written] = situation;
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const bool isReturn = key->keys.key() == Qt::Key_Return;
        if (isReturn && isChat(app))
            return Question{localized(sending)};
        if (isRisky(key->keys, situation))
            return Question{forUser(action, look)};
        return isReturn || key->keys.key() == Qt::Key_Space ? ofPressing(situation, isReturn)
                                                            : ofKey(key->keys, situation);
    }
    if (const auto *type = std::get_if<act::Type>(&action)) {
        if (type->text.contains(anyLineBreak()) && isChat(app))
            return Question{localized(sending)};
        const bool hasReturn = type->text.contains('\n');
        if (hasReturn || type->text.startsWith(' '))
            return ofPressing(situation, hasReturn);
        const UINode *const field = focus.field(); // which may save by itself
        return field && hasAdded(situation, place)
                   ? unknown(forUser(action, look) +
                                 localized(" in «%1»", " in “%1”").arg(field->name),
                             place)
                   : std::nullopt;
    }
    if (const auto *point = std::get_if<act::Point>(&action);
        point && (point->how == How::click || point->how == How::doubleClick))
        return ofClick(*point, situation);
    if (const auto *menu = std::get_if<act::Menu>(&action))
        return ofNamed(menu->path.last(), situation, forUser(action, look));
    const auto *scroll = std::get_if<act::Scroll>(&action);
    const auto *drag = std::get_if<act::Drag>(&action);
    const auto held = scroll ? look.control(scroll->at.value_or(QPointF(500, 500)))
                      : drag ? look.control(drag->from)
                             : std::nullopt;
    if (holdsValue(held) || (scroll && isLine(held)))
        return ofNamed(held->label, situation, forUser(action, look));
    if (!drag || place.canUndo)
        return std::nullopt;
    const QString name = look.label(drag->to);
    return PressRisk::isFinal(name) ? ofNamed(name, situation, forUser(action, look))
                                    : unknown(forUser(action, look), place);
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
        if (pressed == Qt::Key_F5 || (held.testFlag(Qt::ControlModifier) && isByControl) ||
            (held == Qt::AltModifier && isByAlt))
            return true;
        const bool presses = pressed == Qt::Key_Return || pressed == Qt::Key_Space;
        if (const UINode *const button = situation.focus.pressable(); button && presses)
            name = button->name;
    } else if (const auto *menu = std::get_if<act::Menu>(&action)) {
        name = menu->path.last();
    } else if (const auto *point = std::get_if<act::Point>(&action);
               point && point->how == act::Point::How::click) {
        name = situation.look.label(point->target);
    }
    const Intent meant = IntentParser::parse(name);
    const auto *turn = std::get_if<intent::Browser>(&meant);
    return PressRisk::backsOut(name) || (turn && turn->action != BrowserAction::newTab &&
                                         turn->action != BrowserAction::reopenTab);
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
