#pragma once

#include <QList>

#include "platform/ui_node.h"

/// The numbers and notations of the protocol, in Vebo's words.
namespace vebo::AtSpi {

enum class State {
    active = 1,
    checked = 4,
    editable = 7,
    focusable = 11,
    focused = 12,
    multiLine = 17,
    pressed = 20,
    selectable = 22,
    selected = 23,
    sensitive = 24,
    showing = 25,
    visible = 30,
    isDefault = 39,
};

struct States {
    quint64 bits = 0;

    static States of(const QList<quint32> &words) {
        return {words.value(0) | quint64(words.value(1)) << 32};
    }
    bool has(State state) const { return bits >> int(state) & 1; }
    /// Some nodes round a page have no states, and those inside them only some. They are as visible
    /// as their parent.
    bool areVague(bool isParentVague) const {
        return bits == 0 || (isParentVague && !has(State::showing) && !has(State::visible));
    }
};

/// The argument that asks for places on the screen, not in the window.
constexpr quint32 onScreen = 0;

/// Never ask for more at once: a spreadsheet has two thousand million, and would hang.
constexpr int mostChildren = 400;

/// Where a node stands.
enum class Within { window, menuBar, page };

/// By its number: the names of roles are translated, and differ between toolkits.
UINode::Role roleOf(quint32 number, States states, Within within);

/// Whether its own text may stand between its children, as that of a paragraph round its links.
bool isParagraph(quint32 number);

/// Programs give what has no place no size, or put it at the end of all numbers.
bool isPlace(const QRect &extents);

/// From the points in which `described` is given to those in which the same area is `real`.
QTransform fitting(const QRect &described, const QRect &real);

/// A control's name as the user reads it. GTK 4 doubles it and marks the letter that chooses it:
/// "_Add Clock Add Clock"; and it names what has no name after its class, "GtkButton".
QString nameFrom(const QString &told, bool isOfGtk4);

/// "Ctrl+S" out of "s;<Alt>f:s;<Primary>s", and out of "Ctrl+S"; "Alt+S" out of a button's
/// "<Alt>s". An `isItem` is one in a menu.
QString shortcutOf(const QString &keyBinding, bool isItem);

} // namespace vebo::AtSpi
