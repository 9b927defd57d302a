#pragma once

#include "agents/projects/diff_stats.h"
#include "base/text.h"
#include "model/jobs/diff_line.h"

/// What an agent has changed, read from what git prints and told to people and language models.
namespace vebo::DiffSummary {

/// From `git diff -z` with --numstat and with --name-status.
DiffStats parse(const QString &numstat, const QString &nameStatus);

/// "a.txt, b.txt and 2 more"
QString fileNames(const QStringList &paths, Language language, qsizetype named = 2);

/// "2 files changed, 1 new and 1 deleted: a.txt, b.txt and 2 more; +40 −7."
QString spoken(const DiffStats &stats, Language language);

/// A list for a language model.
QString observation(const DiffStats &stats, const QString &project, Language language);

/// The lines of a diff, without the empty ones.
QList<DiffLine> lines(const QString &diff, qsizetype maxLines);

/// "Vebo: " and the beginning of what the user asked for.
QString fallbackCommitMessage(const QString &prompt);

} // namespace vebo::DiffSummary
