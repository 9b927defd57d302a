#pragma once

#include <QString>

/// Where agents read and write without doing the user any harm.
namespace vebo::HarmlessPlaces {

/// No keys, passwords or cookies lie there.
bool toRead(const QString &path);

/// It lies in the folder where the agent works, or among the temporary files.
bool toWriteHere(const QString &path);

/// A file of the user's, as projects have them. No program runs or obeys it by itself.
bool toWrite(const QString &path);

} // namespace vebo::HarmlessPlaces
