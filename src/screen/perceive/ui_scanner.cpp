#include "screen/perceive/ui_scanner.h"

#include "base/worker.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"

namespace vebo {

UIScanner::UIScanner(Desktop &desktop, const RunningApps &apps)
    : desktop_(desktop)
    , apps_(apps) {}

Task<std::optional<UIScan>> UIScanner::scan(QRectF display, QString question,
                                            std::optional<RunningApp> app) {
    if (!app)
        app = apps_.front();
    if (!app)
        co_return std::nullopt;
    QList<AppWindow> windows = app->windows.mid(0, 4);
    windows.removeIf([&](const AppWindow &window) { return !window.frame.intersects(display); });
    auto nodes = co_await desktop_.accessibility->read(windows, {.withClosedMenus = true});
    UIScan found = co_await inThread([nodes = std::move(nodes), display, question] {
        return UIScan::of(nodes, display, question);
    });
    found.map.app = app->name;
    co_return found;
}

Task<std::optional<QRectF>> UIScanner::frame(UIElement element) {
    const auto place = co_await desktop_.accessibility->frame(element);
    co_return place && place->width() > 1 && place->height() > 1 ? place : std::nullopt;
}

Task<bool> UIScanner::press(UIElement element, UIControl::Kind kind) {
    if (kind == UIControl::Kind::field)
        return desktop_.accessibility->focus(element);
    if (kind == UIControl::Kind::menu || kind == UIControl::Kind::menuItem)
        return desktop_.accessibility->choose(element);
    return ready(false);
}

std::optional<UIElement> UIScanner::menuElement(const UINode &menu, const QStringList &path) {
    if (path.isEmpty())
        return menu.element;
    const auto item = std::ranges::find(menu.children, path.first(), &UINode::name);
    return item == menu.children.end() ? std::nullopt : menuElement(*item, path.mid(1));
}

} // namespace vebo
