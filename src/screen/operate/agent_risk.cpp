#include "screen/operate/agent_risk.h"

#include <QMimeDatabase>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/visible_text.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/terminal_command.h"

namespace vebo::AgentRisk {

namespace {

bool holds(const QString &text, V::Phrases phrases) {
    return containsOneOf(TextNormalizer::normalize(text), phrases);
}

bool isRisky(QKeyCombination keys, const Situation &situation) {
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
    return key == Qt::Key_Delete && !focus.hasField() &&
           (app.isAnyOf({"FileManager", "Email"}) || (focus.isTold && !look.canUndo));
}

QString within(const QString &place) {
    return place.isEmpty() ? QString() : localized(" in «%1»", " in “%1”").arg(visible(place));
}

/// Of two buttons “Accept” it tells which, and what “Delete” is for.
QString besides(const std::optional<UIControl> &control, const ScreenLook &look,
                bool isFinal = false) {
    const bool isOneOfMany = control && !control->label.isEmpty() &&
                             std::ranges::count(look.shown, control->label, &UIControl::label) > 1;
    const QString text = control ? look.beside(*control, isOneOfMany || isFinal) : QString();
    return text.isEmpty() || text == control->label
               ? QString()
               : localized(" accanto a «%1»", " beside “%1”").arg(visible(text));
}

/// Each message is asked about, and to whom it goes.
Question ofMessage(const Situation &situation) {
    QString deed = localized("inviare il messaggio", "send the message");
    if (const QString text = situation.written.trimmed(); !text.isEmpty())
        deed += localized(" «%1»", " “%1”").arg(visible(text));
    return {deed + within(situation.app.frontWindow().title), PressRisk::Need::unlikely};
}

/// Whether Vebo has written what the user hasn't said, where nothing takes it back.
bool hasAdded(const Situation &situation, const PressRisk::Place &place) {
    static const QRegularExpression ending(R"(\.\w{2,4}\b)"); // "save it as shopping"
    const QString written = QString(situation.written).remove(ending).trimmed();
    return !place.canUndo && !written.isEmpty() && !OwnWords(situation.said).hold(written);
}

/// It is set by a click, a drag or the wheel.
bool holdsValue(const std::optional<UIControl> &control) {
    using enum UIControl::Kind;
    return control &&
           (control->kind == checkbox || control->kind == popup || control->kind == slider);
}

/// What a button acts on besides: all that is ticked or chosen, and what goes with a message.
QString alongWith(const QString &pressed, const Situation &situation) {
    static const QRegularExpression file(R"((?<![@/.\w-])[\w-]+\.\w{2,4}\b(?![@/.-]))",
                                         QRegularExpression::UseUnicodePropertiesOption);
    using enum UIControl::Kind;
    constexpr qsizetype most = 3;
    const OwnWords own(situation.said);
    QStringList things;
    const auto add = [&](const QString &thing) {
        if (!thing.isEmpty() && !own.hold(thing) && !things.contains(thing))
            things += thing;
    };
    for (const UIControl &one : situation.look.shown)
        if (one.kind == popup || (one.isOn && (one.kind == row || one.kind == checkbox)))
            add(one.label.isEmpty() ? situation.look.beside(one, false) : one.label);
    if (PressRisk::isFinal(pressed) && !PressRisk::endsSomething(pressed))
        for (const TextBox &line : situation.look.text)
            for (const auto &found : file.globalMatch(line.text))
                if (!QMimeDatabase().suffixForFileName(found.captured()).isEmpty())
                    add(found.captured());
    if (things.isEmpty())
        return {};
    const qsizetype others = things.size() - most;
    return localized(", con «%1»", ", with “%1”")
               .arg(visible(things.mid(0, most).join(localized("», «", "”, “")))) +
           (others > 0 ? localized(" e altri %1", " and %1 more").arg(others) : QString());
}

/// `deed` tells what will happen, where that is more than to press it. Whatever its name, it may
/// save or send what was written before.
Question ofNamed(const QString &name, const Situation &situation, const QString &deed = {},
                 const std::optional<UIControl> &control = {}) {
    const ScreenLook &look = situation.look;
    const PressRisk::Place place = PressRisk::Place::of(situation.app, look, name, control);
    const QString shown = // a page may call a button otherwise than it shows it
        control && control->kind != UIControl::Kind::row ? look.shownOn(*control) : QString();
    const PressRisk::Need need =
        std::max(PressRisk::need(name, place, situation.said),
                 PressRisk::isFinal(shown) ? PressRisk::need(shown, place, situation.said)
                                           : PressRisk::Need::likely);
    const QString what =
        (name.isEmpty()   ? localized(PressRisk::pressingUnnamed)
         : deed.isEmpty() ? localized("premere «%1»", "press “%1”").arg(name)
                          : deed) +
        (shown.isEmpty()
             ? QString()
             : localized(", che mostra «%1»", ", which shows “%1”").arg(visible(shown))) +
        besides(control, look, need == PressRisk::Need::confirm) +
        (holdsValue(control) || PressRisk::backsOut(name) ? QString() : alongWith(name, situation));
    const bool isOnce = !PressRisk::mayBeRepeated(name, place);
    if (!PressRisk::backsOut(name) && hasAdded(situation, place))
        return Question{
            localized("%1, con «%2»", "%1, with “%2”").arg(what, visible(situation.written)),
            std::max(need, PressRisk::Need::unlikely), place.near, PressRisk::endsSomething(name),
            isOnce};
    return {what, need, place.near, PressRisk::endsSomething(name), isOnce};
}

/// What has no name by which it could be judged
Question ofOther(const QString &deed, const Situation &situation,
                 const std::optional<UIControl> &control = {}) {
    const auto place = PressRisk::Place::of(situation.app, situation.look, {}, control);
    return {.what = deed + besides(control, situation.look),
            .need = PressRisk::Need::likely,
            .around = place.near,
            .isOnce = !place.canUndo};
}

/// Whether it goes elsewhere in a text or a page, or marks or copies something. In a list or a
/// number, arrows choose.
bool onlyMoves(QKeyCombination keys, const Situation &situation) {
    const Qt::Key key = keys.key();
    if (keys.keyboardModifiers() & ~Qt::ShiftModifier)
        return keys == (Qt::CTRL | Qt::Key_A) || keys == (Qt::CTRL | Qt::Key_C) ||
               (situation.app.isAnyOf({"WebBrowser"}) &&
                (keys == (Qt::CTRL | Qt::Key_L) || keys == (Qt::CTRL | Qt::Key_T) ||
                 keys == (Qt::CTRL | Qt::Key_F)));
    const KeyboardFocus &focus = situation.focus;
    const UINode *const field = focus.field();
    const bool isAlong =
        key == Qt::Key_Home || key == Qt::Key_End || key == Qt::Key_Left || key == Qt::Key_Right;
    return key == Qt::Key_Tab || key == Qt::Key_Backtab ||
           (key >= Qt::Key_Home && key <= Qt::Key_PageDown &&
            (field ? isAlong || field->isMultiLine
                   : focus.isInMenu || (!focus.isTold && focus.nodes.empty()) ||
                         focus.withRole({UINode::Role::webArea})));
}

/// What Return or Space would press. In a field, Return is for the dialog's own button.
std::optional<Question> ofPressing(const Situation &situation, bool isReturn, const QString &deed) {
    const auto &[look, app, focus, said, written, field] = situation;
    const PressRisk::Place place = PressRisk::Place::of(app, look);
    const UINode *const pressed = focus.pressable();
    if (pressed || focus.isInMenu)
        return ofNamed(pressed ? pressed->name : QString(), situation, {}, look.control(pressed));
    const bool isLine = focus.field() && !focus.field()->isMultiLine;
    const auto main = std::ranges::find_if(look.shown, &UIControl::isDefault);
    if (isReturn && isLine && main != look.shown.end())
        return ofNamed(main->label, situation, {}, *main);
    if (isReturn && place.isDialog && isLine && !hasAdded(situation, place))
        return ofNamed({}, situation);
    const bool isDraft = isLine && !place.canUndo && OwnWords(said).say("bozza, draft");
    const bool sendsOff = isReturn && !written.trimmed().isEmpty();
    return Question{
        (sendsOff ? localized("inviare «%1»", "send off “%1”").arg(visible(written)) : deed) +
            within(situation.field),
        isDraft || (isReturn && isLine && hasAdded(situation, place)) ? PressRisk::Need::unlikely
                                                                      : PressRisk::Need::likely,
        place.near};
}

/// What a key does by itself: in a menu, on the button with that letter underlined, or unseen.
std::optional<Question> ofKey(QKeyCombination keys, const Situation &situation) {
    const ScreenLook &look = situation.look;
    const QString symbol = KeyCombo::symbol(keys);
    const bool isPlain = !(keys.keyboardModifiers() & ~Qt::ShiftModifier);
    const QRegularExpression named( // by the user
        QString(R"(\b(press|hit|keys?|premi|tast[oi]) %1\b)").arg(symbol),
        QRegularExpression::CaseInsensitiveOption);
    const bool saves = // also where no menu tells it
        symbol == "Ctrl+S" && hasAdded(situation, PressRisk::Place::of(situation.app, look));
    const QString name = look.shortcuts.value(symbol, saves ? localized("Salva", "Save") : "");
    if (isPlain && situation.app.isAnyOf({"Calculator"}))
        return std::nullopt;
    if (!name.isEmpty())
        return ofNamed(name, situation);
    if (onlyMoves(keys, situation))
        return std::nullopt;
    const bool isInMenu = isPlain && situation.focus.isInMenu;
    if (isInMenu || keys.keyboardModifiers() == Qt::AltModifier)
        for (const UIControl &one : look.shown)
            if (one.kind == (isInMenu ? UIControl::Kind::menuItem : UIControl::Kind::button) &&
                one.label.startsWith(symbol.back(), Qt::CaseInsensitive))
                return ofNamed(one.label, {look, situation.app, situation.focus, situation.said});
    const auto control =
        situation.focus.nodes.empty() ? std::nullopt : look.control(&situation.focus.nodes.front());
    const QString on = control ? control->label : QString(); // as of letters, the chosen one
    Question question =
        ofOther(forUser(act::Key{keys}, look) +
                    (on.isEmpty() ? QString() : localized(" su «%1»", " on “%1”").arg(on)) +
                    (TerminalCommand::pastes(act::Key{keys}) && !situation.written.isEmpty()
                         ? localized(", con «%1»", ", with “%1”").arg(visible(situation.written))
                         : QString()),
                situation);
    using enum UINode::Role;
    const KeyboardFocus &focus = situation.focus;
    const bool isCommand = // as letters are where nothing is written
        keys.key() < Qt::Key_Escape && focus.isTold && !focus.takesText();
    if (isPlain && (isCommand || focus.withRole({checkbox, popup, slider})) &&
        !situation.said.contains(named))
        question.need = PressRisk::Need::unlikely;
    return question;
}

/// And not on a sign at the end of a line, which may do anything.
bool isOnText(const act::Point &click, const UIControl &field, const ScreenLook &look) {
    const auto place = look.point(click.target);
    const double height = field.frame ? field.frame->height() : 0;
    const QMarginsF ends(height, 0, height, 0);
    return place && (field.frame->width() < 4 * height ||
                     field.frame->marginsRemoved(ends).contains(*place));
}

std::optional<Question> ofClick(const act::Point &click, const Situation &situation) {
    using enum UIControl::Kind;
    const ScreenLook &look = situation.look;
    const auto control = look.control(click.target);
    const bool isDescribed = control && !control->element.path.isEmpty();
    if (isDescribed && (control->kind == menu || control->kind == popup || // which only opens
                        (control->kind == field && isOnText(click, *control, look))))
        return std::nullopt;
    const QString name = look.label(click.target);
    QString deed = forUser(click, look);
    if (control && (control->kind == checkbox || (control->isOn && control->kind != row)) &&
        !name.isEmpty())
        deed = (control->isOn ? localized("disattivare «%1»", "turn “%1” off")
                              : localized("attivare «%1»", "turn “%1” on"))
                   .arg(name);
    const bool isLink = // and not "Refuse", or "Cancel my booking"
        control && control->kind == link && TextNormalizer::words(control->label).size() > 1 &&
        !OwnWords(control->label).order();
    const bool isButton = !control || control->kind == button || control->kind == menuItem ||
                          holdsValue(control) || (control->kind == link && !isLink);
    if (isButton)
        return ofNamed(name, situation, deed, look.thingAt(click.target));
    // What only looks like a button may be none.
    const QString names = click.label + " , " + control->label;
    const bool mayBeFinal = !isDescribed || PressRisk::isFinal(names);
    const Question question = ofNamed(names, situation, deed, control);
    return mayBeFinal && question.need == PressRisk::Need::confirm
               ? question
               : ofOther(deed, situation, control);
}

} // namespace

bool isChat(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    return app.isAnyOf({"InstantMessaging", "Chat", "IRCClient"}) ||
           holds(window.classes.join(' ').replace('.', ' '), V::chatServices) ||
           (app.isAnyOf({"WebBrowser"}) && holds(window.title, V::chatServices));
}

bool presses(const QString &text, const KeyboardFocus &focus) {
    return (text.startsWith('\n') || text.startsWith(' ')) && focus.pressable();
}

std::optional<Question> ofAction(const ComputerAction &action, const Situation &situation) {
    using How = act::Point::How;
    const auto &[look, app, focus, said, written, field] = situation;
    const QString deed = forUser(action, look);
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const bool isReturn = key->keys.key() == Qt::Key_Return;
        if (isReturn && isChat(app))
            return ofMessage(situation);
        if (isRisky(key->keys, situation))
            return Question{deed};
        return isReturn || key->keys.key() == Qt::Key_Space ? ofPressing(situation, isReturn, deed)
                                                            : ofKey(key->keys, situation);
    }
    if (const auto *type = std::get_if<act::Type>(&action)) {
        if (type->text.contains(anyLineBreak()) && isChat(app))
            return ofMessage(situation);
        const bool hasReturn = type->text.contains('\n');
        if (hasReturn || type->text.startsWith(' '))
            return ofPressing(situation, hasReturn, deed);
        return app.isAnyOf({"Calculator"})
                   ? std::nullopt
                   : std::optional(ofOther(deed + within(situation.field), situation));
    }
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
    return holdsValue(held)           ? ofNamed(held->label, situation, deed, held)
           : PressRisk::isFinal(onto) ? ofNamed(onto, situation, deed)
                                      : ofOther(deed, situation, held);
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
