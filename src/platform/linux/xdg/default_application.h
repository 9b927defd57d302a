#pragma once

#include <QUrl>

namespace vebo {

/// The path of the desktop entry with which the user prefers to open this page, file or folder;
/// empty when there is none. Reads many files.
QString defaultApplication(const QUrl &document);

} // namespace vebo
