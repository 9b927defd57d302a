#pragma once

#include "base/error.h"

namespace vebo {

/// A path in the folder at which nothing stands yet: "Note.txt", or else "Note 2.txt".
QString freePath(const QString &folder, const QString &name, const QString &ending = {});

/// The text without what a file's name can't hold, or what would hide the file. May be empty.
QString safeFileName(QString text);

/// Writes at such a free path, whole or not at all, and gives that path.
Result<QString> writeNewFile(const QString &folder, const QString &name, const QString &ending,
                             const QByteArray &bytes);

} // namespace vebo
