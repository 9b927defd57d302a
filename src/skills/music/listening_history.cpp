#include "skills/music/listening_history.h"

#include <QJsonArray>

#include "base/vebo_files.h"

namespace vebo {

namespace {

QString file() {
    return VeboFiles::path("music.json");
}

} // namespace

ListeningHistory::ListeningHistory() {
    const Result<QJsonDocument> json = VeboFiles::load(file());
    if (!json)
        return;
    if (!(*json)["favorites"].isArray())
        VeboFiles::setAside(file());
    for (const QJsonValue id : (*json)["favorites"].toArray())
        favorites_ += id.toString();
    const QJsonObject plays = (*json)["plays"].toObject();
    for (auto count = plays.begin(); count != plays.end(); ++count)
        plays_[count.key()] = std::clamp(count->toInt(), 0, 1'000'000);
}

void ListeningHistory::annotate(Tracks &tracks) const {
    for (LibraryTrack &track : tracks) {
        track.plays = plays_.value(track.id);
        track.favorited = favorites_.contains(track.id);
    }
}

Result<> ListeningHistory::setFavorite(const QString &id, bool isFavorite) {
    QSet<QString> favorites = favorites_;
    if (isFavorite)
        favorites += id;
    else
        favorites -= id;
    TRY(save(favorites));
    favorites_ = favorites;
    return {};
}

Result<> ListeningHistory::countPlay(const QString &id) {
    ++plays_[id];
    return save(favorites_);
}

Result<> ListeningHistory::save(const QSet<QString> &favorites) const {
    QStringList ids = favorites.values();
    ids.sort();
    QJsonObject plays;
    for (const auto &[id, count] : plays_.asKeyValueRange())
        plays[id] = count;
    const QJsonObject json{{"favorites", QJsonArray::fromStringList(ids)}, {"plays", plays}};
    return VeboFiles::save(QJsonDocument(json), file());
}

} // namespace vebo
