#pragma once

#include <QStringList>

namespace vebo {

/// Which parts of a field's text came into it at once instead of letter by letter: somebody else
/// may have written them.
class PastedParts {
public:
    /// Call it with the whole text after each change.
    void follow(const QString &text);

    QStringList texts() const;

    /// Whoever quotes others at length in a text gives no orders by that either.
    static QStringList quotedIn(const QString &text);

private:
    QString text_;
    QString origins_; ///< for each character a space where it was pasted
};

} // namespace vebo
