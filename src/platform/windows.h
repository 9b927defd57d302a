#pragma once

#include <QRectF>
#include <QStringList>

#include "base/clock.h"
#include "base/error.h"
#include "model/deeds/values.h"
#include "platform/applications.h"

namespace vebo {

struct AppEntry;

struct AppWindow {
    quint32 id = 0;
    QStringList classes;   ///< by which its application is known
    bool isVisible = true; ///< neither minimized nor on another workspace
    QString title;
    QRectF frame;          ///< without what the window manager draws round it
    qint64 processID = 0;  ///< 0 when it doesn't tell
    bool isDialog = false; ///< of another window

    bool operator==(const AppWindow &) const = default;
};

/// Whether it is one of the program's windows.
inline bool isWindowOf(const AppWindow &window, const AppEntry &app) {
    return std::ranges::any_of(window.classes, [&](const QString &name) {
        return app.windowClasses.contains(name, Qt::CaseInsensitive);
    });
}
inline bool isOfSameProgram(const AppWindow &one, const AppWindow &other) {
    return one.processID == other.processID && (one.processID || one.classes == other.classes);
}

/// The windows of other programs.
class Windows {
public:
    static std::unique_ptr<Windows> ofSystem(Clock &clock);

    virtual ~Windows() = default;

    /// The one that the user works in first, then downwards.
    virtual QList<AppWindow> list() = 0;
    /// The one with the keyboard, and the one that a click there would reach: also a panel or the
    /// desktop, which the list leaves out. A menu counts as its program's window.
    virtual std::optional<AppWindow> active() = 0;
    virtual std::optional<AppWindow> at(QPointF point) = 0;
    /// Whether a key, or a click, would go to Vebo itself now.
    virtual bool ownHasKeyboard() = 0;
    virtual bool ownHasPointer() = 0;

    /// Brings it to the front, and waits until it has the keyboard.
    virtual Task<Result<>> activate(quint32 window) = 0;
    /// Asks it to close: it may want to save something first.
    virtual void close(quint32 window) = 0;
    /// Error::Code::notFound: there is no other screen.
    virtual Task<Result<>> arrange(quint32 window, WindowAction action) = 0;
};

} // namespace vebo
