#include <iostream>

#include <QDir>
#include <QGuiApplication>

#include "base/enum_names.h"
#include "ui/mascot/mascot_frame.h"

using namespace vebo;

namespace {

/// All characters below each other, their moods side by side, each at a few times.
QImage mascotSheet(int side, double scale) {
    constexpr std::array times{1., 1.35, 2.9};
    constexpr int label = 14;
    const int gap = side / 6;
    const int cell = side + gap;
    const int moodWidth = int(times.size()) * cell + gap;
    const QSize size(moodWidth * enumCount<MascotMood>, label + cell * enumCount<MascotKind>);

    QImage sheet((QSizeF(size) * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    sheet.setDevicePixelRatio(scale);
    sheet.fill(Qt::black);
    QPainter painter(&sheet);
    painter.setRenderHint(QPainter::Antialiasing);
    for (const MascotMood mood : enumValues<MascotMood>) {
        const int left = gap + int(mood) * moodWidth;
        painter.setPen(Qt::gray);
        QFont font;
        font.setPixelSize(10);
        painter.setFont(font);
        painter.drawText(left, 10, enumName(mood));
        for (const MascotKind kind : enumValues<MascotKind>) {
            for (size_t column = 0; column < times.size(); ++column) {
                painter.save();
                painter.translate(left + int(column) * cell, label + int(kind) * cell);
                paintMascot(painter, kind,
                            {.size = QSizeF(side, side),
                             .time = times[column],
                             .mood = mood,
                             .tint = mascotTint(mood, MascotBrain::local)});
                painter.restore();
            }
        }
    }
    return sheet;
}

} // namespace

/// Writes pictures of all mascots in all moods into a folder.
int main(int argc, char **argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    if (argc != 2 || !QDir().mkpath(argv[1])) {
        std::cerr << "Usage: vebo-mascots FOLDER\n";
        return 1;
    }
    const QDir folder(argv[1]);
    for (const auto &[name, side, scale] : {std::tuple("small.png", 24, 1.),
                                            {"small@2x.png", 24, 2.},
                                            {"small@4x.png", 24, 4.},
                                            {"large.png", 96, 1.},
                                            {"large@2x.png", 96, 2.}}) {
        if (!mascotSheet(side, scale).save(folder.filePath(name)))
            return 1;
    }
}
