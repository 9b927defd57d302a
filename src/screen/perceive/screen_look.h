#pragma once

#include <variant>

#include "platform/screen_capture.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/ui_map.h"

namespace vebo {

/// What a model aims at: an element by its number, or a point in thousandths of the display.
using ComputerTarget = std::variant<int, QPointF>;

/// Across and up or down, from edge to edge
double distance(const QRectF &one, const QRectF &other);

/// All that a model may point at on one display, numbered.
struct ScreenLook {
    QRectF display;
    QString app; ///< the name of the program in front
    std::optional<QString> page;
    QList<UIControl> elements;
    QList<UIControl> shown;         ///< also those for which the list has no room
    QList<TextBox> text;            ///< all that can be read, also on controls
    QList<ScreenLayer> layers = {}; ///< in which that stands

    /// Those that are on the display in reading order, 120 at most, and then the items of closed
    /// menus. Text that a control covers is left out.
    static QList<UIControl> merge(const QList<UIControl> &controls, const QList<TextBox> &text,
                                  const QRectF &display);

    const UIControl *element(const ComputerTarget &target) const;
    /// What the target is, or what lies under it: a control, or else a text, which has no element.
    std::optional<UIControl> control(const ComputerTarget &target) const;
    /// The same, or what its program tells nothing of, without a name.
    UIControl thingAt(const ComputerTarget &target) const;
    /// The one that the node describes or is a part of, or else its name alone; nothing for none.
    std::optional<UIControl> control(const UINode *node) const;
    /// Its name, or what stands beside it; empty where nothing is.
    QString label(const ComputerTarget &target) const;
    /// What it is besides its name: what lies over it unseen, or what it shows in so many words.
    QString shownOn(const UIControl &control) const;
    /// What it is for: the text of its window before it, or else after or above it.
    QString beside(const UIControl &control, bool mayBeAbove = true) const;
    /// Whether the line belongs to another control of the same name and size beside this one, such
    /// as the "Buy" of another ware: it is nearer to that. What stands below them is for all.
    bool isOfAnother(const UIControl &control, const TextBox &line) const;
    /// What can be read in the window, and where `place` is, which may be its open menu.
    QList<TextBox> textIn(const AppWindow &window, const QPointF &place) const;
    /// The smallest control there
    std::optional<UIControl> around(const QPointF &place) const;
    /// On the screen; nothing for what isn't shown.
    std::optional<QPointF> point(const ComputerTarget &target) const;
    /// Beside the lists and sliders of its column: one that comes under the pointer while the wheel
    /// moves the page would be turned. Nothing where the window has no room for that and one lies
    /// there now.
    std::optional<QPointF> placeToScroll(QPointF place, const QRectF &window) const;

    QString describe(Language language) const {
        return UIMap{app, elements}.describe(display, language);
    }
};

} // namespace vebo
