#pragma once

#include <QString>

/// Where agents read and write without doing the user any harm, seen from the folder in which they
/// work.
namespace vebo::HarmlessPlaces {

/// The lines with what lies in the folder told from there: "./src" for "/home/me/shop/src".
QString seenFrom(const QString &folder, const QString &lines);

/// The path, or any other word of a command, names no keys, passwords or cookies.
bool toRead(const QString &path);

/// A file of the project, or one that is there for a while. No program runs or obeys it by itself.
bool toWrite(const QString &path);

} // namespace vebo::HarmlessPlaces
