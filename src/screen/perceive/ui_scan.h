#pragma once

#include <QMap>

#include "platform/screen_capture.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/ui_map.h"

namespace vebo {

/// The controls of a program that matter to a question.
struct UIScan {
    UIMap map;
    QList<UIControl> shown;        ///< all that can be seen, whatever the question
    QMap<QString, UINode> menuBar; ///< each menu by its title, with its items
    std::optional<QString> page;   ///< the title and the address of the web page in front

    /// Two controls of one window in one place, of which neither is a part of the other.
    struct Overlap {
        UIControl upper, lower; ///< as their program draws most of them
    };
    QList<Overlap> overlaps;

    /// Out of all that the program's windows show, the front one first. What lies on them covers
    /// it.
    static UIScan of(const std::vector<UINode> &windows, const QList<ScreenLayer> &layers,
                     const QRectF &display, const QString &question);

    /// Leaves out what another control covers: words that can be read there are those of the one
    /// that is seen. No program tells that of what it draws within its own window.
    void removeCovered(const QList<TextBox> &read);

    /// The item at the end of these titles, open or not.
    std::optional<UIElement> menuItem(const QStringList &path) const;

    /// By which a control with a name of its own is listed.
    static QString label(const QString &name);
};

} // namespace vebo
