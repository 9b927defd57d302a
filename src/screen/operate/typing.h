#pragma once

#include "base/clock.h"
#include "screen/operate/keyboard_focus.h"

namespace vebo {

class ActionGate;
struct Desktop;

/// Writes where the keyboard is. Nothing goes where it would be lost, press something or be a
/// password.
class Typing {
public:
    Typing(Clock &clock, Perception &eyes, ActionGate &gate);

    Task<Result<>> type(QString text);
    Task<Result<>> press(QKeyCombination keys);
    Task<Result<>> leaveMenus();

    KeyboardFocus focus;    ///< as it was when the action began
    bool isLineNew = false; ///< what it holds goes when something is written there

    struct Click {
        quint32 window = 0;
        QPointF place;
    };
    std::optional<Click> lastClick; ///< nothing once the keyboard may have moved on
    bool hasCalledMenu = false;     ///< by a right click: not every program tells of its menus

private:
    Task<Result<>> mayType();
    Task<Result<>> beginLine(QString text);
    std::optional<QPointF> placeClicked() const;
    Result<> takesText() const;
    Task<Result<>> typeKeyByKey(QString text);
    /// Call it before the Return or Tab that ends the text.
    Task<Result<>> completeEntry(QString text);
    Task<bool> isStillThere();

    Clock &clock_;
    Perception &eyes_;
    Desktop &desktop_;
    ActionGate &gate_;
    milliseconds pasteEnd_{}; ///< until then the clipboard may hold what was pasted
};

} // namespace vebo
