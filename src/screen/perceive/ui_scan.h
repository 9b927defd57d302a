#pragma once

#include <QMap>

#include "platform/screen_capture.h"
#include "screen/perceive/ui_map.h"

namespace vebo {

/// The controls of a program that matter to a question.
struct UIScan {
    UIMap map;
    QList<UIControl> shown;        ///< all that can be seen, whatever the question
    QMap<QString, UINode> menuBar; ///< each menu by its title, with its items
    std::optional<QString> page;   ///< the title and the address of the web page in front

    /// Out of all that the program's windows show, the front one first. What lies on them covers
    /// it.
    static UIScan of(const std::vector<UINode> &windows, const QList<ScreenLayer> &layers,
                     const QRectF &display, const QString &question);

    /// By which a control with a name of its own is listed.
    static QString label(const QString &name);
};

} // namespace vebo
