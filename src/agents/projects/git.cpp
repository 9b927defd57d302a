/*
 * Runs git in a project's folder and turns what it prints into paths, answers and reasons to show.
 * The git commands get their settings from harmless; only gh is started without it. Lists of files
 * are split at null characters, and paths to act on go in through the standard input in the same
 * form. commit depends on its order of steps: it saves the index entries, stages, commits, and
 * then either resets what was committed or puts the saved entries back.
 */
#include "agents/projects/git.h"

#include <algorithm>

#include <QDeadlineTimer>
#include <QRegularExpression>
#include <QSet>

#include "agents/projects/folder_trust.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo::Git {

namespace {

// It takes assignments before the program's name, so variables such as GIT_NO_LAZY_FETCH=1 can be
// passed as arguments.
const QString env = "/usr/bin/env";

/// Its arguments. A repository's settings may name programs, and agents can write them: those for
/// reading are left out, and hooks run only for what the user has asked for.
QStringList harmless(QStringList arguments, const QString &folder) {
    static const QStringList withHooks{"commit", "merge", "push", "worktree"};
    QStringList before{"/usr/bin/git", "-c",  "core.quotePath=false", "-c", "core.fsmonitor=false",
                       "-C",           folder};
    // The command must come first in the arguments: its extra options are inserted right behind
    // it, at index 1, while the general settings go before it.
    const QString command = arguments.first();
    if (!withHooks.contains(command)) {
        before << "-c" << "core.hooksPath=/dev/null";
        before.prepend("GIT_NO_LAZY_FETCH=1"); // by a program that the settings name
    }
    if (command == "diff")
        arguments.insert(1, "--no-textconv");
    if (command == "diff" || command == "status") // else it also runs in the submodules
        arguments.insert(1, "--ignore-submodules=dirty");
    return before + arguments;
}

/// What isn't committed: two letters, a blank and the path each.
Task<ProcessResult> status(QString folder) { // the user's settings may hide new files
    return run({"status", "-z", "--no-renames", "--untracked-files=all"}, folder);
}

/// Some of the changes, or all of them. ("add -A" alone would look for some in the submodules.)
Task<ProcessResult> stage(QString folder, std::optional<QStringList> only = {}) {
    const ProcessResult changes = co_await status(folder);
    if (changes.status != 0)
        co_return changes;
    QStringList unstaged;
    for (const QString &change : names(changes))
        if (change[1] != ' ' && (!only || only->contains(change.sliced(3))))
            unstaged.append(change.sliced(3));
    if (unstaged.isEmpty())
        co_return ProcessResult();
    co_return co_await run(QStringList{"add", "-A"} + fromInput, folder, 30s, pathspec(unstaged));
}

/// What the index holds of these files, as `update-index --index-info` puts it back.
Task<Result<QByteArray>> stagedNow(QStringList paths, QString folder) {
    const QString nothing(40, '0');
    QStringList entries;
    // Mode 0 takes a path out of the index. These entries come first, so a file that the index
    // didn't have ends up absent again, while the entries below put back those that it had.
    for (const QString &path : paths)
        entries += "0 " + nothing + '\t' + path;
    const QSet<QString> wanted(paths.begin(), paths.end()); // too many, perhaps, to be arguments
    const ProcessResult all = co_await run({"ls-files", "--stage", "-z"}, folder);
    CO_TRY(outputOf(all));
    for (const QString &entry : names(all))
        if (wanted.contains(entry.section('\t', 1)))
            entries += entry;
    co_return (entries.join(QChar::Null) + QChar::Null).toUtf8();
}

/// Ends a merge whose conflicts are resolved. Git commits only all of it.
Task<ProcessResult> commitMerge(QString folder, QString message, Completion<> stop) {
    // The exit status isn't used, since --check also complains about blanks at the end of lines.
    // Only a finding such as "a.txt:12: leftover conflict marker" stops the commit.
    const ProcessResult left = co_await run({"diff", "--check", "HEAD"}, folder);
    for (const QString &found : left.output.split('\n'))
        if (found.endsWith("leftover conflict marker"))
            co_return ProcessResult{1, {}, found};
    co_return co_await run({"commit", "-m", message}, folder, timeForHooks, {}, stop);
}

/// Where a hook has changed what was committed, git leaves the earlier version staged.
Task<> unstageCommitted(QString folder) {
    const QStringList list{"log", "-1", "-z", "--format=", "--name-only", "--no-renames"};
    const QStringList committed = names(co_await run(list, folder));
    // By default, log names no files for a merge commit, so after one there is nothing to reset.
    // The reset touches only the index entries, not the files themselves.
    if (!committed.isEmpty())
        co_await run(QStringList{"reset", "-q"} + fromInput, folder, 30s, pathspec(committed));
}

/// The first few of the indented lines with which git lists files.
QString listedFirst(const QStringList &lines) {
    QStringList files;
    for (const QString &line : lines.mid(0, 3)) {
        if (!line.startsWith('\t') && !line.startsWith(' '))
            break;
        files += line.simplified();
    }
    return files.join(", ");
}

} // namespace

Task<ProcessResult> run(QStringList arguments, QString folder, milliseconds timeout,
                        QByteArray input, Completion<> stop) {
    // Runs alongside the runner's own time limit, to tell a command that was stopped from one that
    // failed by itself. Only the former has its error replaced.
    const QDeadlineTimer limit(timeout);
    ProcessResult result =
        co_await ProcessRunner::run(env, harmless(arguments, folder), {}, timeout, input, stop);
    if (result.status != 0 && limit.hasExpired())
        result.error = localized("ci ha messo troppo, e l'ho fermato. Forse un hook aspetta "
                                 "qualcosa.",
                                 "it took too long, so I stopped it. A hook may be waiting for "
                                 "something.");
    co_return result;
}

Task<ProcessResult> runWithIndex(QString index, QStringList arguments, QString folder,
                                 QByteArray input) {
    // The variable goes before all that harmless returns, where env still reads assignments. Git
    // then uses this index instead of the project's own.
    return ProcessRunner::run(
        env, QStringList("GIT_INDEX_FILE=" + index) + harmless(arguments, folder), {}, 30s, input);
}

Task<std::optional<QString>> line(QStringList arguments, QString folder) {
    // Null means that git failed. A command that succeeds without printing anything gives an empty
    // text.
    const ProcessResult result = co_await run(arguments, folder);
    co_return result.status == 0 ? std::optional(result.output.trimmed()) : std::nullopt;
}

QStringList names(const ProcessResult &list) {
    return list.output.split(QChar::Null, Qt::SkipEmptyParts);
}

Task<std::optional<QString>> root(QString folder) {
    return line({"rev-parse", "--show-toplevel"}, folder);
}

Task<std::optional<QString>> head(QString folder) {
    return line({"rev-parse", "HEAD"}, folder);
}

Task<std::optional<QString>> branch(QString folder) {
    // On a detached HEAD, git prints just "HEAD" here.
    return line({"rev-parse", "--abbrev-ref", "HEAD"}, folder);
}

Task<Result<QStringList>> uncommitted(QString folder) {
    const ProcessResult changes = co_await status(folder);
    CO_TRY(outputOf(changes));
    QStringList paths;
    for (const QString &change : names(changes))
        paths.append(change.sliced(3));
    co_return paths;
}

Task<bool> isMerging(QString folder) {
    // MERGE_HEAD exists only while a merge is unfinished; without it the command fails and line
    // gives null.
    co_return (co_await line({"rev-parse", "--quiet", "--verify", "MERGE_HEAD"}, folder))
        .has_value();
}

Task<QStringList> conflicts(QString folder) {
    QStringList paths;
    if (co_await isMerging(folder)) // git remembers them for longer
        for (const QString &entry :
             names(co_await run({"ls-files", "-z", "--unmerged", "--resolve-undo"}, folder)))
            paths += entry.section('\t', 1);
    paths.removeDuplicates();
    co_return paths;
}

Task<bool> hasServer(QString folder) {
    co_return (co_await line({"remote", "get-url", "origin"}, folder)).has_value();
}

/// These name the commits that the server lacks.
static Task<QStringList> unpushedCommits(QString folder) {
    const bool isKnown = (co_await line({"rev-parse", "@{upstream}"}, folder)).has_value();
    // Without an upstream, all commits that some remote branch has are left out, so a branch made
    // from origin/main names only its own.
    co_return QStringList{"HEAD", "--not", isKnown ? "@{upstream}" : "--remotes"}; // a new branch
}

Task<QStringList> unpushed(QString folder) {
    const QStringList list{"log", "-z", "--format=", "--name-only", "--no-renames"};
    // A file counts even if a later commit undoes its change, and it would appear once for each
    // commit that touches it.
    QStringList paths = names(co_await run(list + co_await unpushedCommits(folder), folder));
    paths.removeDuplicates();
    co_return paths;
}

Task<bool> startsPrograms(QString folder) {
    static const QRegularExpression largeFiles("^git-lfs [a-z-]+( --skip)?( -- %f)?$");
    const ProcessResult filters = co_await run(
        {"config", "--show-scope", "-z", "--get-regexp", R"(^filter\..*\.(clean|smudge|process)$)"},
        folder);
    const QStringList fields = filters.output.split(QChar::Null); // a scope, then name and value
    // Fields come in pairs, such as "local" and "filter.lfs.clean", line break, "git-lfs clean --
    // %f". Empty fields were kept above so that the pairs don't shift. Filters from the user's own
    // settings don't count, nor do plain git-lfs commands. The first other one makes the answer
    // depend on whether either program trusts the folder.
    for (qsizetype field = 1; field < fields.size(); field += 2) {
        const bool isOfRepository = fields[field - 1] == "local" || fields[field - 1] == "worktree";
        if (isOfRepository && !fields[field].section('\n', 1).contains(largeFiles))
            co_return !FolderTrust::byClaude(folder) && !FolderTrust::byCodex(folder);
    }
    co_return false;
}

QByteArray pathspec(const QStringList &paths) {
    QByteArray all;
    // The prefix makes git take "a*.txt" as a name and not as a pattern. The null character ends
    // each path, so it may contain line breaks.
    for (const QString &path : paths)
        all += ":(literal)" + path.toUtf8() + '\0';
    return all;
}

Task<ProcessResult> commit(QStringList paths, QString folder, QString message, Completion<> stop) {
    if (paths.isEmpty()) // git would commit whatever is staged
        co_return ProcessResult{1, {}, "nothing to commit"};
    const auto before = co_await head(folder);
    // Must be read before stage, which overwrites these entries.
    const Result<QByteArray> staged = co_await stagedNow(paths, folder);
    if (!staged)
        co_return ProcessResult{1, {}, staged.error().message};
    const QStringList resolved = co_await conflicts(folder);
    // A commit of named paths finds only files that git knows, so new ones have to be added first.
    const ProcessResult added = co_await stage(folder, paths);
    if (added.status != 0)
        co_return added;
    // One formerly conflicting file among the paths is enough to commit the whole merge.
    const bool endsMerge =
        std::ranges::any_of(resolved, [&](const QString &path) { return paths.contains(path); });
    const ProcessResult committed =
        endsMerge ? co_await commitMerge(folder, message, stop)
                  : co_await run(QStringList{"commit", "-m", message} + fromInput, folder,
                                 timeForHooks, pathspec(paths), stop);
    // A new HEAD shows that the commit exists, whatever the exit status says. In a repository
    // without commits it goes from null to the first one.
    if (co_await head(folder) != before) { // also where a hook was stopped that only hears of it
        co_await unstageCommitted(folder);
        co_return ProcessResult();
    }
    // No commit was made, so the index gets back what it held for these paths before. The caller
    // still learns why the commit failed.
    co_await run({"update-index", "-z", "--index-info"}, folder, 30s, *staged);
    co_return committed;
}

Task<ProcessResult> commitAll(QString folder, QString message, Completion<> stop) {
    // Without a list it takes every change, new files included. The commit then names no paths, so
    // it also contains what was staged before.
    const ProcessResult added = co_await stage(folder);
    if (added.status != 0)
        co_return added;
    co_return co_await run({"commit", "-m", message}, folder, timeForHooks, {}, stop);
}

Task<bool> isAhead(QString folder, std::optional<QString> other) {
    QStringList list = QStringList{"rev-list", "--max-count=1"} + co_await unpushedCommits(folder);
    // Comes after --not, so commits that the other folder's HEAD has don't count either. If that
    // HEAD can't be read, "HEAD" excludes the folder's own commits and the answer is false, as it
    // is when rev-list fails.
    if (other)
        list += (co_await head(*other)).value_or("HEAD");
    const auto commits = co_await line(list, folder);
    co_return !commits.value_or(QString()).isEmpty();
}

Task<ProcessResult> push(QString folder, Completion<> stop) {
    // With -u git remembers the upstream, which unpushedCommits compares with from then on.
    return run({"push", "-u", "origin", "HEAD"}, folder, timeForHooks, {}, stop);
}

Task<ProcessResult> pullRequest(QString folder) {
    const QString gh = co_await CLIEnvironment::find("gh");
    if (gh.isEmpty())
        co_return ProcessResult{-1, {}, "gh not installed"};
    // The folder is passed as the working directory, since there is no -C here. --fill takes the
    // title and text from the commits instead of asking for them.
    co_return co_await ProcessRunner::run(gh, {"pr", "create", "--fill"}, folder, 120s);
}

QString reason(const ProcessResult &result) {
    // Errors are searched first, then the output, where git prints some refusals, such as "nothing
    // to commit".
    const QStringList lines = (result.error + '\n' + result.output).split('\n');
    for (qsizetype index = 0; index < lines.size(); ++index) {
        const QString line = lines[index].simplified();
        // A push first says where it went "To".
        if (line.isEmpty() || line.startsWith("hint:") || line.startsWith("To "))
            continue;
        // A line ending in a colon announces a list: "would be overwritten by merge:" above the
        // indented a.txt and b.txt becomes "would be overwritten by merge: a.txt, b.txt".
        return line.endsWith(':') ? (line + ' ' + listedFirst(lines.mid(index + 1))).trimmed()
                                  : line;
    }
    return "git failed";
}

Result<QString> outputOf(const ProcessResult &result) {
    if (result.status != 0)
        return failure(Error::Code::unavailable, reason(result));
    return result.output;
}

} // namespace vebo::Git
