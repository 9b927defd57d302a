#pragma once

#include <QString>

/// Where agents read and write without doing the user any harm.
namespace vebo::HarmlessPlaces {

/// The path, or any other word of a command, names no keys, passwords or cookies.
bool toRead(const QString &path);

/// A file of the user's, as projects have them. No program runs or obeys it by itself.
bool toWrite(const QString &path);

} // namespace vebo::HarmlessPlaces
