/*
 * Finds the icon in `setPath` and keeps it, so that `paint` only draws. A path is judged by its
 * ending: desktop entries get the application's icon, others that of their file type, and a null
 * icon is replaced by a symbol.
 */
#pragma once

#include <QMimeDatabase>
#include <QQuickPaintedItem>

#include "platform/app_icon.h"
#include "ui/kit/colors.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo {

/// The icon of a file's kind, or of the application that a desktop entry stands for.
class FileIcon : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString path READ path WRITE setPath)

public:
    const QString &path() const { return path_; }
    void setPath(const QString &path) {
        // The new path is stored first, since `isApplication` below reads `path_`.
        if (std::exchange(path_, path) == path)
            return;
        icon_ = isApplication() ? appIcon(path) : typeIcon(path);
        update();
    }

private:
    bool isApplication() const { return path_.endsWith(".desktop"); }

    static QIcon typeIcon(const QString &path) {
        const QMimeType type = QMimeDatabase().mimeTypeForFile(path, QMimeDatabase::MatchExtension);
        // The type's own icon, else the broader one, else a null icon, which `paint` checks for.
        return QIcon::fromTheme(type.iconName(), QIcon::fromTheme(type.genericIconName()));
    }

    void paint(QPainter *painter) override {
        const QRect area = boundingRect().toAlignedRect();
        if (!icon_.isNull())
            return icon_.paint(painter, area);
        // Not every desktop has icons.
        drawSymbol(*painter, isApplication() ? "arrow.up.forward.app" : "doc.text",
                   {area.height() * 0.8, QFont::Medium, Colors::white(0.7)}, QRectF(area).center());
    }

    QString path_;
    QIcon icon_;
};

} // namespace vebo
