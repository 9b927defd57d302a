#pragma once

#include <memory>

#include <QPoint>
#include <QString>

namespace vebo {

/// Somebody at the mouse and keyboard of the private desktop, who also has a program of their own
/// open: one plain window that covers the whole screen and has the keyboard. All of it goes over an
/// X connection of its own, as with any other program.
class DesktopUser {
public:
    DesktopUser();
    ~DesktopUser();

    void moveTo(QPoint pixel);
    void click(QPoint pixel);
    /// Moves the real mouse; the two above post as programs do.
    void pushMouse(QPoint by);
    void turnWheel();
    /// Gives the keyboard back to their own program, as a window manager does after a click on it.
    void goBackToWork();
    /// Their program takes all keys for as long as it runs, as a locker does.
    void grabKeyboard();
    /// As in the desktop's settings; programs that start later follow each change of it.
    void setScale(int scale);
    /// From then on nobody mixes transparent windows with what lies beneath.
    void endCompositor();

    /// The colour on the screen there, as 0xRRGGBB.
    unsigned colorAt(QPoint pixel);
    static constexpr unsigned ownColor = 0x8090A0;
    void type(const QString &letters); ///< small letters only

    /// Keys by their names in X, such as "Control_L" and "space".
    void hold(const char *key);
    void letGo(const char *key);
    void press(const QList<const char *> &keys); ///< all at once, in this order

    /// What their own program has got since the last time, such as "click" and "a".
    QStringList received();

private:
    struct Connection;
    std::unique_ptr<Connection> x_;
};

} // namespace vebo
