#pragma once

#include <QImage>
#include <QQuickPaintedItem>

namespace vebo {

/// A text for the camera of a phone.
class QRCode : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString text READ text WRITE setText)

public:
    using QQuickPaintedItem::QQuickPaintedItem;

    /// One pixel for each module, with the white border without which it can't be read on black.
    /// Null for a text that is too long.
    static QImage image(const QString &text);

    const QString &text() const { return text_; }
    void setText(const QString &text);

private:
    void paint(QPainter *painter) override;

    QString text_;
};

} // namespace vebo
