// vebo-tags: reads the tags and the covers of music for Vebo (see music_link.h).

#include <iostream>

#include <QCoreApplication>
#include <QFile>
#include <taglib/fileref.h>
#include <taglib/tag.h>
#include <taglib/wavfile.h>

#include "platform/music/cover_reader.h"
#include "platform/music/music_link.h"

using namespace vebo;

static QString field(const TagLib::String &text) {
    constexpr qsizetype longest = 200;
    return QString::fromUtf8(text.toCString(true)).simplified().left(longest);
}

static QByteArray describe(const QString &path) {
    const TagLib::FileRef file(QFile::encodeName(path).constData(), true,
                               TagLib::AudioProperties::Fast);
    if (file.isNull() || !file.tag())
        return "0";
    // A WAV has two kinds of tags, of which TagLib gives only the rarer one by itself.
    const auto *wav = dynamic_cast<const TagLib::RIFF::WAV::File *>(file.file());
    const TagLib::Tag &tag = wav && file.tag()->isEmpty() ? *wav->InfoTag() : *file.tag();
    const bool hasSound = file.audioProperties() && file.audioProperties()->sampleRate() > 0;
    return QStringList{hasSound ? "1" : "0", field(tag.title()), field(tag.artist()),
                       field(tag.album()), field(tag.genre())}
        .join('\t')
        .toUtf8();
}

static QByteArray readInput() {
    QFile input;
    return input.open(stdin, QFile::ReadOnly) ? input.readAll() : QByteArray();
}

int main(int argc, char **argv) {
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.value(1) == "cover") {
        const QImage cover = arguments.size() > 2 ? CoverReader::ofFile(arguments[2])
                                                  : CoverReader::ofBytes(readInput());
        std::cout.write(reinterpret_cast<const char *>(cover.constBits()), cover.sizeInBytes());
        return 0;
    }
    // Each answer goes out at once, so that Vebo knows which file it was if one ends this program.
    for (std::string line; std::getline(std::cin, line);)
        std::cout << describe(MusicLink::toPath(line.c_str())).toStdString() << std::endl;
}
