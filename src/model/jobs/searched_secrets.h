#pragma once

#include <QString>

namespace vebo {

/// Whether a search through folders may print something of a file that isn't to be read, such as
/// ".env". `words` are those of the command, one a line, and `text` is how they were written;
/// `place` is where it runs, if that is known.
bool mayShowSecrets(const QString &words, const QString &text, const QString &place);

} // namespace vebo
