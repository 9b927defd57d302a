#pragma once

#include <QUrl>

#include "screen/operate/computer_action.h"

namespace vebo {

/// Knows when a browser is sent to an address that Vebo has typed, maybe in pieces.
class TypedAddress {
public:
    /// Nothing when the action sends off no address.
    std::optional<QUrl> sentBy(const ComputerAction &action) const;
    /// It has been carried out.
    void note(const ComputerAction &action);

private:
    QString typed_; ///< since the last Return
};

} // namespace vebo
