#pragma once

#include <optional>

#include <QStringList>

/// Finds the project, playlist or other thing whose name was said, the way speech recognition
/// writes it: "my cool app" for MyCoolApp, "app due" or "app two" for app2, "fisica" for Physica.
namespace vebo::ProjectNames {

/// The place of the best name in the list: one that scores at least the threshold (0 to 1), or else
/// one that sounds alike.
std::optional<qsizetype> best(const QString &spoken, const QStringList &names, double threshold);

} // namespace vebo::ProjectNames
