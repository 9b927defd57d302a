#pragma once

#include <QMap>

#include "platform/ui_node.h"
#include "screen/perceive/ui_map.h"

namespace vebo {

/// The controls of a program that matter to a question, and what stands behind their numbers.
struct UIScan {
    UIMap map;
    QMap<int, UIElement> elements;
    QMap<QString, UINode> menuBar; ///< each menu by its title, with its items
    std::optional<QString> page;   ///< the title and the address of the web page in front

    /// Out of all that the program's windows show, the front one first.
    static UIScan of(const std::vector<UINode> &windows, const QRectF &display,
                     const QString &question);
};

} // namespace vebo
