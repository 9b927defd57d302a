#pragma once

#include <QUrl>

#include "screen/operate/computer_action.h"

namespace vebo {

/// Knows what Vebo has typed, maybe in pieces, when Return sends it off.
class TypedAddress {
public:
    /// Nothing when the action sends off no line.
    std::optional<QString> lineSentBy(const ComputerAction &action) const;
    /// The address to which it sends a browser.
    std::optional<QUrl> sentBy(const ComputerAction &action) const;
    /// It has been carried out.
    void note(const ComputerAction &action);

private:
    QString typed_; ///< since the last Return
};

} // namespace vebo
