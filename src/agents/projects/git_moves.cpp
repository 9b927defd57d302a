/*
 * Reads the reflog of HEAD to count how often a checkout has moved, and folds what the latest
 * merges and pulls brought into a base commit. merge-tree and commit-tree do this among git's
 * objects alone, so files, index and branches stay as they are.
 */
#include "agents/projects/git_moves.h"

#include <QRegularExpression>

#include "agents/projects/git.h"

namespace vebo::Git {

Task<int> moves(QString folder) {
    const auto count = co_await line({"rev-list", "--walk-reflogs", "--count", "HEAD"}, folder);
    co_return count.value_or(QString()).toInt();
}

Task<QString> baseWithMerges(QString base, int latestMoves, QString folder) {
    // A rebase picks the own commits once more.
    static const QRegularExpression merge(R"(^(merge|pull)\b(?!.*\((pick|continue|finish)\)))");
    if (latestMoves <= 0)
        co_return base;
    const auto log = co_await line({"log", "--walk-reflogs", "--format=%H %P%x09%gs", "--max-count",
                                    QString::number(latestMoves), "HEAD"},
                                   folder);
    for (const QString &move : log.value_or(QString()).split('\n')) {
        if (!move.section('\t', 1).contains(merge))
            continue;
        // For a merge M of A and B the list is M, A, B, so B is what came in. A commit with one
        // parent, as after a fast-forward, stands for itself.
        const QStringList commits = move.section('\t', 0, 0).split(' '); // itself, then its parents
        const QString merged = commits.value(2, commits.first());
        const auto tree = co_await line({"merge-tree", "--write-tree", base, merged}, folder);
        const auto both = tree ? co_await line({"commit-tree", "--no-gpg-sign", "-m", "Snapshot",
                                                "-p", base, "-p", merged, *tree},
                                               folder)
                               : std::nullopt;
        base = both.value_or(base);
    }
    co_return base;
}

} // namespace vebo::Git
