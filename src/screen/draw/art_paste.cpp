#include "screen/draw/art_paste.h"

#include "screen/draw/art_renderer.h"
#include "screen/draw/excalidraw_clipboard.h"

namespace vebo::ArtPaste {

Target target(const QString &app, const QString &title) {
    const auto isIn = [](const QString &text, const char *name) {
        return text.contains(name, Qt::CaseInsensitive);
    };
    // Inkscape answers a picture with a dialog. Its title may name any file, also "excalidraw.svg".
    if (isIn(app, "inkscape"))
        return Target::svgText;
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
    const QByteArray png = ArtRenderer::png(work, size.side, size.ratio);
    if (target == Target::svgText)
        return {{"text/plain", work.svg.toUtf8()},
                {"image/svg+xml", work.svg.toUtf8()},
                {"image/png", png}};
    // GIMP shows nothing when SVG stands beside these.
    return {{"application/pdf", ArtRenderer::pdf(work, size.side)}, {"image/png", png}};
}

} // namespace vebo::ArtPaste
