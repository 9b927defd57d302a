#pragma once

#include <functional>

#include <QSet>

#include "agents/projects/diff_stats.h"
#include "base/error.h"
#include "base/task.h"

/// The work in a checkout as commits that belong to no branch, so that what was done between two
/// of them can be told, and taken back.
namespace vebo::Git {

struct Snapshot {
    QString commit;          ///< holds also what was not committed yet
    QSet<QString> untracked; ///< the files that neither git knows nor this commit holds
};
/// Holds also those files that git doesn't track of which `isPart` is true, and during a merge the
/// conflicts as they stand. Touches neither files nor index. Absent in a repository without a
/// commit, and when git can't record what is not committed yet.
Task<std::optional<Snapshot>> snapshot(QString folder,
                                       std::function<bool(const QString &path)> isPart = {});

/// The last commit; during a merge with all that this brings, conflicts with their markers.
Task<QString> withOpenMerge(QString folder);

/// What has changed from one commit to another.
Task<Result<DiffStats>> stats(QString from, QString to, QString folder);
Task<Result<QString>> diffText(QString from, QString to, QStringList paths, QString folder);

/// How often the checkout has moved to another commit so far.
Task<int> moves(QString folder);
/// A commit that holds also what was merged or pulled in the latest moves, so that it doesn't count
/// as made since. What conflicts is left out.
Task<QString> withMerges(QString commit, int latestMoves, QString folder);

/// A commit that holds also what was done to these files between two others, as far as that doesn't
/// touch the same places.
Task<QString> withChanges(QString commit, QString from, QString to, QStringList paths,
                          QString folder);

/// The files as they are now, but without what was done to them between two commits. Fails with the
/// name of one that was changed again at the same place.
Task<Result<QString>> without(QString from, QString to, QString now, QStringList paths,
                              QString folder);
/// Gives these files back what they held in a commit; those that it doesn't have are removed.
Task<Result<>> restore(QStringList paths, QString commit, QString folder);

} // namespace vebo::Git
