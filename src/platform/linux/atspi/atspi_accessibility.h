#pragma once

#include "platform/accessibility.h"

namespace vebo {

/// Each call runs in a thread of its own, and nothing is connected before the first.
class AtSpiAccessibility : public Accessibility {
public:
    /// Tells the desktop that somebody reads controls: programs describe them only then.
    AtSpiAccessibility();

    Task<std::vector<UINode>> read(QList<AppWindow> windows, Scope scope) override;
    Task<std::optional<std::vector<UINode>>> focused(AppWindow window) override;
    Task<std::optional<Marked>> marked(AppWindow window) override;
    Task<std::optional<QString>> content(UIElement field) override;
    Task<std::optional<QString>> beforeCursor(UIElement field) override;
    Task<std::optional<QString>> cursorLine(UIElement terminal) override;
    Task<std::optional<UINode>> now(UIElement element) override;
    Task<bool> focus(UIElement field) override;
    Task<bool> mark(UIElement field, QString text) override;

private:
    TaskGroup enabling_;
};

} // namespace vebo
