#include "screen/guide/agent_consent.h"

#include <QDir>
#include <QRegularExpression>

#include "base/one_of.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/text_request.h"
#include "language/web_address.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/file_dialog.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/opened_program.h"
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
    , steps_(tools, guard, goal.talk)
    , terminal_(tools, steps_, goal.said) {}

void AgentConsent::note(const ComputerAction &action) {
    steps_.note();
    terminal_.note(action);
    address_.note(action);
}

Task<std::optional<QString>> AgentConsent::refusal(ComputerAction action) {
    steps_.begin();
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

static bool mayPress(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return isOneOf<act::Point, act::Menu>(action) ||
           (key && (key->keys.key() == Qt::Key_Return || key->keys.key() == Qt::Key_Space));
}

Task<bool> AgentConsent::isWanted(ComputerAction action, RunningApp app) {
    KeyboardFocus focus;
    QString written = written_.value(app.id);
    if (isOneOf<act::Type, act::Key>(action)) {
        focus = co_await KeyboardFocus::read(tools_.eyes);
        if (focus.isTerminal)
            co_return co_await terminal_.isWanted(action, focus);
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
    if (!co_await mayLoseTexts(action, at))
        co_return false;
    if (const auto program = co_await openedProgram(action, look, app);
        program && !co_await steps_.allows({*program, Need::yes}))
        co_return false;
    QString added = QString(written).remove(QDir::homePath()).trimmed(); // "save it as …"
    const auto *click = std::get_if<act::Point>(&action);
    const QString standing =
        mayPress(action) ? co_await TextAtRisk::standing(tools_.eyes, look) : QString();
    if (click && !standing.isEmpty() && PressRisk::isFinal(look.label(click->target)))
        added = standing; // a program may have made something else of it
    const auto step = AgentRisk::ofAction(action, {look, app, focus, said_, added, nameOf(focus)});
    if (step && !co_await steps_.allows(co_await inFull(*step, action, at, standing)))
        co_return false;
    const bool isSent =
        address_.lineSentBy(action) && !(focus.field() && focus.field()->isMultiLine);
    written_[app.id] = isSent ? QString()
                       : TextAtRisk::writtenBy(action).isEmpty()
                           ? written + ' ' // it may be in another field
                           : written;
    co_return true;
}

/// What stands in a program or a file and would be lost: only with the user's yes.
Task<bool> AgentConsent::mayLoseTexts(ComputerAction action, AgentRisk::Situation at) {
    if (co_await TextAtRisk::isReplaced(tools_.eyes, action, at) &&
        !co_await steps_.allows(
            {localized("cambiare il testo che c'è", "change the text that is there"), Need::yes}))
        co_return false;
    const QString leaving =
        localized("lasciare la pagina, e perdere il testo che hai cominciato a scriverci",
                  "leave the page, and lose the text that you have begun to write there");
    const bool opensOther = at.app.isAnyOf({"WebBrowser"}) && address_.sentBy(action);
    if (co_await TextAtRisk::isLeft(tools_.eyes, action, at, opensOther) &&
        !co_await steps_.allows({leaving, Need::yes}))
        co_return false;
    const auto file = co_await FileDialog::fileAtRisk(tools_.eyes, action, at.look, at.app, said_);
    co_return !file || co_await steps_.allows({*file});
}

/// With what the names of controls don't tell: ticks out of sight, what the fields hold, and the
/// text that another would replace.
Task<AgentRisk::Question> AgentConsent::inFull(AgentRisk::Question step, ComputerAction action,
                                               AgentRisk::Situation at, QString standing) {
    if (step.isOnce && mayPress(action))
        if (const QStringList others = co_await TextAtRisk::tickedElsewhere(tools_.eyes, at);
            !others.isEmpty())
            step.what += localized(", con «%1» che non si vede", ", with “%1” out of sight")
                             .arg(visible(others.join(", ")));
    if (!standing.isEmpty()) // a form may hold what the user doesn't want
        step.around.prepend(standing + '\n');
    const QString marked =
        isOneOf<act::Type>(action)
            ? co_await tools_.eyes.desktop.accessibility->markedText(at.app.frontWindow())
            : QString();
    if (!marked.trimmed().isEmpty())
        step.what +=
            localized(" al posto di «%1»", " in place of “%1”").arg(visible(marked.trimmed()));
    co_return step;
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
            !co_await steps_.allows({deed, Need::yes}))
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
    co_return co_await steps_.allows(
        {forUser(act::OpenApp{entry->name}, gate_.look()), Need::likely});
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
        co_await steps_.seemsWanted({forUser(act::OpenURL{address}, gate_.look()), Need::unlikely}))
        co_return true;
    const auto answer = co_await steps_.ask(
        localized("Sto per aprire %1. Di' «sì» o «no».", "About to open %1. Say “yes” or “no”.")
            .arg(address.toDisplayString()));
    if (answer == true)
        openedHosts_ += address.host();
    co_return answer == true;
}

} // namespace vebo
