#include <QDataStream>
#include <QFile>

#include "platform/ocr/picture_reader.h"

using namespace vebo;

/// Reads text in pictures for Vebo, which starts it, and ends with its input. It is a process of
/// its own so that its large libraries and models take Vebo neither time nor memory.
int main() {
    PictureReader reader;
    QFile output;
    if (!output.open(stdout, QFile::WriteOnly))
        return 1;
    QDataStream answers(&output);
    for (OcrLink::Header header; std::fread(&header, sizeof header, 1, stdin) == 1;) {
        QByteArray pixels(qsizetype(header.size.width()) * header.size.height(), Qt::Uninitialized);
        if (std::fread(pixels.data(), size_t(pixels.size()), 1, stdin) != 1)
            return 1;
        const QList<OcrLink::Line> lines = reader.read({header, pixels});
        if (!reader.isReady())
            return 1;
        answers << lines;
        output.flush();
    }
}
