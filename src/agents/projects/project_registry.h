#pragma once

#include "model/jobs/project.h"

namespace vebo {

/// A folder of the workspace that looks like a project.
struct WorkspaceFolder {
    QString path;
    QDateTime modified;
};

/// The projects that the user may name.
namespace ProjectRegistry {

/// Made of the folders in which agents have worked and those of the workspace; the one worked on
/// last comes first.
QList<Project> build(const QList<SessionSummary> &sessions, const QList<WorkspaceFolder> &folders,
                     qsizetype limit, const QString &home);

QStringList names(const QList<Project> &projects);

/// The project whose name was said, or nothing.
std::optional<Project> find(const QString &spoken, const QList<Project> &projects);

/// Whether a folder only served for a moment, or is the home folder itself.
bool isScratch(const QString &path, const QString &home);

} // namespace ProjectRegistry

} // namespace vebo
