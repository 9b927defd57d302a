/*
 * Sends the words and the user's country to a web search and makes a song's title and page out of
 * the first result. The answer passes a time limit, its own transport error and the JSON parsing
 * in turn, and the first step that fails ends the search.
 */
#include "skills/music/apple_music_catalog.h"

#include <QJsonDocument>
#include <QJsonValue>

#include "base/characters.h"
#include "model/settings.h"

namespace vebo {

static QString country() {
    const QString code =
        QLocale::territoryToCode(QLocale(Settings::shared().localeID()).territory());
    // A locale whose territory has no code of two letters falls back to "US".
    return code.size() == 2 ? code : "US";
}

QUrl AppleMusicCatalog::usualAddress() {
    return qEnvironmentVariable("VEBO_MUSIC_CATALOG", "https://itunes.apple.com/search");
}

Task<Result<AppleMusicCatalog::Song>> AppleMusicCatalog::search(QString query) {
    QUrl address = address_;
    address.setQuery("term=" + QString::fromLatin1(QUrl::toPercentEncoding(query)) +
                     "&country=" + country() + "&media=music&entity=song&limit=1");
    const auto answer = co_await withTimeLimit(clock_, 8s, http_.get(address));
    if (!answer)
        co_return failure(Error::Code::timedOut, {}, "no answer within 8 seconds");
    const QJsonDocument json = QJsonDocument::fromJson(CO_TRY(*answer));
    // Broken JSON or an empty result list gives an undefined value, whose address is empty. It
    // then fails the https check below and becomes notFound.
    const QJsonValue first = json["results"][0];
    const Song song{.title = firstCharacters(first["trackName"].toString(query).simplified(), 80),
                    .page = first["trackViewUrl"].toString()};
    // Any other kind of address would open a file or start a program.
    if (song.page.scheme() != "https")
        co_return failure(Error::Code::notFound, {});
    co_return song;
}

} // namespace vebo
