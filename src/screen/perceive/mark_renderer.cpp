/*
 * Draws the numbered boxes by which a model can name a control. The picture is shrunk first and
 * drawn on afterwards, so lines and numbers keep their sharpness and size.
 */
#include "screen/perceive/mark_renderer.h"

#include <QPainter>

#include "screen/perceive/screen_shot.h"

namespace vebo::MarkRenderer {

QImage render(const QList<UIControl> &elements, const QImage &picture, const QRectF &display,
              int maxSide) {
    // A side of 2880 with a limit of 1440 gives 0.5. Smaller pictures aren't enlarged.
    const double scale =
        std::min(double(maxSide) / std::max(picture.width(), picture.height()), 1.0);
    QImage marked =
        picture.scaled(picture.size() * scale, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    QFont font("DejaVu Sans Mono", -1, QFont::Bold);
    // A width of 1440 gives 13 pixels, and badges 16 high; below 11 it doesn't go.
    font.setPixelSize(qRound(std::max(marked.width() / 110.0, 11.0)));
    const int badgeHeight = font.pixelSize() + 3;
    const QTransform toPicture = ScreenShot::toPicture(display, marked.size());

    QPainter painter(&marked);
    painter.setFont(font);
    for (const UIControl &element : elements) {
        if (!element.frame)
            continue;
        const QColor color = element.kind == UIControl::Kind::text
                                 ? QColor::fromRgbF(0.1F, 0.45F, 1)
                                 : QColor::fromRgbF(1, 0.15F, 0.4F);
        const QRect box = toPicture.mapRect(*element.frame).toRect();
        painter.setPen(color);
        // Moved out by a pixel, so that the line runs round the element and not over it.
        painter.drawRect(box.adjusted(-1, -1, 0, 0));
        const QString number = QString::number(element.id);
        // At the lower edge the badge is pushed up to stay in the picture.
        const QRect badge(box.left(), std::min(box.top(), marked.height() - badgeHeight),
                          painter.fontMetrics().horizontalAdvance(number) + 6, badgeHeight);
        painter.fillRect(badge, color);
        painter.setPen(Qt::white);
        painter.drawText(badge.left() + 3, badge.top() + badgeHeight - 3, number);
    }
    painter.end();
    return marked;
}

} // namespace vebo::MarkRenderer
