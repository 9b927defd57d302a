#include "testing/songs.h"

#include <cmath>

#include <QBuffer>
#include <QDir>
#include <QImage>
#include <sndfile.h>

namespace vebo {

QString writeSong(const QString &path, const SongTags &tags, double seconds) {
    static const QMap<QString, int> formats{{"mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III},
                                            {"flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16},
                                            {"ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS},
                                            {"wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16}};
    SF_INFO info{.samplerate = 22050, .channels = 1, .format = formats[QFileInfo(path).suffix()]};
    SNDFILE *file = sf_open(qPrintable(writeFile(path, {})), SFM_WRITE, &info);
    if (!file)
        qFatal("%s: %s", qPrintable(path), sf_strerror(nullptr));
    for (const auto &[kind, text] : {std::pair(SF_STR_TITLE, tags.title),
                                     {SF_STR_ARTIST, tags.artist},
                                     {SF_STR_ALBUM, tags.album},
                                     {SF_STR_GENRE, tags.genre}})
        if (!text.isEmpty())
            sf_set_string(file, kind, qUtf8Printable(text));
    std::vector<float> tone(size_t(seconds * info.samplerate));
    for (size_t i = 0; i < tone.size(); ++i)
        tone[i] = float(0.3 * std::sin(double(i) / 8));
    sf_write_float(file, tone.data(), sf_count_t(tone.size()));
    sf_close(file);
    return path;
}

QByteArray plainPicture(QColor color) {
    QImage image(6, 4, QImage::Format_RGB32);
    image.fill(color);
    QBuffer bytes;
    image.save(&bytes, "PNG");
    return bytes.data();
}

QString addCover(const QString &mp3, QColor color) {
    // An ID3 tag with one frame, both so small that their size is one byte.
    const auto sized = [](const QByteArray &head, const QByteArray &flags, const QByteArray &body) {
        return head + QByteArray(3, 0) + char(body.size()) + flags + body;
    };
    const QByteArray frame =
        sized("APIC", QByteArray(2, 0), QByteArray("\0image/png\0\3\0", 13) + plainPicture(color));
    return writeFile(mp3, sized(QByteArray("ID3\3\0\0", 6), {}, frame) + contentOf(mp3));
}

QString writeFile(const QString &path, const QByteArray &content) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
        qFatal("can't write %s", qPrintable(path));
    return path;
}

OtherPlayer::OtherPlayer(const QStringList &arguments) {
    start("mpv", QStringList{"--no-video", "--no-terminal", "--ao=pulse"} + arguments);
}

OtherPlayer::~OtherPlayer() {
    kill();
    waitForFinished();
}

} // namespace vebo
