#pragma once

#include "screen/perceive/running_apps.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

/// Finds the controls of other programs, and opens their menus.
class UIScanner {
public:
    UIScanner(Desktop &desktop, const RunningApps &apps);

    /// Of the front program, unless another one is given; nothing when there is none. A program
    /// that hangs or tells nothing has few controls or none.
    Task<std::optional<UIScan>> scan(QRectF display, QString question,
                                     std::optional<RunningApp> app = {});

    /// Where the element is now; nothing while it isn't shown.
    Task<std::optional<QRectF>> frame(UIElement element);
    /// Opens a menu, chooses an item, or gives a field the keyboard. Other kinds need a real click.
    Task<bool> press(UIElement element, UIControl::Kind kind);

    /// The item at the end of these titles, starting from one of `UIScan::menuBar`.
    static std::optional<UIElement> menuElement(const UINode &menu, const QStringList &path);

private:
    Desktop &desktop_;
    const RunningApps &apps_;
};

} // namespace vebo
