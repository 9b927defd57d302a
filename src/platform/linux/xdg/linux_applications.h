#pragma once

#include <QFileSystemWatcher>

#include "platform/applications.h"

namespace vebo {

/// Whether the menu has the program, by the name of its file or its own identifier.
Task<bool> hasDesktopEntry(QString file, QString ownID);

/// The desktop entries in the "applications" folders of the system and the user.
class LinuxApplications : public Applications {
public:
    LinuxApplications();

    Task<QList<AppEntry>> list() override;
    Task<Result<>> start(AppEntry application) override;
    Task<Result<>> open(QUrl document) override;
    Task<Result<>> reveal(QString file) override;
    Task<Result<>> openSettings(QString page) override;
    Task<Result<>> openTerminal(QString folder, QStringList command) override;

private:
    /// Watches the folders of entries and, for one that is missing, the nearest above it. True when
    /// they are others than before.
    bool watch();

    QFileSystemWatcher folders_;
    QStringList entryFolders_;
};

} // namespace vebo
