/*
 * Opens a plain X11 window over a connection of its own and reports what the window manager and
 * the keyboard send to it. The constructor returns only when the window has the focus, so keys
 * pressed afterwards arrive here. They queue up in the connection until received() empties it.
 */
#include "testing/program_window.h"

#include <stdexcept>

// Last, since they define everyday words as macros.
#include <X11/Xlib.h>
#include <X11/Xutil.h>

namespace vebo {

struct ProgramWindow::Connection {
    Display *display = XOpenDisplay(nullptr);
    Window window = 0;
    Atom deleteWindow = 0;
};

ProgramWindow::ProgramWindow(const char *program)
    : x_(std::make_unique<Connection>()) {
    Display *const display = x_->display;
    if (!display)
        throw std::runtime_error("This test needs the private desktop: src/testing/with-desktop");
    x_->window =
        XCreateSimpleWindow(display, DefaultRootWindow(display), 0, 0, 400, 300, 0, 0, 0xF0F0F0);
    // XClassHint takes writable text, hence the copy, which serves as both name and class.
    std::string name = program;
    XClassHint names{name.data(), name.data()};
    XSetClassHint(display, x_->window, &names);
    // With this protocol the window manager asks the window to close by a message, which
    // received() reports, instead of cutting the connection.
    x_->deleteWindow = XInternAtom(display, "WM_DELETE_WINDOW", False);
    XSetWMProtocols(display, x_->window, &x_->deleteWindow, 1);
    // Must come before mapping, or the first FocusIn could be missed.
    XSelectInput(display, x_->window, KeyPressMask | FocusChangeMask);
    XMapWindow(display, x_->window);
    XEvent focused;
    while (XWindowEvent(display, x_->window, FocusChangeMask, &focused), focused.type != FocusIn) {
    }
}

ProgramWindow::~ProgramWindow() {
    // Closing the connection destroys the window as well.
    XCloseDisplay(x_->display);
}

quint32 ProgramWindow::id() const {
    return quint32(x_->window);
}

QRect ProgramWindow::frame() const {
    Window window = x_->window;
    Window root = 0;
    Window parent = 0;
    while (true) {
        Window *children = nullptr;
        unsigned count = 0;
        XQueryTree(x_->display, window, &root, &parent, &children, &count);
        XFree(children);
        // A frame is a parent put between window and root, so this climbs to the root's own child.
        // Only there do x and y count from the corner of the screen.
        if (parent == root)
            break;
        window = parent;
    }
    XWindowAttributes place;
    XGetWindowAttributes(x_->display, window, &place);
    return {place.x, place.y, place.width, place.height};
}

QStringList ProgramWindow::received() {
    QStringList events;
    // Waits until the server has handled all requests, so that events it has already sent are in
    // the queue.
    XSync(x_->display, False);
    while (XPending(x_->display)) {
        XEvent event;
        XNextEvent(x_->display, &event);
        if (event.type == ClientMessage && Atom(event.xclient.data.l[0]) == x_->deleteWindow)
            events += "close";
        if (event.type != KeyPress)
            continue;
        // Index 0 is the key without Shift, so Ctrl+Shift+T reads "Ctrl+Shift+t".
        const KeySym key = XLookupKeysym(&event.xkey, 0);
        if (IsModifierKey(key))
            continue;
        const unsigned state = event.xkey.state;
        events += QString(state & ControlMask ? "Ctrl+" : "") + (state & Mod1Mask ? "Alt+" : "") +
                  (state & ShiftMask ? "Shift+" : "") + XKeysymToString(key);
    }
    return events;
}

} // namespace vebo
