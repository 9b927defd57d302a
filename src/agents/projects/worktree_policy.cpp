/*
 * Derives a worktree's path and branch from the repository and a name, and recognizes such a path
 * again. info() and find() both go through named(), so a change of the layout reaches both.
 */
#include "agents/projects/worktree_policy.h"

#include <QFileInfo>

#include "base/random_token.h"

namespace vebo::WorktreePolicy {

namespace {

constexpr QLatin1StringView place("/.vebo/worktrees/");

WorktreeInfo named(const QString &root, const QString &name) {
    return {root, root + place + name, "vebo/" + name};
}

} // namespace

QString newStamp() {
    return randomToken(6);
}

WorktreeInfo info(const QString &root, int jobID, const QString &stamp) {
    // Job 7 with the stamp "abc123" in "/r" gets "/r/.vebo/worktrees/job-7-abc123" and the branch
    // "vebo/job-7-abc123".
    return named(root, QString("job-%1-%2").arg(jobID).arg(stamp));
}

std::optional<WorktreeInfo> find(const QString &folder) {
    // The last match counts: for a repository that itself lies in a worktree, this finds the inner
    // one.
    const qsizetype start = folder.lastIndexOf(place);
    if (start < 0)
        return std::nullopt;
    const WorktreeInfo worktree =
        named(folder.first(start), folder.sliced(start + place.size()).section('/', 0, 0));
    // Without this file, git would take the folder for a part of the main checkout.
    return QFileInfo(worktree.path + "/.git").isFile() ? std::optional(worktree) : std::nullopt;
}

std::optional<QByteArray> exclude(const QByteArray &content) {
    const QByteArray entry = ".vebo/";
    for (const QByteArray &line : content.split('\n'))
        if (line.trimmed() == entry)
            return std::nullopt;
    // Without this break the entry would join an unfinished last line: "*.log" must become
    // "*.log", then ".vebo/".
    const bool endsItsLine = content.isEmpty() || content.endsWith('\n');
    return content + (endsItsLine ? "" : "\n") + entry + '\n';
}

} // namespace vebo::WorktreePolicy
