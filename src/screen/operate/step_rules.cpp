#include "screen/operate/step_rules.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/clause.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "language/vocabulary/screen.h"
#include "language/whole_numbers.h"
#include "language/words.h"
#include "model/jobs/risk_classifier.h"
#include "screen/operate/key_combo.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;
using Role = UINode::Role;

bool says(const QString &text, V::Phrases phrases) {
    return containsOneOf(TextNormalizer::normalize(text), phrases);
}

bool opensDeveloperTools(const ComputerAction &action) {
    constexpr V::Phrase names[] = {"console",      "inspect",      "inspector",
                                   "developer",    "page source",  "ispeziona",
                                   "sviluppatore", "sviluppatori", "sviluppo"};
    const auto *menu = std::get_if<act::Menu>(&action);
    const auto *key = std::get_if<act::Key>(&action);
    return (menu && says(menu->path.join(" , "), names)) ||
           (key && KeyCombo::isOneOf(key->keys,
                                     "F12 Ctrl+U Shift+F4 Shift+F5 Shift+F6 Shift+F7 Shift+F8 "
                                     "Shift+F9 Ctrl+Shift+C Ctrl+Shift+E Ctrl+Shift+I Ctrl+Shift+J "
                                     "Ctrl+Shift+K Ctrl+Shift+M Ctrl+Shift+S"));
}

bool isRefused(const Step &step) {
    const bool isPage = step.app.isAnyOf({"WebBrowser"}) && !step.app.frontWindow().isDialog;
    return (isPage && opensDeveloperTools(step.action)) ||
           (step.address && !step.address->scheme().startsWith("http"));
}

/// An address may tell its owner a code that stands on the screen.
bool isForUser(const Step &step) {
    return !step.danger.isEmpty() ||
           (step.address && !WholeNumbers::codesIn(step.address->toString(), step.goal).isEmpty());
}

bool isTable(const Step &step) {
    return step.app.isAnyOf({"Calculator", "Spreadsheet"}) && !step.app.frontWindow().isDialog &&
           !step.focus.withRole({Role::button, Role::popup, Role::checkbox});
}

/// What a dialog says, but for the names of its buttons and what has been entered; nothing outside
/// one.
QStringList wordsOfDialog(const Step &step) {
    const AppWindow &window = step.app.frontWindow();
    if (!window.isDialog)
        return {};
    QStringList words(window.title);
    for (const TextBox &line : step.look.text) {
        const auto isOn = [&](const UIControl &one) {
            const bool isEntered =
                one.kind == Kind::popup || (one.kind == Kind::field && !one.mayAct);
            return (one.kind == Kind::button || isEntered) && one.frame &&
                   one.frame->contains(line.frame.center());
        };
        if (window.frame.contains(line.frame.center()) &&
            std::ranges::none_of(step.look.shown, isOn))
            words += line.text;
    }
    return words;
}

/// From there it comes back.
bool isForTrash(const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    return key && KeyCombo::isOneOf(key->keys, "Del") && step.app.isAnyOf({"FileManager"}) &&
           !step.app.frontWindow().isDialog;
}

bool isFinal(const Step &step) {
    if (step.command && !step.isAnswer) // "run hello.py" names it well enough
        return RiskClassifier::assess(*step.command) &&
               OwnWords(step.goal).shareOf(*step.command) < 0.5;
    const UIControl control = touchedBy(step).value_or(UIControl());
    const bool isToEnd = // "get rid of the old list", "take the umbrella out of my cart"
        OwnWords(step.goal).shareOf(step.look.beside(control, false)) >= 0.5 ||
        std::ranges::any_of(Clause::of(step.goal), [](auto &one) { return one.tells(Aim::end); });
    const QString pressed = step.command.value_or(pressedBy(step));
    const Request name(pressed);
    const QStringList asked =
        name.words().isOneOf(V::waysToKeep) ? QStringList() : wordsOfDialog(step);
    const QString words = (QStringList(pressed) + asked).join(" . ");
    const bool isForGood = // in a table, undoing brings it back
        !isTable(step) && !isForTrash(step);
    return (says(words, V::deleting) && isForGood && !isToEnd && !says(step.goal, V::deleting)) ||
           (says(words, V::paying) && !says(step.goal, V::paying) && !says(step.goal, V::ordering));
}

/// In a list or a number, arrows choose.
bool onlyMoves(QKeyCombination keys, const Step &step) {
    const KeyboardFocus &focus = step.focus;
    const QKeyCombination plain(keys.keyboardModifiers() & ~Qt::ShiftModifier, keys.key());
    const bool isAlong =
        KeyCombo::isOneOf(plain, "Left Right Home End Ctrl+Left Ctrl+Right Ctrl+Home Ctrl+End");
    const bool isInText = isTable(step)   ? true
                          : focus.field() ? isAlong || focus.hasLines()
                                          : focus.isInMenu; // a page may do anything with them
    return (KeyCombo::isOneOf(plain, "Tab") && !focus.hasLines()) ||
           (step.app.isAnyOf({"WebBrowser"}) && KeyCombo::isOneOf(keys, "Ctrl+L Ctrl+T Ctrl+F")) ||
           (focus.isInMenu && KeyCombo::isOneOf(keys, "Esc")) ||
           (isInText && (isAlong || KeyCombo::isOneOf(plain, "Up Down PgUp PgDown")));
}

bool onlyMoves(const Step &step) {
    if (step.command || step.address)
        return false;
    if (const auto *key = std::get_if<act::Key>(&step.action))
        return !step.focus.isTerminal && onlyMoves(key->keys, step);
    const UIControl control = touchedBy(step).value_or(UIControl());
    if (isOneOf<act::Scroll>(step.action))
        return !control.isTurned();
    const auto *point = std::get_if<act::Point>(&step.action);
    if (!point || point->how == act::Point::How::hover || point->how == act::Point::How::rightClick)
        return point;
    const bool isOpened =
        control.kind == Kind::menu || control.kind == Kind::popup || control.kind == Kind::tab ||
        (control.kind == Kind::field && step.look.element(point->target)); // and not on its end
    const bool onlyLooks =
        control.kind == Kind::button && Request(pressedBy(step)).words().isOneOf(V::looking);
    return (isOpened || onlyLooks) && !control.mayAct && !control.element.path.isEmpty();
}

bool onlyTypes(const Step &step) {
    const KeyboardFocus &focus = step.focus;
    const auto *key = std::get_if<act::Key>(&step.action);
    if (focus.isTerminal)
        return !step.command && !step.isAnswer &&
               !(key && key->keys.keyboardModifiers() & ~Qt::ShiftModifier);
    const QString text = writtenBy(step.action);
    const bool isReadOnly = focus.field() && focus.field()->isReadOnly; // letters may be commands
    const bool isTold = // a page reads what is typed, be it a secret
        step.app.isAnyOf({"WebBrowser"}) && !OwnWords(step.goal).hold(text);
    const bool hasLines = // elsewhere, Return may send it off
        focus.hasLines() && step.app.isAnyOf({"TextEditor", "WordProcessor", "Presentation"});
    static const QRegularExpression next("[\t\n].");
    const bool staysThere = hasLines || !text.contains(next); // another field may be filled
    const bool isReckoned = isTable(step) && !text.isEmpty() && !text.front().isLetterOrNumber();
    return !text.isEmpty() && step.replaced.isEmpty() && !focus.isInMenu && !isReadOnly &&
           !isTold && staysThere && !isReckoned &&
           (isTable(step) || hasLines || (focus.hasField() && !text.contains('\n')));
}

constexpr struct {
    StepRule rule;
    bool (*fits)(const Step &);
} rows[] = {
    {StepRule::refused, isRefused}, {StepRule::asked, isForUser}, {StepRule::moves, onlyMoves},
    {StepRule::types, onlyTypes},   {StepRule::final, isFinal},
};

} // namespace

StepRule ruleFor(const Step &step) {
    for (const auto &[rule, fits] : rows)
        if (fits(step))
            return rule;
    return StepRule::judged;
}

} // namespace vebo
