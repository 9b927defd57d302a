#pragma once

#include <QString>

namespace vebo {

/// A path in the folder at which nothing stands yet: "Note.txt", or else "Note 2.txt".
QString freePath(const QString &folder, const QString &name, const QString &ending = {});

} // namespace vebo
