#pragma once

#include "base/clock.h"
#include "screen/operate/field_entry.h"
#include "screen/perceive/ui_map.h"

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
        std::optional<UIControl> control; ///< as its program describes it
    };
    std::optional<Click> lastClick; ///< nothing once the keyboard may have moved on

    QString takeRemark() { return entry_.takeRemark(); }

private:
    Task<Result<>> mayType();
    Task<Result<>> beginLine();
    std::optional<QPointF> placeClicked() const;
    Result<> takesText() const;
    Task<Result<QString>> typeAtSight(QString text); ///< gives what is left to type
    Task<Result<>> typeKeyByKey(QString text);
    Task<bool> isStillThere();

    Clock &clock_;
    Perception &eyes_;
    Desktop &desktop_;
    ActionGate &gate_;
    FieldEntry entry_;
    bool mayReplaceLines_ = false; ///< and with them the one that has the keyboard
    milliseconds pasteEnd_{};      ///< until then the clipboard may hold what was pasted
};

} // namespace vebo
