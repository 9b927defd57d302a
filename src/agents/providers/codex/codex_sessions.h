/*
 * Declares the reader that lists the session files of a home folder and reads an opened one as
 * summary or transcript.
 */
#pragma once

#include "agents/providers/session_reader.h"

namespace vebo {

/// The sessions of `codex`.
class CodexSessions : public SessionReader {
public:
    QFileInfoList files(const QString &home) const override;
    std::optional<SessionSummary> summary(QIODevice &file, const QString &path) const override;
    SessionTranscript transcript(QIODevice &file) const override;
};

} // namespace vebo
