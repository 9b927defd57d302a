#pragma once

#include "screen/perceive/running_apps.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

/// Finds the controls of other programs.
class UIScanner {
public:
    UIScanner(Desktop &desktop, const RunningApps &apps);

    /// Of the front program, unless another one is given; nothing when there is none. A program
    /// that hangs or tells nothing has few controls or none.
    Task<std::optional<UIScan>> scan(QRectF display, QString question,
                                     std::optional<RunningApp> app = {});

    /// Where the element is now; nothing while it isn't shown.
    Task<std::optional<QRectF>> frame(UIElement element);

    /// The item at the end of these titles, starting from one of `UIScan::menuBar`.
    static std::optional<UIElement> menuElement(const UINode &menu, const QStringList &path);

private:
    Task<> removeHiddenPages(std::vector<UINode> &windows, QRectF display);

    Desktop &desktop_;
    const RunningApps &apps_;
};

} // namespace vebo
