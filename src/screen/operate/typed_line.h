#pragma once

#include <QUrl>

#include "screen/operate/computer_action.h"

namespace vebo {

/// Knows what Vebo has typed, maybe in pieces, when Return sends it off.
class TypedLine {
public:
    /// Nothing when the action sends off no line. "…" stands for what other keys have made of it.
    std::optional<QString> sentBy(const ComputerAction &action) const;
    /// It has been carried out.
    void note(const ComputerAction &action);

private:
    QString typed_; ///< since the last Return
};

/// The address to which a line sends a browser
std::optional<QUrl> addressIn(const QString &line);

} // namespace vebo
