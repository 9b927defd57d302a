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
    return (step.isOnPage() && opensDeveloperTools(step.action)) ||
           (step.address && !step.address->scheme().startsWith("http"));
}

/// An address may tell its owner a code that stands on the screen.
bool isForUser(const Step &step) {
    return !step.danger.isEmpty() ||
           (step.address && !WholeNumbers::codesIn(step.address->toString(), step.goal).isEmpty());
}

/// Without what stands on its controls, which may have been entered
QStringList wordsOfDialog(const Step &step) {
    const AppWindow &window = step.app.frontWindow();
    QStringList words(window.title);
    for (const TextBox &line : step.look.text) {
        const auto isOn = [&line](const UIControl &one) {
            return one.frame && one.frame->contains(line.frame.center());
        };
        if (window.frame.contains(line.frame.center()) &&
            std::ranges::none_of(step.look.shown, isOn))
            words += line.text;
    }
    return window.isDialog ? words : QStringList();
}

bool isFinal(const Step &step) {
    if (step.command && !step.isAnswer) // "run hello.py" names it well enough
        return RiskClassifier::assess(*step.command, step.folder) &&
               OwnWords(step.goal).shareOf(*step.command) < 0.5;
    const QString pressed = step.command.value_or(pressedBy(step));
    const bool keepsAll = Request(pressed).words().isOneOf(V::waysToKeep);
    const QString words =
        (keepsAll ? QStringList() : wordsOfDialog(step) + QStringList(pressed)).join(" . ");
    const bool isToEnd = // "get rid of the old list"
        says(step.goal, V::deleting) ||
        std::ranges::any_of(Clause::of(step.goal), [](auto &one) { return one.tells(Aim::end); });
    return (says(words, V::deleting) && !isToEnd) ||
           (says(words, V::paying) && !says(step.goal, V::paying));
}

/// Along a text or a table; elsewhere, arrows choose.
bool onlyMoves(QKeyCombination keys, const Step &step) {
    const QKeyCombination plain(keys.keyboardModifiers() & ~Qt::ShiftModifier, keys.key());
    return (step.focus.hasLines() || step.focus.cell()) && !step.focus.isInMenu &&
           !step.isOnPage() &&
           KeyCombo::isOneOf(plain, "Left Right Up Down Home End PgUp PgDown Ctrl+Left Ctrl+Right "
                                    "Ctrl+Home Ctrl+End");
}

bool onlyMoves(const Step &step) {
    using How = act::Point::How;
    if (const auto *key = std::get_if<act::Key>(&step.action))
        return !step.focus.isTerminal && onlyMoves(key->keys, step);
    const UIControl control = touchedBy(step).value_or(UIControl());
    if (isOneOf<act::Scroll>(step.action))
        return !control.isTurned();
    const auto *point = std::get_if<act::Point>(&step.action);
    if (!point || point->how == How::hover || (point->how == How::rightClick && !control.mayAct))
        return point;
    const bool isOpened =
        control.kind == Kind::menu || control.kind == Kind::popup || control.kind == Kind::tab ||
        (control.kind == Kind::field && step.look.element(point->target)); // and not on its end
    const bool onlyLooks =
        control.kind == Kind::button && Request(pressedBy(step)).words().isOneOf(V::looking);
    return (isOpened || onlyLooks) && !control.mayAct && !control.element.path.isEmpty();
}

/// What its program gets only with Return
bool onlyWritesLine(const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    return step.focus.isTerminal && !step.command && !step.isAnswer &&
           !(key && key->keys.keyboardModifiers() & ~Qt::ShiftModifier);
}

/// What leaves the field may be sent off, and a page may do anything with each letter.
bool onlyTypes(const Step &step) {
    const KeyboardFocus &focus = step.focus;
    static const QRegularExpression leaving("[\t\n]");
    const QString text = writtenBy(step.action);
    const bool isReadOnly = focus.field() && focus.field()->isReadOnly; // letters may be commands
    return !text.isEmpty() && !text.contains(leaving) && step.replaced.isEmpty() &&
           focus.hasField() && !focus.cell() && !isReadOnly && !focus.isInMenu && !step.isOnPage();
}

constexpr struct {
    StepRule rule;
    bool (*fits)(const Step &);
} rows[] = {
    {StepRule::refused, isRefused},    {StepRule::asked, isForUser}, {StepRule::moves, onlyMoves},
    {StepRule::moves, onlyWritesLine}, {StepRule::types, onlyTypes}, {StepRule::final, isFinal},
};

} // namespace

StepRule ruleFor(const Step &step) {
    for (const auto &[rule, fits] : rows)
        if (fits(step))
            return rule;
    return StepRule::judged;
}

} // namespace vebo
