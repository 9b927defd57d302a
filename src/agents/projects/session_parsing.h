#pragma once

#include "model/jobs/session_summary.h"

/// Reads from the beginning of an agent's session file what the session was about. Nothing comes
/// of a file that makes no sense.
namespace vebo::SessionParsing {

std::optional<SessionSummary> claude(const QString &id, const QList<QByteArray> &lines,
                                     const QDateTime &modified);
std::optional<SessionSummary> codex(const QList<QByteArray> &lines, const QDateTime &modified);

} // namespace vebo::SessionParsing
