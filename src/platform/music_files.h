#pragma once

#include <QImage>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// What a file of music says of itself. Any of it may be missing.
struct MusicTags {
    QString title;
    QString artist;
    QString album;
    QString genre;
    bool hasSound = false; ///< else the file is damaged, or only named like music
};

/// Looks into files of music and their covers. A process of its own does it, vebo-tags, so that no
/// file can bring Vebo down or fill its memory.
namespace MusicFiles {

/// The tags of each file, in their order.
Task<Result<QList<MusicTags>>> tags(Clock &clock, QStringList files);

/// The picture in a file of music or beside it, or that of a picture's file, as a small square.
/// Null when there is none, or it is too large to be read.
Task<QImage> cover(Clock &clock, QString file);
Task<QImage> coverFromBytes(Clock &clock, QByteArray picture);

} // namespace MusicFiles
} // namespace vebo
