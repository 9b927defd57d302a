#pragma once

#include <QImage>

namespace vebo {

/// How a letter looks that has just been typed: the field of a password shows something else, or
/// nothing, whatever its program tells.
enum class TypedLetter {
    hidden, ///< nothing has changed but the cursor's place
    masked, ///< a dot or a star stands there
    shown,
    unclear, ///< it can't be told from a cursor, or too much has changed
};

/// `before` and `now` are pictures of the line in which it was typed.
TypedLetter lookAtTyped(QChar letter, const QImage &before, const QImage &now);

} // namespace vebo
