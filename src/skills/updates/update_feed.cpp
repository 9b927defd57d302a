/*
 * Decides where the update feed is read from and turns its JSON into an UpdateInfo, all or
 * nothing. Callers compare the build in it with currentBuild() to see whether it is newer.
 */
#include "skills/updates/update_feed.h"

#include <QHostAddress>
#include <QJsonDocument>

#include "base/characters.h"

namespace vebo::UpdateFeed {

// Asks twice with different defaults: 5 gives 5 both times, while 2.5 or a string gives 0 and then
// 1.
static bool isInteger(const QJsonValue &value) {
    return value.toInteger(0) == value.toInteger(1); // any other gives the default
}

QUrl address(const QString &standIn) {
    if (const QUrl url(standIn); QHostAddress(url.host()).isLoopback())
        return url;
    const QUrl url(VEBO_UPDATE_FEED);
    return url.scheme() == "https" ? url : QUrl();
}

qint64 currentBuild() {
    return VEBO_BUILD;
}

std::optional<UpdateInfo> parse(const QByteArray &document) {
    const QJsonDocument json = QJsonDocument::fromJson(document);
    for (const char *text : {"version", "url", "sha256", "minimumSystemVersion"})
        if (!json[text].isString())
            return std::nullopt;
    // In strict mode a malformed address gives an empty QUrl, which then fails the test for https
    // below.
    const QUrl url(json["url"].toString(), QUrl::StrictMode);
    const QJsonValue notes = json["notes"];
    // The notes may be absent or null, but a value of another type, such as a number, rejects the
    // whole document.
    if (!isInteger(json["build"]) || !isInteger(json["size"]) || url.scheme() != "https" ||
        !(notes.isString() || notes.isNull() || notes.isUndefined()))
        return std::nullopt;
    return UpdateInfo{.version = firstCharacters(json["version"].toString(), 40),
                      .build = json["build"].toInteger(),
                      .url = url,
                      .sha256 = json["sha256"].toString(),
                      .size = json["size"].toInteger(),
                      .minimumSystemVersion = json["minimumSystemVersion"].toString(),
                      .notes = notes.isString() ? std::optional(notes.toString()) : std::nullopt};
}

} // namespace vebo::UpdateFeed
