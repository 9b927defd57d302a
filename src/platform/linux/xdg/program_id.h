#pragma once

#include <QString>

namespace vebo {

/// What a program is called wherever Vebo tells programs apart, such as "us.zoom.xos". Programs
/// that Vebo doesn't know go by their own identifier, or else by the name of their file.
QString programID(const QString &file, const QString &ownID);

bool isKnownProgram(const QString &file);

} // namespace vebo
