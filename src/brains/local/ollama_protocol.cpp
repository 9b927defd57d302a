/*
 * Translates between the program's own types and the JSON of the model server. chatRequest()
 * builds the body of a question, and parse() turns one line of the streamed answer into a chunk.
 * Tool calls keep their arguments as compact text inside the program but travel as objects, so
 * message() and compact() convert in opposite directions.
 */
#include "brains/local/ollama_protocol.h"

#include <QJsonArray>
#include <QJsonDocument>

#include "base/enum_names.h"
#include "base/json.h"

namespace vebo::OllamaProtocol {

static QJsonObject message(const ChatMessage &message) {
    QJsonObject json{{"role", enumName(message.role)}, {"content", message.content}};
    if (!message.images.isEmpty())
        json["images"] = QJsonArray::fromStringList(message.images);
    QJsonArray calls;
    for (const ToolCall &call : message.toolCalls)
        calls.append(QJsonObject{
            {"function",
             QJsonObject{{"name", call.name}, {"arguments", Json::object(call.argumentsJSON)}}}});
    if (!calls.isEmpty())
        json["tool_calls"] = calls;
    return json;
}

/// Some models send the arguments as a text that holds the object.
static QString compact(const QJsonValue &arguments) {
    // Both {"a": 1} and the text "{\"a\": 1}" come out as the same compact object.
    return Json::compact(arguments.isString() ? Json::object(arguments.toString())
                                              : arguments.toObject());
}

QByteArray chatRequest(const OllamaRequest &request) {
    QJsonArray messages;
    for (const ChatMessage &one : request.messages)
        messages.append(message(one));
    QJsonArray tools;
    for (const QJsonObject &tool : request.tools)
        tools.append(tool);
    // The messages and the answer share this window of 8192 tokens, so a long history leaves less
    // room for the answer.
    QJsonObject options{{"temperature", 0.3}, {"num_ctx", 8192}};
    if (request.maxTokens)
        options["num_predict"] = *request.maxTokens;
    // The answer must be streamed, because OllamaAnswer reads it line by line.
    const QJsonObject json{{"model", request.model}, {"messages", messages},
                           {"tools", tools},         {"stream", true},
                           {"think", false},         {"keep_alive", request.keepAlive},
                           {"options", options}};
    return QJsonDocument(json).toJson(QJsonDocument::Compact);
}

OllamaChunk parse(const QByteArray &line) {
    const QJsonObject json = QJsonDocument::fromJson(line).object();
    // An error stands alone: its chunk has no text and isn't the last.
    if (json["error"].isString())
        return {.error = json["error"].toString()};
    const QJsonValue message = json["message"];
    // Missing fields take their defaults, so {"message": {"content": "Hi"}} gives "Hi" with both
    // flags false. A done_reason of "length" means that the model ran into its token limit.
    OllamaChunk chunk{.text = message["content"].toString(),
                      .isLast = json["done"].toBool(),
                      .isCutOff = json["done_reason"] == "length"};
    for (const QJsonValue &call : message["tool_calls"].toArray())
        if (const QJsonValue function = call["function"]; function["name"].isString())
            chunk.calls.append({function["name"].toString(), compact(function["arguments"])});
    return chunk;
}

} // namespace vebo::OllamaProtocol
