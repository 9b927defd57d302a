#pragma once

#include <QUrl>

#include "screen/operate/computer_action.h"

namespace vebo {

/// What Vebo has written, maybe in pieces, in the line that has the keyboard. Each line of a form
/// or a shell begins with what Vebo writes there: the executor takes away what it holds before.
class TypedText {
public:
    /// Nothing when the action sends off no line. "…" stands for what other steps have made of it.
    std::optional<QString> sentBy(const ComputerAction &action) const;
    bool isLineNew() const { return typed_.isEmpty() || typed_.endsWith('\n'); }
    void endLine() { typed_ += '\n'; }
    /// It has been carried out.
    void note(const ComputerAction &action);
    QString all() const { return QString(typed_).remove(u'…'); }

private:
    QString typed_;
};

/// The address to which a line sends a browser
std::optional<QUrl> addressIn(const QString &line);

} // namespace vebo
