#pragma once

#include <QDateTime>

#include "model/notch/toast.h"
#include "platform/desktop.h"

/// What can be done in the user's folders. Each gives the toast that tells of it, or an error with
/// a sentence for the user.
namespace vebo::FolderCommands {

/// The user's folders by what they are called on this computer, as a normalized text.
QMap<QString, FolderKind> byName();

Task<Result<Toast>> open(Desktop &desktop, FolderKind folder);
/// On the desktop.
Task<Result<Toast>> makeFolder(Desktop &desktop);
/// Shows the newest file that is wholly there.
Task<Result<Toast>> showLastDownload(Desktop &desktop);
/// Saves a picture of the screen.
Task<Result<Toast>> takeScreenshot(Desktop &desktop, QDateTime now);

} // namespace vebo::FolderCommands
