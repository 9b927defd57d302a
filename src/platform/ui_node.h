#pragma once

#include <functional>
#include <optional>
#include <vector>

#include <QRectF>
#include <QString>
#include <QTransform>

namespace vebo {

/// Something live in another program's window, for as long as that program keeps it.
struct UIElement {
    QString program;
    QString path;
    QTransform toScreen; ///< from the points in which its program counts
    /// Else what its program calls shown may stand on a page that is hidden.
    bool tellsWhatShows = true;

    bool operator==(const UIElement &other) const {
        return program == other.program && path == other.path;
    }
};

/// A control, a text or a group of them, as its program describes it to screen readers.
struct UINode {
    enum class Role {
        other,
        window,
        menuBar,  ///< its children are the titles of the menus
        menuItem, ///< one that opens a menu has the menu's items as its children
        button,
        popup,
        checkbox,
        tab,
        link,
        field, ///< whatever takes typing; what stands inside it is never read along
        password,
        slider,
        row,
        text,
        toolBar,
        webArea,
        terminal,
        dialog, ///< inside a window: a page may have one
    };

    UIElement element;
    quint32 window = 0; ///< of a window's node: the one that it describes
    Role role = Role::other;
    QString name;                 ///< of a text: all that it says, in a page with its white space
    QString hint;                 ///< its description or placeholder, where it has no name
    std::optional<QRectF> frame;  ///< nothing in a closed menu
    std::optional<QRectF> arrows; ///< beside a number: the buttons that change it
    bool isEnabled = true;
    bool isFocused = false;
    bool isOn = false;      ///< it has a tick or the like, or is a chosen row or tab
    bool isDefault = false; ///< Return in a field presses it
    bool isCell = false;    ///< of a row that may have several
    bool isMultiLine = false;
    bool isReadOnly = false; ///< a field that isn't one, whatever its program or page says
    QString shortcut;        ///< "Ctrl+S", or "Alt+S" of a button with that letter underlined
    QString address;         ///< of a web area
    QString whole;           ///< of the day of a date and the like: the path of their field
    QString link;            ///< the address behind a link, or a button like one
    std::vector<UINode> children;

    /// The first that passes the test, from this one downwards in reading order.
    const UINode *find(const std::function<bool(const UINode &)> &test) const {
        if (test(*this))
            return this;
        for (const UINode &child : children)
            if (const UINode *found = child.find(test))
                return found;
        return nullptr;
    }
};

} // namespace vebo
