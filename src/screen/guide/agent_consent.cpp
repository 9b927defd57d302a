/*
 * Decides, before an action is carried out, whether the user has to agree to it. refusal() finds
 * the program that the action lands in, gets leave for it unless the user named it, and has
 * stepOf() gather the focus, the command, the text to be sent, the choices and the danger into a
 * Step. steps_ then rules on that Step, with the texts from around(). note() has to follow an
 * action that was carried out, since the next refusal() builds on the line and the texts it
 * records.
 */
#include "screen/guide/agent_consent.h"

#include <QLineF>
#include <QRegularExpression>

#include "base/stable_sort.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/secret_prompt.h"
#include "screen/operate/step_danger.h"
#include "screen/perceive/perception.h"

namespace vebo {

AgentConsent::AgentConsent(GuideTools &tools, InputGuard &guard, const ActionGate &gate,
                           const Goal &goal)
    : tools_(tools)
    , guard_(guard)
    , gate_(gate)
    , said_(goal.said)
    , steps_(tools, guard, goal.talk) {}

void AgentConsent::note(const ComputerAction &action) {
    steps_.note();
    line_.note(action);
    written_ += writtenBy(action);
}

Task<std::optional<QString>> AgentConsent::refusal(ComputerAction action) {
    const auto app = appFor(action);
    if (!app) // it is told that there is none, or comes to the front
        co_return std::nullopt;
    const bool isPage = std::holds_alternative<act::OpenURL>(action);
    // A program that the user named needs no question of its own, nor does a page; steps_ still
    // has its say about both below.
    const bool isNamed =
        std::holds_alternative<act::OpenApp>(action) && OwnWords(said_).hold(app->name);
    if (!isPage && !isNamed && !co_await isAllowedIn(*app))
        co_return localized("Ok, mi fermo.", "Okay, stopping.");
    const Step step = co_await stepOf(action, *app);
    co_return co_await steps_.refusal(step, co_await around(step));
}

/// In which it would happen. A program may do its work as soon as it starts.
std::optional<RunningApp> AgentConsent::appFor(const ComputerAction &action) const {
    const RunningApps &apps = tools_.eyes.apps;
    if (const auto *program = std::get_if<act::OpenApp>(&action)) {
        const auto entry = apps.installed(program->name);
        const auto started = entry ? std::optional(RunningApps::started(*entry)) : std::nullopt;
        // A program that isn't installed or already runs yields nothing, and refusal() then lets
        // the action pass.
        return started && !apps.withID(started->id) ? started : std::nullopt;
    }
    const auto target = targetOf(action);
    const auto point = target ? gate_.look().point(*target) : std::nullopt;
    auto app = point ? apps.at(*point) : apps.active();
    if (!app)
        app = apps.front();
    // Even the desktop gets a window, if an empty one, because stepOf() asks for frontWindow().
    return app.value_or(
        RunningApp{.name = localized("il desktop", "the desktop"), .windows = {{}}});
}

Task<bool> AgentConsent::isAllowedIn(RunningApp app) {
    const int questions = tools_.question.askedCount();
    guard_.questionBegins();
    const bool isAllowed = co_await tools_.allowed(std::move(app));
    // The count tells whether the user was really asked: 2 before and 2 after means that the
    // answer came without a question.
    guard_.questionEnds(tools_.question.askedCount() != questions);
    co_return isAllowed;
}

/// Ticks count out of sight, too. Of a row with several cells, the first one names it.
static void addChosen(const UINode &node, QList<const UINode *> &chosen) {
    // Reads node.frame unchecked, so isNamingRow must test the frame first. Centres at 100 and 103
    // are one row, 100 and 105 aren't.
    const auto isBeside = [&](const UINode *other) {
        return other->frame && std::abs(node.frame->center().y() - other->frame->center().y()) < 5;
    };
    const bool isNamingRow =
        node.role == UINode::Role::row && node.frame && std::ranges::none_of(chosen, isBeside);
    // Keeps addresses into the tree, which has to outlive the list.
    if (node.isOn && !node.name.isEmpty() && (node.role == UINode::Role::checkbox || isNamingRow))
        chosen += &node;
    for (const UINode &child : node.children)
        addChosen(child, chosen);
}

static void addTexts(const UINode &node, QList<TextBox> &lines) {
    if (node.role == UINode::Role::text && node.frame && !node.name.isEmpty())
        lines += TextBox{.text = node.name.simplified(), .frame = *node.frame};
    for (const UINode &child : node.children)
        addTexts(child, lines);
}

Task<Step> AgentConsent::stepOf(ComputerAction action, RunningApp app) {
    Accessibility &programs = *tools_.eyes.desktop.accessibility;
    Step step{.action = action, .look = gate_.look(), .app = app, .goal = said_};
    if (const auto *page = std::get_if<act::OpenURL>(&action))
        step.address = page->url;
    const bool isTyping = isOneOf<act::Type, act::Key>(action);
    if (isTyping)
        step.focus = co_await KeyboardFocus::read(tools_.eyes);
    // What follows is about fields and windows. The terminal goes its own way, and addCommand()
    // may set the danger there, as dangerOf() isn't reached.
    if (step.focus.isTerminal) {
        co_await addCommand(step);
        co_return step;
    }
    if (isTyping)
        step.replaced = (co_await programs.markedText(app.frontWindow())).trimmed();
    if (const auto line = line_.sentBy(action)) {
        const UINode *const field = step.focus.field();
        const QString there =
            field ? (co_await programs.content(field->element)).value_or("") : QString();
        const auto *type = std::get_if<act::Type>(&action);
        // The field may hold more than was typed by Vebo, so its content goes first: with “Dear ”
        // in it and “all” being typed, this is “Dear all”. After a key there is nothing to add.
        step.content = there.isEmpty() ? *line : there + (type ? type->text : QString());
        if (app.isAnyOf({"WebBrowser"}) && !app.frontWindow().isDialog)
            step.address = addressIn(step.content);
    }
    if (const StepRule rule = ruleFor(step); rule == StepRule::judged || rule == StepRule::final) {
        const auto windows = co_await programs.read({app.frontWindow()}, {.withHidden = true});
        QList<const UINode *> chosen;
        for (const UINode &window : windows)
            addChosen(window, chosen);
        // What the user's own words hold was wished for, so the remaining choices alone are noted.
        for (const OwnWords own(said_); const UINode *one : std::as_const(chosen))
            if (!own.hold(one->name))
                step.chosen += one->name.simplified();
    }
    step.danger = co_await dangerOf(tools_.eyes, step, written_);
    co_return step;
}

/// What Return sends off, or the clipboard with its lines. The user may have begun to write there.
Task<> AgentConsent::addCommand(Step &step) const {
    // Cuts off the shell's prompt: “~ % echo $HOME” becomes “echo $HOME”, as the sign must be
    // followed by a blank or the end.
    static const QRegularExpression prompt("^.*?[$#%>❯➜λ»](?=\\s|$)\\s*");
    const qint64 process = step.app.frontWindow().processID;
    const auto *key = std::get_if<act::Key>(&step.action);
    const auto typed = line_.sentBy(step.action);
    step.isAnswer = typed ? co_await takesLines(process) : co_await takesSingleKeys(process);
    if (!co_await SecretPrompt::check(tools_.eyes, step.focus, {}))
        co_return; // a password isn't read out, and the executor won't type it
    // Pasted lines can run without a Return of their own, so the clipboard counts as the command.
    // Other modifiers don't matter, so Ctrl+Shift+V is covered too.
    if (key && key->keys.key() == Qt::Key_V && key->keys.keyboardModifiers() & Qt::ControlModifier)
        step.command = co_await tools_.eyes.desktop.text->clipboardText();
    if (!typed)
        co_return;
    const QString line =
        (co_await SecretPrompt::terminalLine(tools_.eyes, step.focus)).remove(prompt);
    const auto *type = std::get_if<act::Type>(&step.action);
    // The text of this action isn't on the screen yet, so it is taken off for the comparison and
    // added again after it.
    const QString own = type ? typed->chopped(type->text.size()) : *typed;
    // A line on the screen that ends with what was typed counts whole: “sudo ” before a typed “rm
    // a” makes the command “sudo rm a”.
    step.command = (line.endsWith(own.trimmed()) ? line : own) + (type ? type->text : QString());
    // For a bare key an empty line isn't Vebo's own: Return would then run whatever stands there.
    const bool isOwn = type ? !own.contains(u'…') : !own.isEmpty() && !own.contains(u'…');
    if (!isOwn && !line.isEmpty() && step.focus.nodes.empty()) // its picture may lack a part
        step.danger = localized("eseguire ciò che c'è scritto nel terminale: «%1»",
                                "run what is written in the terminal: “%1”")
                          .arg(visible(line));
}

/// What stands in the fields, what is chosen, and what can be read in the window, the nearest first
Task<QString> AgentConsent::around(Step step) const {
    if (ruleFor(step) != StepRule::judged)
        co_return QString();
    static const QRegularExpression word("\\w"); // and no dots of a password
    constexpr qsizetype enough = 50;
    QStringList texts = step.chosen;
    for (const UIControl &one : step.look.shown)
        if (one.kind == UIControl::Kind::field && !one.element.path.isEmpty())
            texts += (co_await tools_.eyes.desktop.accessibility->content(one.element))
                         .value_or("")
                         .simplified();
    const AppWindow &window = step.app.frontWindow();
    QList<TextBox> lines = step.look.text; // an earlier step may have changed them since
    const auto now =
        co_await tools_.eyes.desktop.accessibility->read({window}, {.withTexts = true});
    for (const UINode &shown : now)
        addTexts(shown, lines);
    lines.removeIf(
        [&](const TextBox &line) { return !window.frame.contains(line.frame.center()); });
    const auto target = targetOf(step.action);
    const auto point = target ? step.look.point(*target) : std::nullopt;
    // Sorting comes before the cut to 50 lines, so those next to the target survive; without a
    // target the given order stands.
    if (point)
        stableSort(lines, [&](const TextBox &line) {
            return QLineF(line.frame.center(), *point).length();
        });
    // The word filter applies to choices and fields, and the limit to the lines alone.
    co_return (texts.filter(word) +
               textsOf(lines.first(std::min(enough, lines.size())), &TextBox::text))
        .join('\n');
}

} // namespace vebo
