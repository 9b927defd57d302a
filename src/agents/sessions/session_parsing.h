#pragma once

#include <QIODevice>

#include "model/jobs/session_summary.h"

/// Reads from the beginning of an agent's session file what the session was about. Nothing comes
/// of a file that makes no sense, or that belongs to a sub-agent.
namespace vebo::SessionParsing {

std::optional<SessionSummary> claude(const QString &id, QIODevice &file, const QDateTime &modified);
std::optional<SessionSummary> codex(QIODevice &file, const QDateTime &modified);

} // namespace vebo::SessionParsing
