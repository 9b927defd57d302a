#pragma once

#include <QString>

/// Where agents read and write without doing the user any harm, seen from the folder in which they
/// work.
namespace vebo::HarmlessPlaces {

/// The lines with what lies in the folder told from there: "./src" for "/home/me/shop/src".
QString seenFrom(const QString &folder, const QString &lines);

/// The word of a command, or the whole paths to where it really leads if that is through links.
QStringList behindLinks(const QString &word, const QString &place, const QString &folder);

/// The path, or any other word of a command, names no keys, passwords or cookies.
bool toRead(const QString &path);

/// The same for all that lies below a folder: there is nothing hidden but the project's own.
bool toSearch(const QString &path);

/// Nothing is lost: there is no such file in the folder, or a program has only printed into it.
bool toReplace(const QString &path, const QString &folder);

/// A file of the project, or one that is there for a while. No program runs or obeys it by itself.
bool toWrite(const QString &path);

} // namespace vebo::HarmlessPlaces
