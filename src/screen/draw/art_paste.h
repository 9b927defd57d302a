#pragma once

#include <QDateTime>

#include "platform/text_bridge.h"
#include "screen/draw/svg_art.h"

/// The form in which a program takes a drawing from the clipboard.
namespace vebo::ArtPaste {

enum class Target { excalidraw, svgText, image };

/// By any of the program's names, and by its window's title: some programs live in a browser.
Target target(const QString &app, const QString &title);

/// How large it is in the program: in points, and the pixels of each.
struct Size {
    double side = ArtWork::side;
    double ratio = 1;
};

/// It takes a moment, and may run in any thread.
TextBridge::Content content(const ArtWork &work, Target target, const QDateTime &now,
                            const Size &size = {});

} // namespace vebo::ArtPaste
