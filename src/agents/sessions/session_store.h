#pragma once

#include "agents/providers/session_reader.h"

/// The sessions that coding agents keep in the home folder. All of this reads the disk: not
/// for the main thread.
namespace vebo::SessionStore {

/// Each agent's newest 40 whose folder still exists, and the newest of every other project, the
/// newest first.
QList<SessionSummary> find(const QString &home);

/// Nothing comes of a file that can't be read.
std::optional<SessionTranscript> read(const SessionSummary &session);

/// The same for its last entries, which takes no longer when the session is long.
std::optional<SessionTranscript> readEnd(const SessionSummary &session);

} // namespace vebo::SessionStore
