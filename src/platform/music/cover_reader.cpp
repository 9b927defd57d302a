/*
 * Finds the cover for a file and makes it a square of fixed size. A picture is used as it is; for
 * music the embedded picture comes first and then one from the folder. Each way ends in square(),
 * and a null image means failure throughout, which is what lets ofFile and ofFolder go on to the
 * next choice.
 */
#include "platform/music/cover_reader.h"

#include <QBuffer>
#include <QDir>
#include <QImageReader>
#include <taglib/attachedpictureframe.h>
#include <taglib/fileref.h>
#include <taglib/flacfile.h>
#include <taglib/id3v2tag.h>
#include <taglib/mp4tag.h>
#include <taglib/mpegfile.h>
#include <taglib/wavfile.h>
#include <taglib/xiphcomment.h>

#include "platform/music/music_link.h"

namespace vebo::CoverReader {

namespace {

QImage square(QIODevice &picture) {
    constexpr int mostMegabytes = 128; // 32 megapixels; a JPEG shrinks while it is read
    constexpr int side = MusicLink::coverSide;
    // This limit holds for each QImageReader in the process, not just for this one.
    QImageReader::setAllocationLimit(mostMegabytes);
    QImageReader reader(&picture);
    // Embedded pictures have no file name, and a suffix may be wrong, so the content decides.
    reader.setDecideFormatFromContent(true);
    if (reader.size().isEmpty())
        return {};
    // The shorter side becomes 288 and the longer one sticks out: 1200 x 600 is read as 576 x 288,
    // and the cut below starts at x = 144.
    const QSize filling = reader.size().scaled(side, side, Qt::KeepAspectRatioByExpanding);
    // Turns long strips away before they are scaled up: 100 x 2000 would become 288 x 5760, more
    // than the 2880 allowed.
    if (std::max(filling.width(), filling.height()) > 10 * side)
        return {};
    reader.setScaledSize(filling);
    // If reading fails, the null image stays null through the cut and both conversions.
    return reader.read()
        .copy((filling.width() - side) / 2, (filling.height() - side) / 2, side, side)
        .convertToFormat(QImage::Format_ARGB32_Premultiplied) // black shows through
        .convertToFormat(QImage::Format_RGB32);
}

QImage ofPictureFile(const QString &path) {
    QFile file(path);
    return file.open(QFile::ReadOnly) ? square(file) : QImage();
}

// Takes the first frame that is really a picture, whatever kind of picture it says it is. The tag
// may be null.
TagLib::ByteVector firstPicture(const TagLib::ID3v2::Tag *tag) {
    if (tag)
        for (const TagLib::ID3v2::Frame *frame : tag->frameList("APIC"))
            if (const auto *it = dynamic_cast<const TagLib::ID3v2::AttachedPictureFrame *>(frame))
                return it->picture();
    return {};
}

TagLib::ByteVector firstPicture(const TagLib::List<TagLib::FLAC::Picture *> &pictures) {
    return pictures.isEmpty() ? TagLib::ByteVector() : pictures.front()->data();
}

/// Each format keeps it in another place.
TagLib::ByteVector pictureIn(TagLib::File *file) {
    if (auto *mp3 = dynamic_cast<TagLib::MPEG::File *>(file))
        return firstPicture(mp3->ID3v2Tag());
    if (auto *wav = dynamic_cast<TagLib::RIFF::WAV::File *>(file))
        return firstPicture(wav->ID3v2Tag());
    if (auto *flac = dynamic_cast<TagLib::FLAC::File *>(file))
        return firstPicture(flac->pictureList());
    // The Ogg formats share this kind of tag, so the tag is asked here and not the class of the
    // file.
    if (auto *ogg = dynamic_cast<TagLib::Ogg::XiphComment *>(file->tag()))
        return firstPicture(ogg->pictureList());
    // The loop returns with the first cover; an empty list falls through to the empty result.
    if (auto *mp4 = dynamic_cast<TagLib::MP4::Tag *>(file->tag()))
        for (const TagLib::MP4::CoverArt &cover : mp4->item("covr").toCoverArtList())
            return cover.data();
    return {};
}

QImage ofMusicFile(const QString &path) {
    // The false leaves out the audio properties, since only the tags are needed.
    const TagLib::FileRef music(QFile::encodeName(path).constData(), false);
    if (music.isNull())
        return {};
    const TagLib::ByteVector picture = pictureIn(music.file());
    // Without an embedded picture the bytes are empty, which gives a null image and sends ofFile
    // on to the folder.
    return ofBytes(QByteArray(picture.data(), picture.size()));
}

// Files come in the order of their own names, not of the patterns: album.jpg is tried before
// cover.jpg. One that can't be read is passed over.
QImage ofFolder(const QDir &folder) {
    const QStringList names{"cover.*", "folder.*", "front.*", "album.*"};
    for (const QFileInfo &file : folder.entryInfoList(names, QDir::Files, QDir::Name))
        if (const QImage cover = ofPictureFile(file.filePath()); !cover.isNull())
            return cover;
    return {};
}

} // namespace

QImage ofFile(const QString &path) {
    const QFileInfo file(path);
    if (!file.isFile())
        return {};
    // A picture that can't be used gives null at once, without a look at the rest of its folder.
    if (!QImageReader::imageFormat(path).isEmpty())
        return ofPictureFile(path);
    const QImage own = ofMusicFile(path);
    return own.isNull() ? ofFolder(file.dir()) : own;
}

// The buffer reads from the parameter itself, which therefore has to outlive it.
QImage ofBytes(QByteArray picture) {
    QBuffer buffer(&picture);
    return buffer.open(QBuffer::ReadOnly) ? square(buffer) : QImage();
}

} // namespace vebo::CoverReader
