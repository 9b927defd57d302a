#pragma once

#include "skills/text/text_writer.h"

namespace vebo {

/// What "write it here" means: where the user was typing when they said so.
class TypingPlace {
public:
    TypingPlace(Clock &clock, Desktop &desktop, const AppCatalog &catalog, FrontText &front,
                TextWriter &writer)
        : clock_(clock)
        , desktop_(desktop)
        , catalog_(catalog)
        , front_(front)
        , writer_(writer) {}

    /// It is there from now on, where they type at this moment.
    void note();
    /// Nothing is written when the user types elsewhere by now, when something is marked there, or
    /// when it takes no text.
    Task<std::optional<Writing>> write(QString text);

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
    TextWriter &writer_;
    std::optional<Place> place_;
    TaskSlot noting_;
};

} // namespace vebo
