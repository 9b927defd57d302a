#include "screen/guide/agent_consent.h"

#include <QDir>
#include <QRegularExpression>

#include "base/fenced_text.h"
#include "base/one_of.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/text_request.h"
#include "language/web_address.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/risk_classifier.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/file_dialog.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/secret_prompt.h"
#include "screen/operate/text_at_risk.h"
#include "screen/perceive/perception.h"

namespace vebo {

using PressRisk::Need;

AgentConsent::AgentConsent(GuideTools &tools, InputGuard &guard, const ActionGate &gate,
                           const Goal &goal)
    : tools_(tools)
    , guard_(guard)
    , gate_(gate)
    , said_(goal.said)
    , talk_(goal.talk) {}

void AgentConsent::note(const ComputerAction &action) {
    command_.note(action);
    address_.note(action);
}

Task<std::optional<QString>> AgentConsent::refusal(ComputerAction action) {
    const QString stopping = localized("Ok, mi fermo.", "Okay, stopping.");
    const QString leavingIt = localized("Ok, non lo faccio.", "Okay, I won't.");
    const auto unless = [](bool isAgreed, const QString &refusal) {
        return isAgreed ? std::nullopt : std::optional(refusal);
    };
    if (const auto *program = std::get_if<act::OpenApp>(&action))
        co_return unless(co_await isProgramWanted(program->name), stopping);
    if (const auto *address = std::get_if<act::OpenURL>(&action))
        co_return unless(co_await isAddressWanted(address->url), leavingIt);

    const RunningApps &apps = tools_.eyes.apps;
    const auto target = targetOf(action);
    const auto point = target ? gate_.look().point(*target) : std::nullopt;
    auto app = point ? apps.at(*point) : apps.active();
    if (!app)
        app = apps.front();
    const RunningApp acted =
        app.value_or(RunningApp{.name = localized("il desktop", "the desktop"), .windows = {{}}});
    if (!co_await isAllowedIn(acted))
        co_return stopping;
    const QString scheme = address_.sentBy(action).value_or(QUrl("https:")).scheme();
    if (acted.isAnyOf({"WebBrowser"}) && !acted.frontWindow().isDialog &&
        (AgentRisk::opensDeveloperTools(action) || !scheme.startsWith("http")))
        co_return localized("Non apro gli strumenti per sviluppatori né i file nel browser: quello "
                            "fallo tu.",
                            "I don't open developer tools or files in a browser: that one's "
                            "yours.");
    co_return unless(co_await isWanted(action, acted), leavingIt);
}

Task<bool> AgentConsent::isAllowedIn(RunningApp app) {
    const int questions = tools_.question.askedCount();
    guard_.questionBegins();
    const bool isAllowed = co_await tools_.allowed(std::move(app));
    guard_.questionEnds(tools_.question.askedCount() != questions);
    co_return isAllowed;
}

Task<bool> AgentConsent::isWanted(ComputerAction action, RunningApp app) {
    KeyboardFocus focus;
    QString written = written_.value(app.id);
    if (isOneOf<act::Type, act::Key>(action)) {
        focus = co_await KeyboardFocus::read(tools_.eyes);
        if (focus.isTerminal)
            co_return co_await isCommandWanted(action, focus);
        const auto address = address_.sentBy(action);
        if (!address || !app.isAnyOf({"WebBrowser"}))
            written = co_await writtenBy(action, focus, written);
        else if (co_await isAddressWanted(*address))
            written.clear();
        else
            co_return false;
    }
    if (const auto *type = std::get_if<act::Type>(&action);
        type && !(focus.field() && focus.field()->isMultiLine) &&
        !co_await areRecipientsWanted(type->text))
        co_return false;
    const ScreenLook look = gate_.look();
    const QString before = written_.value(app.id);
    const AgentRisk::Situation at{look, app, focus, said_, before};
    if (co_await TextAtRisk::isReplaced(tools_.eyes, action, at) &&
        !co_await allows(
            {localized("cambiare il testo che c'è", "change the text that is there"), Need::yes}))
        co_return false;
    const QString leaving =
        localized("lasciare la pagina, e perdere il testo che hai cominciato a scriverci",
                  "leave the page, and lose the text that you have begun to write there");
    const bool opensOther = app.isAnyOf({"WebBrowser"}) && address_.sentBy(action);
    if (co_await TextAtRisk::isLeft(tools_.eyes, action, at, opensOther) &&
        !co_await allows({leaving, Need::yes}))
        co_return false;
    const auto file =
        co_await FileDialog::fileAtRisk(tools_.eyes, action, gate_.look(), app, said_);
    if (file && !co_await allows({*file}))
        co_return false;
    QString added = QString(written).remove(QDir::homePath()).trimmed(); // "save it as …"
    const auto *click = std::get_if<act::Point>(&action);
    if (click && PressRisk::isFinal(look.label(click->target)))
        if (const QString text = co_await TextAtRisk::standing(tools_.eyes, look); !text.isEmpty())
            added = text; // a program may have made something else of it
    auto risk =
        AgentRisk::ofAction(action, {gate_.look(), app, focus, said_, added, nameOf(focus)});
    if (risk && click) // a form may hold what the user doesn't want
        risk->around.prepend(co_await TextAtRisk::standing(tools_.eyes, look) + '\n');
    if (risk && isOneOf<act::Type>(action))
        if (const QString marked =
                co_await tools_.eyes.desktop.accessibility->markedText(app.frontWindow());
            !marked.trimmed().isEmpty())
            risk->what +=
                localized(" al posto di «%1»", " in place of “%1”").arg(visible(marked.trimmed()));
    if (risk && !co_await allows(*risk))
        co_return false;
    const bool isSent =
        address_.lineSentBy(action) && !(focus.field() && focus.field()->isMultiLine);
    written_[app.id] = isSent ? QString()
                       : TextAtRisk::writtenBy(action).isEmpty()
                           ? written + ' ' // it may be in another field
                           : written;
    co_return true;
}

QString AgentConsent::nameOf(const KeyboardFocus &focus) {
    const auto field = gate_.look().control(focus.field());
    if (!field)
        return {};
    QString &name = fields_[field->element.path];
    if (name.isEmpty())
        name = field->label;
    return name;
}

/// A question about "Send" doesn't show where the letter goes.
Task<bool> AgentConsent::areRecipientsWanted(QString text) {
    static const QRegularExpression address(R"([^\s@,;<>"]+@[\w.-]+\.\w+)");
    for (const auto &match : address.globalMatch(text)) {
        const QString deed =
            localized("scrivere a %1", "write to %1").arg(visible(match.captured()));
        if (!said_.contains(match.captured(), Qt::CaseInsensitive) &&
            !co_await allows({deed, Need::yes}))
            co_return false;
    }
    co_return true;
}

/// All that Vebo has written there, but for a text that the user wants it to make up. What is sent
/// off may hold more, which was pasted.
Task<QString> AgentConsent::writtenBy(ComputerAction action, KeyboardFocus focus, QString before) {
    const bool isText = focus.field() && focus.field()->isMultiLine;
    if (isText && AgentRisk::isChat(*focus.app) && address_.lineSentBy(action)) // all of it goes
        co_return (co_await tools_.eyes.desktop.accessibility->content(focus.field()->element))
                .value_or(before) +
            TextAtRisk::writtenBy(action);
    if (isText && TextRequest::asksForText(said_))
        co_return before;
    QString written = before + TextAtRisk::writtenBy(action);
    if (TerminalCommand::pastes(action))
        written += (co_await tools_.eyes.desktop.text->clipboardText()).value_or("");
    if (isText || !focus.field() || !address_.lineSentBy(action))
        co_return written;
    const auto line =
        co_await tools_.eyes.desktop.accessibility->cursorLine(focus.field()->element);
    const QString there = line.value_or("").trimmed();
    if (written.trimmed().endsWith(there))
        co_return written;
    co_return there.endsWith(written.trimmed()) ? there : there + ' ' + written;
}

/// "Look at my last call with Anna" has all the words of "Call Anna", and "Next" means what is said
/// around it: somebody who knows only the user's words tells whether that is part of them.
Task<bool> AgentConsent::seemsWanted(AgentRisk::Question step) {
    constexpr milliseconds patience = 20s; // else each step would be asked about
    if (step.need > Need::unlikely)
        co_return false;
    QString around; // which could talk somebody into a yes where there would be none
    if (step.need == Need::likely && !step.around.isEmpty())
        around = localized("Intorno c'è scritto, dal più vicino: ",
                           "Around it stands, the nearest first: ") +
                 fenced(visible(step.around)) + '\n';
    const QString request =
        localized("L'utente ha chiesto a un assistente di fare questo al computer: «%1»\n"
                  "Il suo prossimo passo: %2\n%3"
                  "Può farlo senza chiedere prima all'utente? SÌ, se il passo fa parte di ciò che "
                  "vuole o non cambia nulla che gli importi. NO, se fa altro da quello che ha "
                  "chiesto. Rispondi SÌ o NO, e nient'altro.",
                  "The user has asked an assistant to do this on their computer: “%1”\n"
                  "Its next step: %2\n%3"
                  "May it do that without asking the user first? YES when the step is part of what "
                  "they want, or does nothing that could matter to them. NO when it does something "
                  "else than they asked for. Answer YES or NO, and nothing else.")
            .arg(visible(talk_), step.what, around);
    const Brain::Opinion opinion = co_await tools_.brain.opinion({}, request, patience);
    co_return opinion == Brain::Opinion::yes ||
        (opinion == Brain::Opinion::unclear && step.need == Need::likely);
}

Task<bool> AgentConsent::allows(AgentRisk::Question step) {
    if (step.isOnce && !done_.contains(step.what))
        done_ += step.what;
    else if (step.isOnce)
        step.what += localized(", un'altra volta", ", once more");
    const QString known = step.what + '\n' + step.around;
    if (!step.isOnce && (agreed_.contains(step.what) || agreed_.contains(known)))
        co_return true;
    if (co_await seemsWanted(step)) {
        agreed_ += known;
        co_return true;
    }
    const bool isFinal = step.need == Need::confirm || step.isFinal;
    const QString question =
        localized("Sto per fare: %1. Di' «%2» o «no».", "About to: %1. Say “%2” or “no”.")
            .arg(step.what, isFinal ? localized("confermo", "confirm") : localized("sì", "yes"));
    const bool isAgreed = co_await ask(question, isFinal ? Yes::confirm : Yes::any) == true;
    const bool mayBeAny = step.what.startsWith(localized(PressRisk::pressingUnnamed));
    if (isAgreed && !isFinal && !mayBeAny)
        agreed_ += step.what;
    co_return isAgreed;
}

/// "What is the difference between clear and keep" names an answer that nobody has given yet.
Need AgentConsent::needOf(const QString &answer) const {
    return OwnWords(said_).hold(answer) ? Need::likely : Need::unlikely;
}

/// In a terminal, a line with Return is a command.
Task<bool> AgentConsent::isCommandWanted(ComputerAction action, KeyboardFocus focus) {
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
        co_return co_await allows({deed.arg(visible(command->trimmed())), needOf(*command)});
    }
    if (!isRisky && HarmlessCommands::judge(*command).deeds.isEmpty()) // it only shows something
        co_return true;
    const QString line = visible(command->trimmed());
    if (said_.contains(line) && !OwnWords(said_).onlyAsk())
        co_return co_await allows(
            {localized("eseguire «%1» nel terminale", "run “%1” in the terminal").arg(line),
             Need::likely});
    const QString question =
        localized("Sto per eseguire questo comando nel terminale: %1 — Di' «%2» o «no».",
                  "About to run this command in the terminal: %1 — Say “%2” or “no”.");
    co_return co_await ask(
        question.arg(line, isRisky ? localized("confermo", "confirm") : localized("sì", "yes")),
        isRisky ? Yes::confirm : Yes::any) == true;
}

/// What doesn't wait for Return may answer a question, such as "Run it? 1. Yes 2. No", or end what
/// runs.
Task<bool> AgentConsent::isKeyWanted(ComputerAction action, KeyboardFocus focus) {
    const auto *key = std::get_if<act::Key>(&action);
    const QString text = key ? KeyCombo::symbol(key->keys) : std::get<act::Type>(action).text;
    const bool isSignal = key && key->keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool isAnswer = co_await takesSingleKeys(focus.app->frontWindow().processID);
    if (!isSignal && !isAnswer)
        co_return true;
    co_return co_await allows(
        {forUser(action, gate_.look()),
         TextAtRisk::writtenBy(action).isEmpty() ? Need::likely : needOf(text)});
}

/// Some programs do their work as soon as they start.
Task<bool> AgentConsent::isProgramWanted(QString name) {
    const auto entry = tools_.eyes.apps.installed(name);
    if (!entry)
        co_return true;
    const RunningApp program = RunningApps::started(*entry);
    if (tools_.eyes.apps.withID(program.id))
        co_return true;
    if (!OwnWords(said_).hold(entry->name) && !co_await isAllowedIn(program))
        co_return false;
    co_return co_await allows({forUser(act::OpenApp{entry->name}, gate_.look()), Need::likely});
}

Task<bool> AgentConsent::isAddressWanted(QUrl address) {
    const bool isKnown = openedHosts_.contains(address.host());
    QString read; // which a search isn't to tell anybody, unless it is part of the wish
    for (const TextBox &line : gate_.look().text)
        read += line.text + '\n';
    if (WebAddress::isNamed(address, isKnown ? said_ + ' ' + address.host() : said_) ||
        WebAddress::isOfKnownSite(address, said_, read))
        co_return true;
    if (WebAddress::isOfKnownSite(address, said_) &&
        co_await seemsWanted({forUser(act::OpenURL{address}, gate_.look()), Need::unlikely}))
        co_return true;
    const auto answer = co_await ask(
        localized("Sto per aprire %1. Di' «sì» o «no».", "About to open %1. Say “yes” or “no”.")
            .arg(address.toDisplayString()));
    if (answer == true)
        openedHosts_ += address.host();
    co_return answer == true;
}

/// The user may go to the notch with the answer, which is no takeover.
Task<std::optional<bool>> AgentConsent::ask(QString question, Yes yes) {
    guard_.questionBegins();
    const auto grant = co_await tools_.question.ask(question, yes);
    guard_.questionEnds(true);
    co_return grant ? std::optional(grant != GuideQuestion::Grant::notNow) : std::nullopt;
}

} // namespace vebo
