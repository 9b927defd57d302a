#include "screen/guide/agent_consent.h"

#include <QLineF>
#include <QRegularExpression>

#include "base/stable_sort.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/file_dialog.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/secret_prompt.h"
#include "screen/operate/text_at_risk.h"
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
    address_.note(action);
    command_.note(action);
    written_ += writtenBy(action);
}

Task<std::optional<QString>> AgentConsent::refusal(ComputerAction action) {
    const auto app = appFor(action);
    if (!app) // it is told that there is none, or comes to the front
        co_return std::nullopt;
    const bool isPage = std::holds_alternative<act::OpenURL>(action);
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
        return started && !apps.withID(started->id) ? started : std::nullopt;
    }
    const auto target = targetOf(action);
    const auto point = target ? gate_.look().point(*target) : std::nullopt;
    auto app = point ? apps.at(*point) : apps.active();
    if (!app)
        app = apps.front();
    return app.value_or(
        RunningApp{.name = localized("il desktop", "the desktop"), .windows = {{}}});
}

Task<bool> AgentConsent::isAllowedIn(RunningApp app) {
    const int questions = tools_.question.askedCount();
    guard_.questionBegins();
    const bool isAllowed = co_await tools_.allowed(std::move(app));
    guard_.questionEnds(tools_.question.askedCount() != questions);
    co_return isAllowed;
}

static void addChosen(const UINode &node, QStringList &names) {
    using enum UINode::Role;
    if (node.isOn && (node.role == checkbox || node.role == row) && !node.name.isEmpty())
        names += node.name.simplified();
    for (const UINode &child : node.children)
        addChosen(child, names);
}

/// "Send" doesn't tell where a letter goes.
static QString newRecipient(const Step &step) {
    static const QRegularExpression address(R"([^\s@,;<>"]+@[\w.-]+\.\w+)");
    const UINode *const field = step.focus.field();
    const auto found = address.match(field && field->isMultiLine ? "" : writtenBy(step.action));
    return step.goal.contains(found.captured(), Qt::CaseInsensitive) ? QString() : found.captured();
}

Task<Step> AgentConsent::stepOf(ComputerAction action, RunningApp app) {
    Accessibility &programs = *tools_.eyes.desktop.accessibility;
    Step step{.action = action, .look = gate_.look(), .app = app, .goal = said_};
    if (const auto *page = std::get_if<act::OpenURL>(&action))
        step.address = page->url;
    const bool isTyping = isOneOf<act::Type, act::Key>(action);
    if (isTyping)
        step.focus = co_await KeyboardFocus::read(tools_.eyes);
    if (step.focus.isTerminal) {
        const qint64 process = app.frontWindow().processID;
        step.command = co_await commandSentBy(action, step.focus);
        step.isAnswer =
            step.command ? co_await takesLines(process) : co_await takesSingleKeys(process);
        co_return step;
    }
    if (isTyping) {
        if (app.isAnyOf({"WebBrowser"}) && !app.frontWindow().isDialog)
            step.address = address_.sentBy(action);
        step.replaced = (co_await programs.markedText(app.frontWindow())).trimmed();
        if (const UINode *const field = step.focus.field();
            field && writtenBy(action).contains('\n'))
            step.content = (co_await programs.content(field->element)).value_or("") +
                           (std::holds_alternative<act::Type>(action) ? writtenBy(action) : "");
    }
    if (const StepRule rule = ruleFor(step); rule == StepRule::judged || rule == StepRule::final) {
        const OwnWords own(said_);
        for (const UINode &window :
             co_await programs.read({app.frontWindow()}, {.withHidden = true}))
            addChosen(window, step.chosen);
        step.chosen.removeIf([&](const QString &name) { return own.hold(name); });
    }
    if (const QString recipient = newRecipient(step); !recipient.isEmpty())
        step.danger = localized("scrivere a %1", "write to %1").arg(visible(recipient));
    else if (const auto lost = co_await TextAtRisk::lostBy(tools_.eyes, step, written_))
        step.danger = *lost;
    else if (const auto file = co_await FileDialog::fileAtRisk(tools_.eyes, step))
        step.danger = *file;
    co_return step;
}

/// The line of a terminal may have been begun by the user, or fetched from those before.
Task<std::optional<QString>> AgentConsent::commandSentBy(ComputerAction action,
                                                         KeyboardFocus focus) {
    const auto command = command_.sentBy(action);
    if (!command || !co_await SecretPrompt::check(tools_.eyes, focus, {}))
        co_return std::nullopt; // a password isn't read out, and the executor won't type it
    if (TerminalCommand::pastes(action))
        co_return co_await tools_.eyes.desktop.text->clipboardText();
    if (command_.line() && !command->trimmed().isEmpty() &&
        !focus.withRole({UINode::Role::terminal}))
        co_return command;
    static const QRegularExpression prompt("^.*?[$#%>❯➜λ»](?=\\s|$)\\s*");
    const QString own = command_.line().value_or("");
    const QString line = (co_await SecretPrompt::terminalLine(tools_.eyes, focus)).remove(prompt);
    co_return (line.endsWith(own.trimmed()) ? line : own) +
        (std::holds_alternative<act::Type>(action) ? writtenBy(action) : "");
}

/// What stands in the fields, what is chosen, and what can be read in the window, the nearest first
Task<QString> AgentConsent::around(Step step) const {
    if (ruleFor(step) != StepRule::judged)
        co_return QString();
    static const QRegularExpression word("\\w"); // and no dots of a password
    constexpr qsizetype enough = 30;
    QStringList texts = step.chosen;
    for (const UIControl &one : step.look.shown)
        if (one.kind == UIControl::Kind::field && !one.element.path.isEmpty())
            texts += (co_await tools_.eyes.desktop.accessibility->content(one.element))
                         .value_or("")
                         .simplified();
    const AppWindow &window = step.app.frontWindow();
    QList<TextBox> lines = step.look.text;
    lines.removeIf(
        [&](const TextBox &line) { return !window.frame.contains(line.frame.center()); });
    const auto target = targetOf(step.action);
    const auto point = target ? step.look.point(*target) : std::nullopt;
    if (point)
        stableSort(lines, [&](const TextBox &line) {
            return QLineF(line.frame.center(), *point).length();
        });
    co_return (texts.filter(word) +
               textsOf(lines.first(std::min(enough, lines.size())), &TextBox::text))
        .join('\n');
}

} // namespace vebo
