#pragma once

#include <QUrl>

#include "screen/operate/computer_action.h"

namespace vebo {

/// Knows what Vebo has typed, maybe in pieces, when Return sends it off.
class TypedText {
public:
    /// Nothing when the action sends off no line. "…" stands for what other steps have made of it.
    std::optional<QString> sentBy(const ComputerAction &action) const;
    /// It has been carried out.
    void note(const ComputerAction &action);
    QString all() const { return QString(typed_).remove(u'…'); }

private:
    QString typed_;
};

/// The address to which a line sends a browser
std::optional<QUrl> addressIn(const QString &line);

} // namespace vebo
