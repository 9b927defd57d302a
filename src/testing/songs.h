#pragma once

#include <QColor>
#include <QProcess>

#include "base/content_of.h"

namespace vebo {

struct SongTags {
    QString title, artist, album, genre;
};

/// Writes a tone as MP3, FLAC, Ogg or WAV, as the path's ending says, and makes its folder.
QString writeSong(const QString &path, const SongTags &tags = {}, double seconds = 0.1);

QString addCover(const QString &mp3, QColor color);
/// A small PNG of one colour.
QByteArray plainPicture(QColor color);

/// Writes any other file, and makes its folder.
QString writeFile(const QString &path, const QByteArray &content);

/// Another program that plays music in the private desktop, until this object ends.
class OtherPlayer : public QProcess {
public:
    explicit OtherPlayer(const QStringList &arguments);
    ~OtherPlayer() override;
};

} // namespace vebo
