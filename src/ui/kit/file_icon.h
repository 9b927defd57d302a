#pragma once

#include <QIcon>
#include <QQuickPaintedItem>

namespace vebo {

/// The icon of a file's kind, or of the application that a desktop entry stands for.
class FileIcon : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString path READ path WRITE setPath)

public:
    const QString &path() const { return path_; }
    void setPath(const QString &path);

private:
    void paint(QPainter *painter) override;

    QString path_;
    QIcon icon_;
};

} // namespace vebo
