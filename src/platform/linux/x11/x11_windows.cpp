#include "platform/windows.h"

#include <QGuiApplication>

#include "base/clock.h"
#include "platform/linux/x11/window_placement.h"
#include "platform/linux/x11/window_stack.h"
#include "platform/linux/x11/x11.h"
#include "platform/linux/x11/x11_points.h"

namespace vebo {

namespace {

using X11::fromUser;

bool isOrdinary(xcb_window_t window) {
    return !X11::isOwn(window) &&
           !X11::lists(window, "_NET_WM_WINDOW_TYPE", "_NET_WM_WINDOW_TYPE_DESKTOP") &&
           !X11::lists(window, "_NET_WM_WINDOW_TYPE", "_NET_WM_WINDOW_TYPE_DOCK");
}

bool isVisible(xcb_window_t window) {
    const quint32 everywhere = 0xFFFFFFFF;
    const quint32 workspace = X11::numbers(window, "_NET_WM_DESKTOP").value(0, everywhere);
    const quint32 shown = X11::numbers(X11::root(), "_NET_CURRENT_DESKTOP").value(0);
    return (workspace == everywhere || workspace == shown) &&
           !X11::lists(window, "_NET_WM_STATE", "_NET_WM_STATE_HIDDEN");
}

QString title(xcb_window_t window) {
    const QByteArray modern = X11::text(window, "_NET_WM_NAME");
    return modern.isEmpty() ? QString::fromLatin1(X11::text(window, "WM_NAME"))
                            : QString::fromUtf8(modern);
}

bool isDialog(xcb_window_t window) {
    return X11::numbers(window, "WM_TRANSIENT_FOR").value(0) != XCB_NONE ||
           X11::lists(window, "_NET_WM_WINDOW_TYPE", "_NET_WM_WINDOW_TYPE_DIALOG");
}

AppWindow described(xcb_window_t window) {
    const auto classes = X11::text(window, "WM_CLASS").split('\0');
    return {.id = window,
            .classes = {classes.value(0), classes.value(1)},
            .isVisible = isVisible(window),
            .title = title(window),
            .frame = X11::toPoints(WindowPlacement::place(window)),
            .processID = X11::numbers(window, "_NET_WM_PID").value(0),
            .isDialog = isDialog(window)};
}

/// Itself or something inside it.
bool hasKeyboard(xcb_window_t window) {
    xcb_window_t inner = X11::focus();
    while (inner != window) {
        const auto tree =
            X11::reply(xcb_query_tree_reply, xcb_query_tree(X11::connection(), inner));
        if (!tree)
            return false;
        inner = tree->parent;
    }
    return true;
}

constexpr quint32 iconic = 3; // a window's state: minimized

enum class StateChange : quint32 { remove, add, toggle };

void changeState(quint32 window, StateChange change, const char *state, const char *other = "") {
    X11::ask(window, "_NET_WM_STATE",
             {quint32(change), X11::atom(state), *other ? X11::atom(other) : 0, fromUser});
}

bool fillsScreen(quint32 window) {
    const auto states = X11::numbers(window, "_NET_WM_STATE");
    return states.contains(X11::atom("_NET_WM_STATE_MAXIMIZED_VERT")) ||
           states.contains(X11::atom("_NET_WM_STATE_MAXIMIZED_HORZ")) ||
           states.contains(X11::atom("_NET_WM_STATE_FULLSCREEN"));
}

/// Asks the window manager, which moves and closes windows for others by a common protocol.
class X11Windows : public Windows {
public:
    explicit X11Windows(Clock &clock)
        : clock_(clock) {}

    QList<AppWindow> list() override {
        if (!X11::connection())
            return {};
        auto windows = X11::numbers(X11::root(), "_NET_CLIENT_LIST_STACKING");
        std::ranges::reverse(windows);
        if (const auto active = windows.indexOf(X11::activeWindow()); active > 0)
            windows.move(active, 0);
        QList<AppWindow> result;
        for (const quint32 window : windows)
            if (isOrdinary(window))
                result += described(window);
        return result;
    }

    std::optional<AppWindow> active() override {
        const xcb_window_t window = X11::activeWindow();
        return window && !X11::isOwn(window) ? std::optional(described(window)) : std::nullopt;
    }

    std::optional<AppWindow> at(QPointF point) override {
        const QList<X11::Layer> stack = X11::windowStack();
        const auto top = std::find_if(stack.rbegin(), stack.rend(), [&](const X11::Layer &layer) {
            return !layer.isOwn && X11::inputArea(layer).contains(X11::toPixel(point));
        });
        if (top == stack.rend())
            return std::nullopt;
        if (top->client == top->window) // nobody has framed it, so it may be a menu
            for (const AppWindow &window : list())
                if (X11::isOfSameClient(window.id, top->window) &&
                    !X11::numbers(X11::root(), "_NET_CLIENT_LIST").contains(top->window))
                    return window;
        return described(top->client);
    }

    bool ownHasKeyboard() override { return X11::ownHasKeyboard(); }

    bool ownHasPointer() override { return X11::ownHasPointer(); }

    Task<Result<>> activate(quint32 window) override {
        X11::ask(window, "_NET_ACTIVE_WINDOW", {fromUser, XCB_CURRENT_TIME});
        if (!co_await comesTrue([window] { return hasKeyboard(window); }))
            co_return failure(Error::Code::timedOut, {}, "the window doesn't come to the front");
        co_return Result<>();
    }

    void close(quint32 window) override {
        X11::ask(window, "_NET_CLOSE_WINDOW", {XCB_CURRENT_TIME, fromUser});
    }

    Task<Result<>> arrange(quint32 window, WindowAction action) override {
        switch (action) {
        case WindowAction::maximize:
            changeState(window, StateChange::add, "_NET_WM_STATE_MAXIMIZED_VERT",
                        "_NET_WM_STATE_MAXIMIZED_HORZ");
            co_return Result<>();
        case WindowAction::fullscreen:
            changeState(window, StateChange::toggle, "_NET_WM_STATE_FULLSCREEN");
            co_return Result<>();
        case WindowAction::minimize:
            X11::ask(window, "WM_CHANGE_STATE", {iconic});
            co_return Result<>();
        default:
            break;
        }
        if (QGuiApplication::screens().size() < 2 && action == WindowAction::nextDisplay)
            co_return failure(Error::Code::notFound, {}, "there is only one screen");

        changeState(window, StateChange::remove, "_NET_WM_STATE_MAXIMIZED_VERT",
                    "_NET_WM_STATE_MAXIMIZED_HORZ");
        changeState(window, StateChange::remove, "_NET_WM_STATE_FULLSCREEN");
        co_await comesTrue([window] { return !fillsScreen(window); });
        const QRect destination = WindowPlacement::destination(window, action);
        const QMargins frame = WindowPlacement::frame(window);
        const QRect place = destination - frame;
        WindowPlacement::setPlace(window, place);
        // A window that was as large as the screen may have got its usual frame back only now.
        co_await comesTrue([=] { return WindowPlacement::place(window) == place; });
        if (const QMargins usual = WindowPlacement::frame(window); usual != frame)
            WindowPlacement::setPlace(window, destination - usual);
        co_return Result<>();
    }

private:
    /// Within a second.
    Task<bool> comesTrue(std::function<bool()> condition) {
        const milliseconds end = clock_.uptime() + 1s;
        while (!condition()) {
            if (clock_.uptime() > end)
                co_return false;
            co_await clock_.pause(10ms);
        }
        co_return true;
    }

    Clock &clock_;
};

} // namespace

std::unique_ptr<Windows> Windows::ofSystem(Clock &clock) {
    return std::make_unique<X11Windows>(clock);
}

} // namespace vebo
