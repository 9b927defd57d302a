#pragma once

#include <QImage>
#include <QPainter>
#include <QQuickPaintedItem>
#include <qrcodegen/qrcodegen.hpp>

namespace vebo {

/// A text for the camera of a phone.
class QRCode : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString text READ text WRITE setText)

public:
    /// One pixel for each module, with the white border without which it can't be read on black.
    /// Null for a text that is too long.
    static QImage image(const QString &text) try {
        using qrcodegen::QrCode;
        constexpr int border = 4;
        // The lowest level of correction gives the largest modules, and a screen has no stains.
        const QrCode code = QrCode::encodeText(text.toUtf8().constData(), QrCode::Ecc::LOW);
        const int side = code.getSize() + 2 * border;
        QImage picture(side, side, QImage::Format_RGB32);
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                picture.setPixelColor(
                    x, y, code.getModule(x - border, y - border) ? Qt::black : Qt::white);
        return picture;
    } catch (const qrcodegen::data_too_long &) {
        return {};
    }

    const QString &text() const { return text_; }
    void setText(const QString &text) {
        if (std::exchange(text_, text) != text)
            update();
    }

private:
    void paint(QPainter *painter) override {
        painter->setRenderHint(QPainter::SmoothPixmapTransform, false);
        painter->drawImage(boundingRect(), image(text_));
    }

    QString text_;
};

} // namespace vebo
