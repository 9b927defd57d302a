#pragma once

#include <QFileInfoList>

#include "model/jobs/session_summary.h"

namespace vebo {

/// What the user and the agent have said in a session, and the tools used in between.
struct SessionTranscript {
    std::optional<QString> title; ///< that the session was given later
    QList<SessionEntry> entries;
    bool isWhole = true; ///< else these are its last entries
};

/// Reads the files in which a coding agent keeps its past sessions, also while it writes them.
struct SessionReader {
    /// The files that may hold a session, of the user with this home folder.
    QFileInfoList (*files)(const QString &home);

    /// The session's identifier, folder and title, from the beginning of its file. Nothing comes of
    /// a file that makes no sense, or that belongs to a sub-agent.
    std::optional<SessionSummary> (*summary)(QIODevice &file, const QString &path);

    /// Reads a file from where it stands to its end, without what makes no sense.
    SessionTranscript (*transcript)(QIODevice &file);
};

} // namespace vebo
