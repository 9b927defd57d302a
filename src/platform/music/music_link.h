#pragma once

#include <QUrl>

/// What Vebo and its two programs for music say to each other, through their input and output.
///
/// vebo-player takes lines: `play FILE`, `pause`, `resume`, `seek SECONDS`, `stop`. Its own lines
/// begin with the count of the `play`s that it has had, so that old news is known as such:
/// `plays DURATION`, `unplayable`, `no-output`, `ended`, and `at SECONDS` while it plays.
///
/// `vebo-tags` takes a line with a FILE and answers with one of five fields, held apart by tabs: 1
/// if it has sound, title, artist, album, genre. `vebo-tags cover [PATH]` writes the pixels of a
/// cover, which without a path is read from its input.
namespace vebo::MusicLink {

constexpr int coverSide = 288; ///< pixels, each as in QImage::Format_RGB32

/// A FILE, which has no space or line break.
inline QByteArray fromPath(const QString &path) {
    return QUrl::toPercentEncoding(path, "/");
}
inline QString toPath(const QByteArray &file) {
    return QUrl::fromPercentEncoding(file);
}

} // namespace vebo::MusicLink
