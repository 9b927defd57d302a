#pragma once

#include <optional>

#include <QStringList>

/// Where the user hasn't told `claude` to trust a project, it reads no settings of that. So Vebo
/// keeps what the user has allowed there for good.
namespace vebo::UntrustedProjects {

/// Permission rules. Absent for a project that Vebo hasn't met yet.
std::optional<QStringList> allowedIn(const QString &project);
void allow(const QStringList &rules, const QString &project);

} // namespace vebo::UntrustedProjects
