#pragma once

#include "model/notch/toast.h"
#include "platform/desktop.h"

/// What can be done to an application as a whole. Each gives the toast that tells of it, or an
/// error with a sentence for the user.
namespace vebo::AppCommands {

/// An error where it has none.
Result<QList<AppWindow>> openWindows(const Desktop &desktop, const AppEntry &app);

/// Brings its window to the front, or starts it when it has none.
Task<Result<Toast>> open(Desktop &desktop, AppEntry app);
/// The same, but refused where it may be running unseen.
Task<Result<Toast>> switchTo(Desktop &desktop, AppEntry app);
Task<Result<Toast>> hide(Desktop &desktop, AppEntry app);

} // namespace vebo::AppCommands
