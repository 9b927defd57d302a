#pragma once

#include <QIODevice>

#include "model/jobs/session_summary.h"

namespace vebo {

/// What the user and the agent have said in a session, and the tools used in between.
struct SessionTranscript {
    std::optional<QString> title; ///< that the session was given later
    QList<SessionEntry> entries;
    bool isWhole = true; ///< else these are its last entries

    /// Reads a session file from where it stands to its end, without what makes no sense.
    static SessionTranscript claude(QIODevice &file);
    static SessionTranscript codex(QIODevice &file);

    bool operator==(const SessionTranscript &) const = default;
};

} // namespace vebo
