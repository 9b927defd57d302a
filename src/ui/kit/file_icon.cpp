#include "ui/kit/file_icon.h"

#include <QFileInfo>
#include <QMimeDatabase>
#include <QPainter>

#include "ui/kit/colors.h"
#include "ui/kit/symbol_picture.h"

namespace vebo {

void FileIcon::setPath(const QString &path) {
    if (path == path_)
        return;
    path_ = path;
    const QMimeType type = QMimeDatabase().mimeTypeForFile(path, QMimeDatabase::MatchExtension);
    icon_ = QIcon::fromTheme(type.iconName(), QIcon::fromTheme(type.genericIconName()));
    update();
}

void FileIcon::paint(QPainter *painter) {
    const QRect area = boundingRect().toAlignedRect();
    if (!icon_.isNull())
        return icon_.paint(painter, area);
    // Not every desktop has icons for files.
    const QImage sheet =
        symbolPicture("doc.text", {area.height() * 0.8, QFont::Medium, Colors::white(0.7)},
                      painter->device()->devicePixelRatio());
    QRectF place({}, sheet.deviceIndependentSize());
    place.moveCenter(QRectF(area).center());
    painter->drawImage(place, sheet);
}

} // namespace vebo
