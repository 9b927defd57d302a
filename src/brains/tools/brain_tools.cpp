#include "brains/tools/brain_tools.h"

#include "brains/tools/tool_families.h"

namespace vebo::BrainTools {

namespace {

const QStringList &easyNames() {
    static const QStringList names{"open_app",   "quit_app",      "play_music",
                                   "set_volume", "media_control", "calculate",
                                   "timer",      "mac",           "window"};
    return names;
}

/// Their order is that in which brains read them.
const QList<BrainTool> &tools() {
    static const QList<BrainTool> all = coreTools() + timerTools() + calendarTools() + textTools() +
                                        fileTools() + memoryTools() + weatherTools() + macTools() +
                                        agentTools();
    return all;
}

QList<QJsonObject> definitionsOf(bool italian, const auto &isMeant) {
    QList<QJsonObject> definitions;
    for (const BrainTool &tool : tools())
        if (tool.isOffered && isMeant(tool))
            definitions.append(definition(tool, italian));
    return definitions;
}

BrainAction action(const ToolCall &call) {
    for (const BrainTool &tool : tools())
        if (call.name == tool.name)
            return tool.action(ToolArgs(call.argumentsJSON)).value_or(action::Unknown{call.name});
    return action::Unknown{call.name};
}

} // namespace

QList<QJsonObject> definitions(bool italian) {
    return definitionsOf(italian, [](const BrainTool &) { return true; });
}

QList<QJsonObject> definitions(bool italian, const QStringList &names) {
    return definitionsOf(italian, [&](const BrainTool &tool) { return names.contains(tool.name); });
}

QList<QJsonObject> easyDefinitions(bool italian) {
    static const BrainTool escalate{
        .name = "escalate",
        .description = {"Hand the request to the stronger brain: questions, explanations, advice, "
                        "research, multi-step tasks, projects, anything that isn't a simple action "
                        "above.",
                        "Passa la richiesta al cervello più potente: domande, spiegazioni, "
                        "consigli, ricerche, compiti in più passi, progetti, tutto ciò che non è "
                        "un'azione semplice qui sopra."},
        .parameters = {{"reason"}},
    };
    return definitions(italian, easyNames()) << definition(escalate, italian);
}

bool isEasy(const QString &name) {
    return easyNames().contains(name);
}

QList<BrainAction> actions(const QList<ToolCall> &calls) {
    QList<BrainAction> actions;
    for (const ToolCall &call : calls)
        actions.append(action(call));
    return actions;
}

} // namespace vebo::BrainTools
