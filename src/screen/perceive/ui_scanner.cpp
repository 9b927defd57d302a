/*
 * Reads the windows of a program through the accessibility interface and has `UIScan::of` make a
 * list of controls from them on another thread. A picture of the screen is taken only when the
 * trees may hold hidden pages, which are removed before that step.
 */
#include "screen/perceive/ui_scanner.h"

#include "base/worker.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/hidden_pages.h"

namespace vebo {

// Keeps references, so both objects must outlive the scanner.
UIScanner::UIScanner(Desktop &desktop, const RunningApps &apps)
    : desktop_(desktop)
    , apps_(apps) {}

Task<std::optional<UIScan>> UIScanner::scan(QRectF display, QString question,
                                            std::optional<RunningApp> app) {
    if (!app)
        app = apps_.front();
    if (!app)
        co_return std::nullopt;
    // The cut to four comes before the test against the display, so windows that lie elsewhere use
    // up places.
    QList<AppWindow> windows = app->windows.mid(0, 4);
    windows.removeIf([&](const AppWindow &window) { return !window.frame.intersects(display); });
    const QList<ScreenLayer> layers = desktop_.capture->layers();
    auto nodes = co_await desktop_.accessibility->read(windows, {.withClosedMenus = true});
    if (HiddenPages::mayBeIn(nodes))
        co_await removeHiddenPages(nodes, display);
    UIScan found = co_await inThread([nodes = std::move(nodes), layers, display, question] {
        return UIScan::of(nodes, layers, display, question);
    });
    found.map.app = app->name;
    co_return found;
}

Task<> UIScanner::removeHiddenPages(std::vector<UINode> &windows, QRectF display) {
    const Result<QImage> picture = co_await desktop_.capture->grab(display);
    // Without a picture the windows stay as they were read.
    if (!picture)
        co_return;
    const auto text = co_await desktop_.textRecognizer->read(*picture, display);
    HiddenPages::remove(windows, text.value_or(QList<TextBox>()));
}

Task<std::optional<QRectF>> UIScanner::frame(UIElement element) {
    const auto place = co_await desktop_.accessibility->frame(element);
    co_return place && place->width() > 1 && place->height() > 1 ? place : std::nullopt;
}

// Unlike for `UIScan::menuItem`, the path leaves out the menu's own title: from “File”, “Export”
// and “PDF” lead to the item.
std::optional<UIElement> UIScanner::menuElement(const UINode &menu, const QStringList &path) {
    if (path.isEmpty())
        return menu.element;
    const auto item = std::ranges::find(menu.children, path.first(), &UINode::name);
    return item == menu.children.end() ? std::nullopt : menuElement(*item, path.mid(1));
}

} // namespace vebo
