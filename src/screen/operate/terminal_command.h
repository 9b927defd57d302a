#pragma once

#include "screen/operate/computer_action.h"

namespace vebo {

/// Knows which command an action would run in a terminal, where Return sends off a line that may
/// have been written in pieces.
class TerminalCommand {
public:
    /// Nothing when it runs none. Empty when it sends off a line that Vebo hasn't written.
    std::optional<QString> sentBy(const ComputerAction &action) const;
    /// What Vebo has written in the line; nothing where it can't know what stands there.
    const std::optional<QString> &line() const { return line_; }
    /// The line was fetched from those before: nobody but the screen tells what it holds.
    bool isFetched() const { return isFetched_; }
    /// Whether the clipboard's text goes there, which may end a line, too.
    static bool pastes(const ComputerAction &action);
    /// It has been carried out.
    void note(const ComputerAction &action);

private:
    std::optional<QString> line_;
    bool isFetched_ = false;
};

} // namespace vebo
