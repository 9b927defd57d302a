#pragma once

#include "base/clock.h"
#include "platform/ui_node.h"
#include "platform/windows.h"

namespace vebo {

class AppCatalog;
struct Desktop;
class FrontText;
class TextSkill;

/// A text of Vebo's own in a field of another program.
class FieldText {
public:
    FieldText(Clock &clock, Desktop &desktop, const AppCatalog &catalog, FrontText &front,
              TextSkill &writer);

    /// What "here" means to the user from now on: where they type at this moment.
    void noteHere();
    /// Writes there. False, and nothing is written, when the user types elsewhere by now, when
    /// something is marked there, or when it takes no text.
    Task<bool> write(QString text);
    /// The text has been written into this window by the user's own choice.
    Task<> noteWritten(quint32 window);

    /// Puts another text into the place of the one that was written last; an empty one removes it.
    /// False when that doesn't stand there any more, or the program doesn't tell.
    Task<bool> replace(QString old, QString text);
    bool isWritten() const { return written_.has_value(); }
    void forget() { written_.reset(); }

private:
    struct Place {
        AppWindow window;
        std::vector<UINode> focused; ///< empty where the program doesn't tell
    };
    Task<> noteFocus();
    Task<std::vector<UINode>> focusedIn(AppWindow window) const;
    Task<bool> takesText(Place place);

    Clock &clock_;
    Desktop &desktop_;
    const AppCatalog &catalog_;
    FrontText &front_;
    TextSkill &writer_;
    std::optional<Place> here_, written_;
    TaskSlot noting_;
};

} // namespace vebo
