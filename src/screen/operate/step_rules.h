#pragma once

#include "screen/operate/computer_action.h"
#include "screen/operate/keyboard_focus.h"

namespace vebo {

/// Stands in the text around a step, in the place of what it touches.
inline constexpr char placeInText[] = "►";

/// What is known of a step in another program before it is taken.
struct Step {
    ComputerAction action;
    ScreenLook look;
    RunningApp app; ///< in which it would happen
    KeyboardFocus focus = {};
    QString goal = {};             ///< the user's own words for it
    QString content = {};          ///< of the field with the keyboard, or of the cursor's line
    QString replaced = {};         ///< what is marked and would go
    QString pasted = {};           ///< what has been copied, for the user's eyes alone
    std::optional<bool> isOn = {}; ///< what it turns on or off, if that is known
    QStringList chosen = {};       ///< what is ticked or selected, also out of sight
    QStringList entered = {};      ///< what stands in the fields
    QStringList filledIn = {};     ///< of these, the lines of the form to which it belongs
    QString around = {};           ///< all that can be read there, with a mark in its place
    QString says = {};             ///< what its dialog says of it, or its page near it
    bool isInDialog = false;
    std::optional<QUrl> address = {};          ///< to which it sends a browser
    std::optional<QString> command = {};       ///< that a terminal would get
    QString folder = {};                       ///< in which that would run
    QStringList files = {};                    ///< those that it names and that are there
    QMap<QString, QStringList> shortcuts = {}; ///< what each presses: "Ctrl+S", "Save"
    bool isAnswer = false;                     ///< to what runs in the terminal
    QString danger = {}; ///< that only the user can judge, in a sentence like those of `tell`

    /// In a browser, and not in its dialogs: a page may do anything with a key.
    bool isOnPage() const { return app.isAnyOf({"WebBrowser"}) && !app.frontWindow().isDialog; }
};

/// All that decides about a step. The first row that fits it counts.
enum class StepRule {
    refused, ///< developer tools, and files and scripts in a browser's address
    asked,   ///< the user is asked: it has a `danger`, or tells an address a code from the screen
    moves,   ///< it moves, scrolls, opens a menu or a tab of the program's own, or writes in a
             ///< terminal's line and doesn't send it: it is done
    types,   ///< it types into a field of no web page, and nothing is replaced or sent: it is done
             ///< unless the judge says no; then the user is asked
    final,   ///< it deletes or pays, which the goal doesn't name: the user has to confirm it
    judged,  ///< anything else is done if the judge says yes; else the user is asked
};
StepRule ruleFor(const Step &step);

/// By what it was found, for the log
const char *rowFor(const Step &step);

/// The sentence by which it is judged and the user is asked: "click “Send”"
QString tell(const Step &step);
/// Its end, which others have written: what stands beside it, what its dialog or page says of it,
/// and what is selected
QString tellPlace(const Step &step);
/// For the user alone, who may have copied a password
QString tellPasted(const Step &step);

/// What lies under the pointer or has the keyboard
std::optional<UIControl> touchedBy(const Step &step);
/// The button, menu item or the like that it presses; empty for none, or without a name.
QString pressedBy(const Step &step);
/// What it writes, be it with a single key; Return is a line break.
QString writtenBy(const ComputerAction &action);

} // namespace vebo
