/*
 * Writes chat requests as JSON and reads what comes back: lines of a stream, lists of models and
 * refusals. The functions keep no state between calls, so a caller feeds parse one line at a time
 * and joins the chunks itself. For a refusal, errorMessage finds the sentence first, and
 * isKeyRejected and accountRequirement then judge it together with the status. JSON that is
 * missing or malformed leads to empty values rather than to a failure.
 */
#include "brains/online/openai_protocol.h"

#include <cmath>

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLocale>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/json.h"

namespace vebo::OpenAIProtocol {

static QJsonObject toJson(const ChatMessage &message) {
    using Role = ChatMessage::Role;
    // The request declares no tools and carries no tool calls that a tool message could refer to,
    // so a tool's result is sent as the user's words.
    const Role role = message.role == Role::tool ? Role::user : message.role;
    QJsonValue content = message.content;
    // Content stays a plain string unless there are images. With them it becomes a list of parts,
    // the text first and then one data URL for each image.
    if (!message.images.isEmpty()) {
        QJsonArray parts{QJsonObject{{"type", "text"}, {"text", message.content}}};
        for (const QString &image : message.images)
            parts.append(QJsonObject{
                {"type", "image_url"},
                {"image_url", QJsonObject{{"url", "data:image/jpeg;base64," + image}}}});
        content = parts;
    }
    return {{"role", enumName(role)}, {"content", content}};
}

QByteArray request(const QString &model, const QList<ChatMessage> &messages, int maxTokens,
                   double temperature) {
    QJsonArray sent;
    for (const ChatMessage &message : messages)
        sent.append(toJson(message));
    QJsonObject request{{"model", model},
                        {"messages", sent},
                        {"stream", true},
                        {"max_tokens", maxTokens},
                        {"temperature", temperature},
                        {"stream_options", QJsonObject{{"include_usage", true}}}};
    // Matches anywhere in the name and in any case, so a prefix such as "openai/" doesn't matter.
    if (model.contains("gpt-oss", Qt::CaseInsensitive))
        request["reasoning_effort"] = "low";
    return QJsonDocument(request).toJson(QJsonDocument::Compact);
}

Chunk parse(const QByteArray &line) {
    QByteArray data = line.trimmed();
    // Blank lines, comments and other fields of the event stream give an empty chunk, which
    // changes nothing for the reader.
    if (!data.startsWith("data:"))
        return {};
    data = data.sliced(5).trimmed();
    if (data == "[DONE]")
        return {.isLast = true};
    const QJsonObject json = QJsonDocument::fromJson(data).object();
    const QJsonValue error = json["error"];
    // The error may be an object or a bare text: {"error": "busy"} gives "busy", and an object
    // without a message text gives "error".
    if (error.isObject() || !error.toString().isEmpty())
        return {.error = error["message"].toString(error.toString("error"))};
    // A chunk that carries just the usage may have no choices. Indexing what is absent gives an
    // undefined value, so the text stays empty and the usage is still read.
    const QJsonValue choice = json["choices"][0], delta = choice["delta"];
    // A finish reason of "stop" sets isLast alone, while "length" sets isCutOff too. It can stand
    // in the same chunk as the last piece of text.
    const QString end = choice["finish_reason"].toString();
    // Some providers send a token that reads as a number as one.
    Chunk chunk{.text = delta["content"].toVariant().toString(),
                .isThought = !delta["reasoning_content"].toString().isEmpty() ||
                             !delta["reasoning"].toString().isEmpty(),
                .isLast = !end.isEmpty(),
                .isCutOff = end == "length" || end == "content_filter" || end == "error"};
    if (const QJsonValue usage = json["usage"]; usage.isObject())
        chunk.usage = {Json::count(usage["prompt_tokens"]),
                       Json::count(usage["completion_tokens"])};
    return chunk;
}

QStringList modelIDs(const QByteArray &body) {
    QStringList ids;
    for (const QJsonValue &model : QJsonDocument::fromJson(body)["data"].toArray()) {
        // "models/abc" and "abc" both give "abc", so that the names look alike for all providers.
        QString id = model["id"].toString();
        if (id.startsWith("models/"))
            id.remove(0, 7);
        if (!id.isEmpty())
            ids.append(id);
    }
    return ids;
}

QString errorMessage(const QByteArray &body) {
    const QJsonDocument document = QJsonDocument::fromJson(body);
    const QJsonValue json =
        document.isArray() ? document.array().first() : QJsonValue(document.object());
    // The first of these forms that holds a text wins. A body that has none of them, such as an
    // HTML page, gives its first 200 characters instead.
    for (const QJsonValue &message :
         {json["error"]["message"], json["errors"][0]["message"], json["message"]})
        if (message.isString())
            return message.toString();
    return firstCharacters(QString::fromUtf8(body).trimmed(), 200);
}

bool isKeyRejected(int status, const QString &message) {
    static const QRegularExpression key("api[ _]?key", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression refusal(
        "invalid|unauthori|authenticat|api[ _]?key|incorrect|expired|forbidden|not valid|revoked",
        QRegularExpression::CaseInsensitiveOption);
    // 401 is enough by itself. 400 must mention an API key, since a wrong parameter gives that
    // status too, and 403 must be without a message or sound like a refused key, since it may also
    // be about a region or a plan.
    return status == 401 || (status == 400 && message.contains(key)) ||
           (status == 403 && (message.isEmpty() || message.contains(refusal)));
}

QString accountRequirement(int status, const QString &message) {
    // "payment_required: Add a card" says it after the colon.
    static const QRegularExpression code(R"(\A[\p{L}_]*:[ \t]*)");
    // A 403 that speaks against the key is left to isKeyRejected, so that the user isn't sent to
    // the provider's site for a mistyped key.
    if ((status != 402 && status != 403) || isKeyRejected(status, message.trimmed()))
        return {};
    return message.trimmed().remove(code);
}

std::optional<milliseconds> retryAfter(const QByteArray &header, const QDateTime &now) {
    constexpr double longest = 1e9;
    const QString value = QString::fromLatin1(header).trimmed();
    bool isNumber = false;
    // The header holds either seconds or an HTTP date: "1.5" becomes 1500 ms, and a date 20
    // seconds after `now` becomes 20000 ms.
    double seconds = value.toDouble(&isNumber);
    if (!isNumber) {
        QDateTime date = QLocale::c().toDateTime(value, "ddd, dd MMM yyyy HH:mm:ss 'GMT'");
        if (!date.isValid())
            return std::nullopt;
        // The pattern takes "GMT" as plain letters, so the date was read as local time. This marks
        // it as UTC without moving the hour.
        date.setTimeSpec(Qt::UTC);
        seconds = double(now.secsTo(date));
    }
    // "nan" reads as a number and would pass through the clamp, and its conversion to an integer
    // is undefined.
    if (std::isnan(seconds))
        return std::nullopt;
    // A date in the past gives zero. The upper bound keeps the product within 64 bits.
    return milliseconds(qint64(std::clamp(seconds, 0.0, longest) * 1000));
}

} // namespace vebo::OpenAIProtocol
