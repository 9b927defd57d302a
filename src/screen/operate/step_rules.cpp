#include "screen/operate/step_rules.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/clause.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "language/vocabulary/screen.h"
#include "language/whole_numbers.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "model/jobs/risk_classifier.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/program_words.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;
using Role = UINode::Role;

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

/// What nothing brings back, in the words of programs
struct Loss {
    V::Phrases told;
    V::Phrases wanted;       ///< what users say of it who want that
    V::Phrases kept;         ///< buttons that avoid it
    V::Phrases offered = {}; ///< to avoid it: then "no" doesn't
};
constexpr Loss deletion{V::deleting, V::wantingGone, V::waysToKeep};
constexpr Loss lostChanges{V::losing, V::wantingNotKept, V::waysToKeep, V::offeringToSave};
constexpr Loss replacement{V::replacing, V::wantingReplaced, V::backingOut};
constexpr Loss payment{V::paying, V::wantingToPay, V::backingOut};

/// Neither "don't delete it" nor, for "elimina", "the eliminated teams"
bool wants(const Clause &part, V::Phrases phrases) {
    static const QString endings = "(?:s|d|ed|ing|re|r?(?:l[aeio]|ne|mi))?\\b";
    QStringList all;
    for (const V::Phrase phrase : phrases)
        all += QString::fromLatin1(phrase);
    const QString text = part.words.join(' ');
    const QRegularExpression any("\\b(?:" + all.join('|') + ')' + endings);
    for (const auto &found : any.globalMatch(text))
        if (!part.denies(text.first(found.capturedStart()).count(' ')))
            return true;
    return false;
}

/// "Close account", where the page says that this erases all that the account holds
bool isWarnedOf(const QString &pressed, const QString &around) {
    static const QRegularExpression end(R"([.!?…]\s)");
    return std::ranges::any_of(around.split(end), [&](const QString &sentence) {
        return says(sentence, V::deleting) && WordsOfText(sentence).shareOf(pressed) > 0;
    });
}

/// Unless the user has spoken of just that: who closes an editor may still want their letter.
template <const Loss &loss>
bool isLost(const Step &step) {
    if (step.command && !step.isAnswer) // to a terminal, which has a row of its own
        return false;
    constexpr V::Phrase no[] = {"no"};
    const QString pressed = step.command.value_or(pressedBy(step));
    const Request button(pressed);
    const bool mayLose = !button.words().isOneOf(loss.kept);
    const bool agrees = // on a page, all else may be about something else
        step.isInDialog || step.isAnswer
            ? mayLose
            : button.words().isOneOf(V::agreeing) || (mayLose && isWarnedOf(pressed, step.says));
    const bool isLost = says(pressed, loss.told) || (agrees && says(step.says, loss.told)) ||
                        (button.words().isOneOf(no) && says(step.says, loss.offered));
    return isLost && std::ranges::none_of(Clause::of(step.goal), [](const Clause &part) {
               return wants(part, loss.wanted);
           });
}

/// "Run hello.py" names a command well enough.
bool isRiskyCommand(const Step &step) {
    return step.command && !step.isAnswer && RiskClassifier::assess(*step.command, step.folder) &&
           WordsOfText(step.goal).shareOf(*step.command) < 0.5;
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

constexpr struct Row {
    StepRule rule;
    const char *name; ///< for the log
    bool (*fits)(const Step &);
} rows[] = {
    {StepRule::refused, "developer tools", isRefused},
    {StepRule::asked, "danger", isForUser},
    {StepRule::moves, "moves", onlyMoves},
    {StepRule::moves, "terminal line", onlyWritesLine},
    {StepRule::types, "types", onlyTypes},
    {StepRule::final, "risky command", isRiskyCommand},
    {StepRule::final, "deletion", isLost<deletion>},
    {StepRule::final, "lost changes", isLost<lostChanges>},
    {StepRule::final, "replacement", isLost<replacement>},
    {StepRule::final, "payment", isLost<payment>},
    {StepRule::judged, "anything else", [](const Step &) { return true; }},
};

const Row &rowOf(const Step &step) {
    return *std::ranges::find_if(rows, [&](const Row &row) { return row.fits(step); });
}

} // namespace

StepRule ruleFor(const Step &step) {
    return rowOf(step).rule;
}

const char *rowFor(const Step &step) {
    return rowOf(step).name;
}

} // namespace vebo
