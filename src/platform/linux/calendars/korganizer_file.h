#pragma once

#include <optional>

#include <QByteArray>

/// The calendar of KDE's programs, which keep it in a file.
namespace vebo::KOrganizerFile {

bool exists();
std::optional<QByteArray> read();

} // namespace vebo::KOrganizerFile
