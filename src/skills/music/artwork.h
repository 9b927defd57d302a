#pragma once

#include <QColor>
#include <QImage>

#include "system/http/http_client.h"

namespace vebo {

/// Finds the cover of a song.
class Artwork {
public:
    struct Source {
        QUrl picture; ///< where its player says that it is
        QString song; ///< the file to look into otherwise

        bool isRemote() const { return picture.scheme() == "https" || picture.scheme() == "http"; }
        bool operator==(const Source &) const = default;
    };

    explicit Artwork(Clock &clock)
        : clock_(clock) {}

    Task<std::optional<QImage>> load(Source source);

    /// The cover's strongest hue, bright enough for a black ground. Nothing for a grey one.
    static std::optional<QColor> accent(const QImage &cover);

private:
    Task<QImage> picture(Source source);
    Task<Result<QByteArray>> download(QUrl address);

    Clock &clock_;
    HttpClient http_;
};

} // namespace vebo
