/*
 * Turns an action that is wanted into a Step that tells what it would do on the screen as it is
 * now, and has that agreed to. refusal settles first whether the program may be used, then lets
 * stepOf read focus, field, clipboard and surroundings, and keeps the result in agreed_.
 * isForTheSame builds the step afresh and compares it with agreed_, and hasEndedLine reads it too,
 * so both need refusal to have run for the same action.
 */
#include "screen/guide/hand_consent.h"

#include "base/one_of.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/step_danger.h"
#include "screen/operate/step_surroundings.h"
#include "screen/operate/terminal_command.h"
#include "screen/perceive/perception.h"

namespace vebo {

/// "Click the field and paste it", and not "find tomato paste"
static bool pastes(const QString &wish) {
    return std::ranges::any_of(Clause::of(wish), [](const Clause &part) {
        return Request(part.text).wish().prefix(V::pasting) > 0;
    });
}

HandConsent::HandConsent(GuideTools &tools, InputGuard &guard, const ActionGate &gate,
                         const Goal &goal, const TypedText &typed)
    : tools_(tools)
    , guard_(guard)
    , gate_(gate)
    , said_(goal.said)
    , steps_(tools, guard, goal.talk)
    , typed_(typed) {}

Task<std::optional<QString>> HandConsent::refusal(ComputerAction action) {
    const auto app = appFor(action);
    if (!app) // it is told that there is none, or comes to the front
        co_return std::nullopt;
    const bool isPage = std::holds_alternative<act::OpenURL>(action);
    // A program that the user named in their own words is opened without asking whether it may be
    // used; the step itself still goes to steps_.refusal.
    const bool isNamed =
        std::holds_alternative<act::OpenApp>(action) && WordsOfText(said_).hold(app->name);
    if (!isPage && !isNamed && !co_await isAllowedIn(*app))
        co_return localized("Ok, mi fermo.", "Okay, stopping.");
    // Read once, at the first action that gets this far, and kept even when empty. What Vebo
    // copies later in the work can't then pass for something the user had copied.
    if (!copied_)
        copied_ = (co_await tools_.eyes.desktop.text->clipboardText()).value_or("");
    Step step = agreed_ = co_await stepOf(action, *app);
    const bool isUsers = // be it a password
        !step.pasted.isEmpty() && step.pasted == copied_ && !pastes(said_);
    if (!step.focus.isTerminal)
        step.danger = isUsers
                          ? localized("incollare ciò che hai copiato", "paste what you have copied")
                          : co_await dangerOf(step, typed_.all());
    co_return co_await steps_.refusal(step);
}

bool HandConsent::hasEndedLine() const {
    const auto *key = std::get_if<act::Key>(&agreed_.action);
    const bool isTab = key && KeyCombo::isOneOf(key->keys, "Tab Shift+Tab");
    return agreed_.isAnswer || (isTab && !agreed_.focus.isTerminal); // where it completes a name
}

Task<bool> HandConsent::isForTheSame(ComputerAction action) {
    const auto app = appFor(action);
    // A step that just moves has nothing that could turn out differently, so it counts as the same
    // without being read again.
    if (!app || ruleFor(agreed_) == StepRule::moves)
        co_return true;
    const auto known = [](const Step &step) {
        return step.entered + QStringList{step.around, tell(step)};
    };
    co_return known(agreed_) == known(co_await stepOf(action, *app));
}

/// In which it would happen. A program may do its work as soon as it starts.
std::optional<RunningApp> HandConsent::appFor(const ComputerAction &action) const {
    const RunningApps &apps = tools_.eyes.apps;
    if (const auto *program = std::get_if<act::OpenApp>(&action)) {
        const auto entry = apps.installed(program->name);
        const auto started = entry ? std::optional(RunningApps::started(*entry)) : std::nullopt;
        // A program that already runs, or that isn't installed, gives nothing here, and refusal
        // then lets the action pass without a question.
        return started && !apps.withID(started->id) ? started : std::nullopt;
    }
    const auto target = targetOf(action);
    const auto point = target ? gate_.look().point(*target) : std::nullopt;
    // A click acts on the program under its point, which needn't be the active one. Without a
    // point the active program counts, then the front one, and at last the desktop.
    auto app = point ? apps.at(*point) : apps.active();
    if (!app)
        app = apps.front();
    return app.value_or(
        RunningApp{.name = localized("il desktop", "the desktop"), .windows = {{}}});
}

Task<bool> HandConsent::isAllowedIn(RunningApp app) {
    const int questions = tools_.question.askedCount();
    guard_.questionBegins();
    const bool isAllowed = co_await tools_.allowed(std::move(app));
    // A count that has grown means that the user was really asked, and not that a kept permission
    // answered.
    guard_.questionEnds(tools_.question.askedCount() != questions);
    co_return isAllowed;
}

Task<Step> HandConsent::stepOf(ComputerAction action, RunningApp app) {
    Accessibility &programs = *tools_.eyes.desktop.accessibility;
    Step step{.action = action, .look = gate_.look(), .app = app, .goal = said_};
    if (const auto *page = std::get_if<act::OpenURL>(&action))
        step.address = page->url;
    const auto *key = std::get_if<act::Key>(&action);
    if (key || isOneOf<act::Type>(action))
        step.focus = co_await KeyboardFocus::read(tools_.eyes);
    const UINode *const field = step.focus.field(), *const cell = step.focus.cell();
    const QString written = writtenBy(action);
    const QString text = written == "\n" ? QString() : written;
    // A lone Return in a field of one line writes nothing into it, so no marked text is looked up
    // as replaced.
    const bool isEnd = written == "\n" && field && !field->isMultiLine;
    if (step.focus.isTerminal)
        step = co_await withCommand(step, typed_, tools_.eyes);
    else if ((!written.isEmpty() && !isEnd) ||
             (key && KeyCombo::isOneOf(key->keys, "Del Backspace Tab Ctrl+X Ctrl+V")))
        step.replaced = (cell ? (co_await programs.content(cell->element)).value_or("")
                              : co_await programs.markedText(app.frontWindow()))
                            .trimmed();
    const auto line = typed_.sentBy(action);
    const bool isRead = field && !step.focus.isTerminal && (line || !text.isEmpty());
    const QString there = isRead ? (co_await programs.content(field->element)).value_or("") : "";
    const bool isNew = typed_.isLineNew() && !text.isEmpty() && !cell && !step.focus.hasLines();
    // With 10 in the field and 500 typed, a new line leaves the 10 out and the content is 500; a
    // line that goes on gives 10500.
    const QString kept = isNew ? QString() : there;
    if (line && !step.focus.isTerminal) {
        // What would be sent: the line Vebo typed when the field reads as empty, else the field's
        // text with the new text added or put in place of the marked part. "Dear Ann" with "Ann"
        // marked and "Bob" typed gives "Dear Bob".
        step.content = there.isEmpty()           ? QString(*line).remove(u'…')
                       : step.replaced.isEmpty() ? kept + text
                                                 : QString(there).replace(step.replaced, text);
        if (step.isOnPage())
            step.address = addressIn(step.content);
    }
    if (!text.isEmpty() && step.replaced.isEmpty() && !cell && !step.focus.hasLines()) {
        step.replaced = there.trimmed(); // 10 becomes 10500
        if (!line)
            step.content = kept + text;
    }
    // Reading the surroundings takes time, so a step that just moves goes without, unless it leads
    // to an address.
    if (ruleFor(step) != StepRule::moves || step.address)
        step = co_await withSurroundings(step, tools_.eyes);
    if ((key && KeyCombo::isOneOf(key->keys, "Ctrl+V Ctrl+Shift+V")) || pastes(pressedBy(step)))
        step.pasted = (co_await tools_.eyes.desktop.text->clipboardText()).value_or("");
    co_return step;
}

} // namespace vebo
