/*
 * Picks an icon when the path changes and paints it; where that icon is null, a symbol drawn in
 * its place keeps the item from staying empty. Desktop entries go through `appIcon`, other paths
 * by their file type.
 */
#include "ui/kit/file_icon.h"

#include <QMimeDatabase>
#include <QPainter>

#include "platform/app_icon.h"
#include "ui/kit/colors.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo {

namespace {

bool isApplication(const QString &path) {
    return path.endsWith(".desktop");
}

QIcon typeIcon(const QString &path) {
    // Judged by the name alone: the file is not opened.
    const QMimeType type = QMimeDatabase().mimeTypeForFile(path, QMimeDatabase::MatchExtension);
    return QIcon::fromTheme(type.iconName(), QIcon::fromTheme(type.genericIconName()));
}

} // namespace

void FileIcon::setPath(const QString &path) {
    if (path == path_)
        return;
    path_ = path;
    icon_ = isApplication(path) ? appIcon(path) : typeIcon(path);
    update();
}

void FileIcon::paint(QPainter *painter) {
    const QRect area = boundingRect().toAlignedRect();
    if (!icon_.isNull())
        return icon_.paint(painter, area);
    // Not every desktop has icons.
    const QImage sheet = symbolPicture(isApplication(path_) ? "arrow.up.forward.app" : "doc.text",
                                       {area.height() * 0.8, QFont::Medium, Colors::white(0.7)},
                                       painter->device()->devicePixelRatio());
    // The sheet's size in pixels is divided by its device pixel ratio, so that it is centred in
    // the painter's own units.
    QRectF place({}, sheet.deviceIndependentSize());
    place.moveCenter(QRectF(area).center());
    painter->drawImage(place, sheet);
}

} // namespace vebo
