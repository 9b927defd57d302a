/*
 * Collects the tool families into one list, describes them to language models and turns the calls
 * that come back into actions. Each call goes through the same steps: ToolFitting finds the tool
 * and fits the arguments, the tool's own function makes a deed of them, and whatever went wrong
 * becomes a text for the brain. A call thus gets an action even when it names no tool or makes no
 * sense.
 */
#include "brains/tools/brain_tools.h"

#include "base/json.h"
#include "brains/online/upper_protocol.h"
#include "brains/tools/tool_families.h"
#include "brains/tools/tool_fitting.h"

namespace vebo::BrainTools {

namespace {

// Matched exactly. "mac" counts as easy too, although it is only understood: definitionsOf()
// leaves it out of what models get.
const QStringList &easyNames() {
    static const QStringList names{"open_app",      "quit_app",  "play_music", "set_volume",
                                   "media_control", "calculate", "timer",      "computer_settings",
                                   "mac",           "window"};
    return names;
}

/// Their order is that in which brains read them.
const QList<BrainTool> &tools() {
    // Built once, on first use, and kept for the whole run, so that pointers to its tools stay
    // good.
    static const QList<BrainTool> all = coreTools() + timerTools() + calendarTools() + textTools() +
                                        fileTools() + memoryTools() + weatherTools() +
                                        computerTools() + agentTools();
    return all;
}

// Tools that are only understood are dropped here, whatever isMeant says.
QList<QJsonObject> definitionsOf(Language language, const auto &isMeant) {
    QList<QJsonObject> definitions;
    for (const BrainTool &tool : tools())
        if (tool.isOffered && isMeant(tool))
            definitions.append(definition(tool, language));
    return definitions;
}

/// For a brain, which then calls it in another way or tells the user what isn't possible.
QString problemWith(const QString &what, const BrainTool &tool, const QDateTime &now) {
    // The three texts are filled in by a single arg(), so a "%2" inside the model's own words
    // stays as it is. The C locale keeps the weekday in English in both languages.
    return localized("non capito: %1\nAdesso è %2. Si può fare questo:\n%3",
                     "not understood: %1\nIt is now %2. This is possible:\n%3")
        .arg(what, QLocale::c().toString(now, "dddd yyyy-MM-dd HH:mm"),
             UpperProtocol::toolList({definition(tool, userLanguage())}));
}

/// What a call needs and doesn't say.
QString missing(const BrainTool &tool, const ToolArgs &arguments) {
    QStringList names;
    // Empty when all required parameters are there, that is, when the call failed for another
    // reason.
    for (const ToolParameter &one : tool.parameters)
        if (one.isRequired && !arguments.has(one.name))
            names += one.name;
    return names.isEmpty() ? QString() : localized("; manca ", "; missing: ") + names.join(", ");
}

BrainAction action(const ToolCall &call, const QDateTime &now, const QString &request) {
    const BrainTool *tool = ToolFitting::find(
        call.name, tools(), Json::object(call.argumentsJSON)["action"].toString());
    if (!tool)
        return {call.name, {}, localized("questo strumento non esiste", "there is no such tool")};
    const ToolArgs arguments = ToolFitting::arguments(call, *tool, now, request);
    const MadeDeed deed = tool->deed(arguments);
    // Asked for only after the deed is made, because the deed function is what reads the
    // arguments.
    const QStringList unread = arguments.unread();
    if (!deed)
        return {tool->name, deed,
                problemWith(
                    Json::compact(Json::object(call.argumentsJSON)).remove('"') + // no quotation
                        missing(*tool, arguments),
                    *tool, now)};
    // A deed can come with a problem: it is kept, and the text names the parts of the call that it
    // leaves out.
    return {tool->name, deed,
            unread.isEmpty() ? QString() : problemWith(unread.join("; "), *tool, now)};
}

} // namespace

QList<QJsonObject> definitions(Language language) {
    return definitionsOf(language, [](const BrainTool &) { return true; });
}

QList<QJsonObject> easyDefinitions(Language language) {
    // Not part of tools() and without a deed function: it is only described here. Its text speaks
    // of the actions "above", so it has to come last.
    static const BrainTool escalate{
        .name = "escalate",
        .description = {"Passa la richiesta al cervello più potente: domande, spiegazioni, "
                        "consigli, ricerche, compiti in più passi, progetti, tutto ciò che non è "
                        "un'azione semplice qui sopra.",
                        "Hand the request to the stronger brain: questions, explanations, advice, "
                        "research, multi-step tasks, projects, anything that isn't a simple action "
                        "above."},
        .parameters = {{"reason"}},
    };
    return definitionsOf(language, [](const BrainTool &tool) { return isEasy(tool.name); })
           << definition(escalate, language);
}

bool isEasy(const QString &name) {
    return easyNames().contains(name);
}

QStringList names() {
    // Includes those that are only understood, such as "read_note".
    return textsOf(tools(), &BrainTool::name);
}

QString toolCalled(const QString &name) {
    const BrainTool *tool = ToolFitting::find(name, tools());
    return tool ? QString(tool->name) : QString();
}

QList<BrainAction> actions(const QList<ToolCall> &calls, const QDateTime &now,
                           const QString &request) {
    QList<BrainAction> actions;
    for (const ToolCall &call : calls) {
        actions.append(action(call, now, request));
        // Set for failed calls too, as the name, a space and the arguments as the model wrote
        // them.
        actions.last().call = call.name + ' ' + call.argumentsJSON;
    }
    return actions;
}

} // namespace vebo::BrainTools
