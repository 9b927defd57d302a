/*
 * Builds the JSON documents for an ntfy server and reads the lines that come back. The buttons of
 * a permission request post a word and the request's key to a second topic, named like the first
 * with "-r" at its end; subscribeURL() gives the stream of that topic, and parseReply() takes its
 * lines apart. Long messages are cut by their size in UTF-8, and a request that can't be seen
 * whole gets no button to allow it.
 */
#include "agents/phone/ntfy_message.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/random_token.h"
#include "base/text.h"
#include "model/jobs/phone_actions.h"

namespace vebo::NtfyMessage {

namespace {

constexpr qsizetype longestMessage = 2000; ///< in bytes; a server refuses a large document

bool isWhole(const QString &message) {
    return message.toUtf8().size() <= longestMessage;
}

QString cut(const QString &message) {
    if (isWhole(message))
        return message;
    const QByteArray mark = "…";
    QByteArray start;
    // Each UTF-16 unit takes at least one byte in UTF-8, so more than this many units could never
    // fit. Going by whole characters keeps the cut from splitting one.
    for (const QString &character : characters(message.left(longestMessage))) {
        // The mark takes three bytes, so the text before it can have at most 1997.
        if (start.size() + character.toUtf8().size() + mark.size() > longestMessage)
            break;
        start += character.toUtf8();
    }
    return QString::fromUtf8(start + mark);
}

QString replyAddress(const QString &server, const QString &topic) {
    return topicAddress(server, topic + "-r");
}

QByteArray compact(const QJsonObject &document) {
    return QJsonDocument(document).toJson(QJsonDocument::Compact);
}

} // namespace

QString newTopic() {
    return "vebo-" + randomToken();
}

QUrl subscribeURL(const QString &server, const QString &topic) {
    return QUrl(replyAddress(server, topic) + "/json");
}

QByteArray note(const QString &topic, const QString &title, const QString &message,
                const QString &tag) {
    return compact(
        {{"topic", topic}, {"title", title}, {"message", cut(message)}, {"tags", QJsonArray{tag}}});
}

bool Permission::canBeAllowed() const {
    // What comes after many empty lines isn't seen on a small screen.
    static const QRegularExpression gap(R"((?:[^\S\n]*\n){5}|[^\S\n]{60})");
    // A gap is five line ends with nothing but blanks between them, thus four empty lines after a
    // line of text, or 60 blanks within one line.
    return !risk && isWhole(message) && !message.contains(gap);
}

QByteArray permission(const Permission &request) {
    const auto button = [&](const QString &label, const QString &word) {
        // The body is the word, a space and the key, such as "deny k1". parseReply() expects
        // exactly two words, so a key with a space would make the reply void.
        return QJsonObject{{"action", "http"},
                           {"label", label},
                           {"url", replyAddress(request.server, request.topic)},
                           {"method", "POST"},
                           {"body", word + ' ' + request.key},
                           {"clear", true}};
    };
    QString title = request.title;
    QJsonArray buttons;
    // The risk is asked first, because canBeAllowed() is false for it as well and the title would
    // then give the wrong reason.
    if (request.risk)
        title += " · \u26A0\uFE0E " + *request.risk +
                 localized(" · conferma al computer", " · confirm at the computer");
    else if (!request.canBeAllowed())
        title += localized(" · guardala al computer", " · see it at the computer");
    else
        buttons.append(button(localized("Consenti", "Allow"), "allow"));
    buttons.append(button(localized("Nega", "Deny"), "deny"));
    return compact({{"topic", request.topic},
                    {"title", title},
                    {"message", cut(request.message)},
                    {"priority", 4},
                    {"tags", QJsonArray{"robot_face"}},
                    {"actions", buttons}});
}

std::optional<Reply> parseReply(const QByteArray &line) {
    const QJsonObject json = QJsonDocument::fromJson(line).object();
    const QStringList words = json["message"].toString().split(' ', Qt::SkipEmptyParts);
    // The stream also carries events that aren't messages, and a line that isn't JSON gives an
    // empty object; both end here. "allow k1" passes, "allow" alone doesn't.
    if (json["event"] != "message" || words.size() != 2 ||
        (words[0] != "allow" && words[0] != "deny"))
        return std::nullopt;
    return Reply{words[0] == "allow", words[1]};
}

} // namespace vebo::NtfyMessage
