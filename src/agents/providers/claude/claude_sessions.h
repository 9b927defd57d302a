#pragma once

#include "agents/providers/session_reader.h"

namespace vebo {

/// The sessions of `claude`.
class ClaudeSessions : public SessionReader {
public:
    QFileInfoList files(const QString &home) const override;
    std::optional<SessionSummary> summary(QIODevice &file, const QString &path) const override;
    SessionTranscript transcript(QIODevice &file) const override;

    /// Whether the user has interrupted the last turn of the session in this file, of which no hook
    /// tells.
    static bool endsInterrupted(const QString &path);
};

} // namespace vebo
