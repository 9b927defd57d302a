#pragma once

#include <QString>

/// Where agents read and write without doing the user any harm.
namespace vebo::HarmlessPlaces {

/// Neither the path nor any in a text with several names keys, passwords or cookies.
bool toRead(const QString &path);

/// A file of the user's, as projects have them. No program runs or obeys it by itself.
bool toWrite(const QString &path);

/// The form of a path to such a file from the folder where the agent works.
QString inProject();

} // namespace vebo::HarmlessPlaces
