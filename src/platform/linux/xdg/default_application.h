#pragma once

#include <QUrl>

namespace vebo {

/// The path of the desktop entry with which the user prefers to open this page, file or folder;
/// empty when there is none. Reads many files.
QString defaultApplication(const QUrl &document);

/// The one that the user or the desktop has chosen for a type such as "text/plain", if any.
QString preferredApplication(const QString &type);

} // namespace vebo
