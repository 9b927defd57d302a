#pragma once

#include <QTransform>

#include "platform/accessibility.h"
#include "platform/linux/atspi/atspi_calls.h"

namespace vebo::AtSpi {

/// A window as the X server knows it.
struct ServerWindow {
    quint32 number = 0;
    qint64 processID = 0;
    QString title;
    /// In pixels: itself, with its frame, without its shadow. Toolkits differ in which they mean.
    QList<QRect> outlines;
    QTransform toPoints;
    QList<QRect> popUps; ///< in pixels: the program's menus and the like that are open
};

/// A program that describes itself.
struct Program {
    enum class Toolkit { other, gtk3, gtk4, chromium };
    struct Window {
        Object object;
        QTransform toScreen;
        quint32 number = 0; ///< the X server's; 0 for what has popped up
    };

    Toolkit toolkit = Toolkit::other;
    QList<Window> windows;
    QList<Window> popUps;
    /// On the screen. GTK 4 describes them inside the window, with places of their own.
    QList<QRectF> popUpPlaces;

    /// The one that has these windows, with those of them that it describes. Chromium describes its
    /// pages only once it has been asked, so the first call for it takes a moment.
    static Program find(const QList<ServerWindow> &wanted);
};

/// See Accessibility::read, focused, marked and markedText.
std::vector<UINode> readTree(const Program &program, const Accessibility::Scope &scope);
std::optional<std::vector<UINode>> findFocused(const Program &program);
std::optional<Accessibility::Marked> findMarked(const Program &program);
QString findMarkedText(const Program &program);

} // namespace vebo::AtSpi
