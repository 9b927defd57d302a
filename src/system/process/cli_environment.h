#pragma once

#include <QProcessEnvironment>

#include "base/task.h"

/// What every program that Vebo starts gets: the tools that the user's terminal finds, plain text
/// output, and no variable that was meant for Vebo's own start.
namespace vebo::CLIEnvironment {

/// Asks the user's shell for its path, in the background. Call it once at start-up: the first
/// use of `environment()` waits for the answer, up to 3 seconds.
void prepare();

QProcessEnvironment environment();

/// The first program of that name on the search path, or an empty string.
QString which(const QString &name);
/// The same, without blocking while the shell answers. When there is none, the shell is asked
/// again: it may have been slow, or the program is new.
Task<QString> find(QString name);

/// `own` with the search path of the shell, and behind it whatever else has programs.
QProcessEnvironment made(QProcessEnvironment own, const QString &home, const QString &shellPath);

} // namespace vebo::CLIEnvironment
