/*
 * Turns a text into a QR code with one pixel for each module and paints it stretched over the
 * item.
 */
#include "ui/settings/qr_code.h"

#include <qrcodegen/qrcodegen.hpp>

#include <QPainter>

namespace vebo {

QImage QRCode::image(const QString &text) try {
    using qrcodegen::QrCode;
    constexpr int border = 4;
    // The lowest level of correction gives the largest modules, and a screen has no stains.
    const QrCode code = QrCode::encodeText(text.toUtf8().constData(), QrCode::Ecc::LOW);
    // The smallest code has 21 modules a side, which gives a picture of 29 pixels.
    const int side = code.getSize() + 2 * border;
    QImage picture(side, side, QImage::Format_RGB32);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            picture.setPixelColor(x, y,
                                  code.getModule(x - border, y - border) ? Qt::black : Qt::white);
    return picture;
} catch (const qrcodegen::data_too_long &) {
    return {};
}

// Setting the same text again asks for no repaint.
void QRCode::setText(const QString &text) {
    if (std::exchange(text_, text) != text)
        update();
}

void QRCode::paint(QPainter *painter) {
    // Smoothing would blur the edges of the enlarged modules.
    painter->setRenderHint(QPainter::SmoothPixmapTransform, false);
    painter->drawImage(boundingRect(), image(text_));
}

} // namespace vebo
