/*
 * Translates between tool calls and plain text, for models that know only text. toolList()
 * describes the tools for the system prompt, while plain() rewrites a conversation so that calls
 * and results become ordinary messages. transcript() builds on plain(), and prompt() on
 * transcript().
 */
#include "brains/online/upper_protocol.h"

#include <QJsonArray>

#include "base/json.h"

namespace vebo::UpperProtocol {

namespace {

using Role = ChatMessage::Role;

// A parameter "mode" with the choices on and off becomes "mode: on|off"; without choices only the
// name remains.
QString parameter(const QString &name, const QJsonValue &schema) {
    const QStringList choices = schema["enum"].toVariant().toStringList();
    return choices.isEmpty() ? name : name + ": " + choices.join('|');
}

// The arguments are stored as text and parsed here, so that args is a nested object and not a
// quoted string.
QString actionsJSON(const QList<ToolCall> &calls) {
    QJsonArray actions;
    for (const ToolCall &call : calls)
        actions.append(
            QJsonObject{{"tool", call.name}, {"args", Json::object(call.argumentsJSON)}});
    return Json::compact({{"actions", actions}});
}

} // namespace

QString toolList(const QList<QJsonObject> &definitions) {
    QStringList lines;
    for (const QJsonObject &definition : definitions) {
        const QJsonValue function = definition["function"];
        // A definition without a name can't be called, so it gets no line.
        if (!function["name"].isString())
            continue;
        const QJsonObject properties = function["parameters"]["properties"].toObject();
        QStringList parameters;
        for (auto property = properties.begin(); property != properties.end(); ++property)
            parameters.append(parameter(property.key(), property.value()));
        lines.append("- " + function["name"].toString() + '(' + parameters.join(", ") +
                     "): " + function["description"].toString());
    }
    return lines.join('\n');
}

QList<ChatMessage> plain(QList<ChatMessage> messages, Language language) {
    for (ChatMessage &message : messages) {
        // Results become messages of the user, marked by a prefix that tells them from his own
        // words.
        if (message.role == Role::tool)
            message = {Role::user, Text{"[Risultato di Vebo] ", "[Vebo's result] "}.in(language) +
                                       message.content};
        else if (message.role == Role::assistant && !message.toolCalls.isEmpty())
            message = {Role::assistant, message.content + '\n' + actionsJSON(message.toolCalls)};
        message.toolCalls.clear();
    }
    return messages;
}

// Results appear as lines of the user, because plain() has run first. Messages of other roles,
// such as a system message, are left out.
QString transcript(const QList<ChatMessage> &messages, Language language) {
    QStringList lines;
    for (const ChatMessage &message : plain(messages, language)) {
        if (message.role == Role::user)
            lines.append(Text{"UTENTE: ", "USER: "}.in(language) + message.content);
        else if (message.role == Role::assistant)
            lines.append("VEBO: " + message.content);
    }
    return lines.join('\n');
}

// Ends with Vebo's label, so that the model goes on with Vebo's next line.
QString prompt(const QString &system, const QList<ChatMessage> &messages, Language language) {
    return system + "\n\n" + transcript(messages, language) + "\nVEBO:";
}

} // namespace vebo::UpperProtocol
