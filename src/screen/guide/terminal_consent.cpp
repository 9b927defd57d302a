#include "screen/guide/terminal_consent.h"

#include <QRegularExpression>

#include "base/visible_text.h"
#include "language/own_words.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/risk_classifier.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/secret_prompt.h"
#include "screen/operate/text_at_risk.h"
#include "screen/perceive/perception.h"

namespace vebo {

using PressRisk::Need;

/// "What is the difference between clear and keep" names an answer that nobody has given yet.
Need TerminalConsent::needOf(const QString &answer) const {
    return OwnWords(said_).hold(answer) ? Need::likely : Need::unlikely;
}

/// In a terminal, a line with Return is a command.
Task<bool> TerminalConsent::isWanted(ComputerAction action, KeyboardFocus focus) {
    auto command = command_.sentBy(action);
    if (!co_await SecretPrompt::check(tools_.eyes, focus, {}))
        co_return true; // a password isn't read out, and the executor won't type it
    if (!command)
        co_return co_await isKeyWanted(action, focus);
    if (TerminalCommand::pastes(action))
        command = co_await tools_.eyes.desktop.text->clipboardText();
    else if (!command_.line() || command->trimmed().isEmpty() ||
             focus.withRole({UINode::Role::terminal})) { // the user may have begun to write there
        if (command_.isFetched() && focus.nodes.empty())
            co_return false; // its picture may lack a part
        static const QRegularExpression prompt("^.*?[$#%>❯➜λ»](?=\\s|$)\\s*");
        const QString own = command_.line().value_or("");
        const QString line =
            (co_await SecretPrompt::terminalLine(tools_.eyes, focus)).remove(prompt);
        const auto *type = std::get_if<act::Type>(&action);
        command = (line.endsWith(own.trimmed()) ? line : own) + (type ? type->text : QString());
    }
    if (!command)
        co_return true; // there is nothing to paste
    const bool isRisky = RiskClassifier::assess(*command).has_value();
    if (!isRisky && co_await takesLines(focus.app->frontWindow().processID)) {
        const QString deed = localized("scrivere «%1» al programma nel terminale",
                                       "write “%1” to the program in the terminal");
        co_return co_await steps_.allows({deed.arg(visible(command->trimmed())), needOf(*command)});
    }
    if (!isRisky && HarmlessCommands::judge(*command).deeds.isEmpty()) // it only shows something
        co_return true;
    const QString line = visible(command->trimmed());
    if (said_.contains(line) && !OwnWords(said_).onlyAsk())
        co_return co_await steps_.allows(
            {localized("eseguire «%1» nel terminale", "run “%1” in the terminal").arg(line),
             Need::likely});
    const QString question =
        localized("Sto per eseguire questo comando nel terminale: %1 — Di' «%2» o «no».",
                  "About to run this command in the terminal: %1 — Say “%2” or “no”.");
    co_return co_await steps_.ask(
        question.arg(line, isRisky ? localized("confermo", "confirm") : localized("sì", "yes")),
        isRisky ? StepConsent::Yes::confirm : StepConsent::Yes::any) == true;
}

/// What doesn't wait for Return may answer a question, such as "Run it? 1. Yes 2. No", or end what
/// runs.
Task<bool> TerminalConsent::isKeyWanted(ComputerAction action, KeyboardFocus focus) {
    const auto *key = std::get_if<act::Key>(&action);
    const QString text = key ? KeyCombo::symbol(key->keys) : std::get<act::Type>(action).text;
    const bool isSignal = key && key->keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool isAnswer = co_await takesSingleKeys(focus.app->frontWindow().processID);
    if (!isSignal && !isAnswer)
        co_return true;
    co_return co_await steps_.allows({forUser(action, {}), TextAtRisk::writtenBy(action).isEmpty()
                                                               ? Need::likely
                                                               : needOf(text)});
}

} // namespace vebo
