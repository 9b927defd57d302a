#pragma once

#include "system/http/http_client.h"

namespace vebo {

/// The public search for songs, which learns the words and the user's country.
class AppleMusicCatalog {
public:
    struct Song {
        QString title;
        QUrl page;
    };

    /// The real one, unless VEBO_MUSIC_CATALOG names a stand-in.
    static QUrl usualAddress();

    AppleMusicCatalog(Clock &clock, QUrl address)
        : clock_(clock)
        , address_(std::move(address)) {}

    /// Error::Code::notFound: it knows no such song.
    Task<Result<Song>> search(QString query);

private:
    Clock &clock_;
    QUrl address_;
    HttpClient http_;
};

} // namespace vebo
