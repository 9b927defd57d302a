/*
 * Picks the clipboard forms that suit the program about to receive a drawing, then produces them.
 * `target` sorts the program by its name and window title, and `content` turns that choice into
 * MIME types with their bytes. Excalidraw gets JSON made from the parsed art, while the other
 * targets get pictures rendered from the SVG text by `draw`.
 */
#include "screen/draw/art_paste.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QSvgRenderer>

#include "screen/draw/excalidraw_clipboard.h"

namespace vebo::ArtPaste {

namespace {

/// On a transparent square, whose side is `size`.
void draw(const ArtWork &work, QPaintDevice &device, double size) {
    QPainter painter(&device);
    painter.setRenderHint(QPainter::Antialiasing);
    QSvgRenderer(work.svg.toUtf8()).render(&painter, work.art.into(size).mapRect(work.art.viewBox));
}

QByteArray png(const ArtWork &work, double size, double scale) {
    // A side of 280 points at a ratio of 1.5 gives 420 pixels; a fraction is cut off.
    const int pixels = int(size * scale);
    QImage picture(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    draw(work, picture, size * scale);
    QBuffer buffer;
    picture.save(&buffer, "PNG", 80); // packing it tighter takes twice as long
    return buffer.data();
}

QByteArray pdf(const ArtWork &work, double size) {
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    // At 72 dots per inch a device unit is one point, so `size` serves both the page and the
    // drawing.
    writer.setResolution(72);
    writer.setPageLayout({QPageSize({size, size}, QPageSize::Point, {}, QPageSize::ExactMatch),
                          QPageLayout::Portrait,
                          {}});
    draw(work, writer, size);
    // The painter in `draw` has ended by now, which completes the PDF in the buffer.
    return buffer.data();
}

} // namespace

Target target(const QString &app, const QString &title) {
    const auto isIn = [](const QString &text, const char *name) {
        return text.contains(name, Qt::CaseInsensitive);
    };
    // Inkscape answers a picture with a dialog. Its title may name any file, also "excalidraw.svg".
    if (isIn(app, "inkscape"))
        return Target::svgText;
    // A title that names both Excalidraw and Figma counts as Excalidraw, because this test comes
    // first.
    if (isIn(app, "excalidraw") || isIn(title, "excalidraw"))
        return Target::excalidraw;
    if (isIn(app, "figma") || isIn(title, "figma") || isIn(title, "tldraw"))
        return Target::svgText;
    return Target::image;
}

TextBridge::Content content(const ArtWork &work, Target target, const QDateTime &now,
                            const Size &size) {
    if (target == Target::excalidraw)
        return {{"text/plain", ExcalidrawClipboard::json(work.art, size.side, now)}};
    const QByteArray picture = png(work, size.side, size.ratio);
    if (target == Target::svgText)
        return {{"text/plain", work.svg.toUtf8()},
                {"image/svg+xml", work.svg.toUtf8()},
                {"image/png", picture}};
    // GIMP shows nothing when SVG stands beside these.
    return {{"application/pdf", pdf(work, size.side)}, {"image/png", picture}};
}

} // namespace vebo::ArtPaste
