#pragma once

#include <optional>

#include <QRectF>
#include <QSet>
#include <QStringList>

#include "base/text.h"
#include "platform/ui_node.h"

namespace vebo {

/// Something that a user could point at in another program.
struct UIControl {
    /// A text is a line that belongs to no control.
    enum class Kind {
        button,
        field,
        menu,
        menuItem,
        tab,
        checkbox,
        link,
        row,
        slider,
        popup,
        text
    };

    int id = 0; ///< by which a model names it
    Kind kind = Kind::button;
    QString label;               ///< a field may have none
    std::optional<QRectF> frame; ///< nothing in a closed menu
    QStringList menuPath;        ///< of a menu item: from the menu's title down to its own
    bool enabled = true;
    QString shortcut; ///< "Ctrl+S"
    UIElement element = {};
    bool isOn = false;       ///< it has a tick or the like, or is a chosen row
    bool isDefault = false;  ///< Return in a field presses it
    bool isReadOnly = false; ///< a field that only shows a text
    bool mayAct = false;     ///< a click may do anything, whatever its kind promises
    QString link = {};       ///< the address behind it
    QString cover = {};      ///< the name of what lies over it and can't be seen

    /// Whether the wheel may set its value, as that of a list or a number
    bool isTurned() const {
        constexpr double twoLines = 60; // points
        return frame && (kind == Kind::popup || kind == Kind::slider ||
                         (kind == Kind::field && frame->height() < twoLines));
    }

    bool operator==(const UIControl &) const = default;
};

/// As a model reads it: "menu item".
QString kindName(UIControl::Kind kind);

/// The numbered controls of one program, and which of them some words mean.
struct UIMap {
    QString app;
    QList<UIControl> controls;

    /// For a model, a line for each: "[4] button “Save” Ctrl+S @500,500 (disabled)".
    QString describe(const QRectF &display, Language language) const;

    std::optional<UIControl> control(int id) const;
    /// The one whose label is most like the text.
    std::optional<UIControl> bestMatch(const QString &text) const;
    /// The enabled one whose whole label, of two words or more, stands in the text.
    std::optional<UIControl> directMatch(const QString &text) const;
    /// The one whose whole label stands in the text.
    std::optional<UIControl> containedMatch(const QString &text) const;
    /// The controls that the text names in quotation marks, in its order.
    QList<UIControl> quoted(const QString &text) const;
    /// What a model meant. The label wins when the number is that of something quite different.
    std::optional<UIControl> resolve(std::optional<int> id,
                                     const std::optional<QString> &label) const;

    /// Whether the text names something that the program can do: a control, or an item of a menu
    /// with or without that. Rows and links are what it shows.
    bool hasCommand(const QString &text) const;

    /// The beginnings of the words that mean something: "Salva" and "salvataggio" have the same.
    static QSet<QString> stems(const QString &text);
    static bool share(const QString &one, const QString &other) {
        return stems(one).intersects(stems(other));
    }
    /// The positions of the menu items that fit the question, the best first.
    static QList<qsizetype> rankMenu(const QList<QStringList> &paths, const QString &question,
                                     qsizetype limit);
};

} // namespace vebo
