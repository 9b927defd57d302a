#include "agents/projects/git.h"

#include <QDeadlineTimer>
#include <QRegularExpression>
#include <QTemporaryDir>

#include "agents/projects/diff_summary.h"
#include "agents/projects/folder_trust.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo::Git {

namespace {

const QString env = "/usr/bin/env";

/// Its arguments. A repository's settings may name programs, and agents can write them: those for
/// reading are left out, and hooks run only for what the user has asked for.
QStringList harmless(QStringList arguments, const QString &folder) {
    static const QStringList withHooks{"commit", "merge", "push", "worktree"};
    QStringList before{"/usr/bin/git", "-c",  "core.quotePath=false", "-c", "core.fsmonitor=false",
                       "-C",           folder};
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

/// With -z, git prints names as they are, whatever they hold.
Task<ProcessResult> untracked(QString folder) {
    return run({"ls-files", "-z", "--others", "--exclude-standard"}, folder);
}

QStringList names(const ProcessResult &list) {
    return list.output.split(QChar::Null, Qt::SkipEmptyParts);
}

/// A commit of all that git tracks, as it is now. ("git stash create" would look for changes in the
/// submodules, too.)
Task<std::optional<QString>> commitOfNow(QString folder) {
    const auto last = co_await head(folder);
    if (!last || co_await line({"ls-files", "--unmerged"}, folder) != "")
        co_return std::nullopt;
    const ProcessResult changed =
        co_await run({"diff", "--name-only", "-z", "--no-renames", "HEAD"}, folder);
    if (changed.status == 0 && changed.output.isEmpty())
        co_return last;
    if (changed.status != 0) // the last commit would pass the user's own changes off as the agent's
        co_return std::nullopt;
    co_return co_await commitOf(names(changed), folder);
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

Task<std::optional<QString>> line(QStringList arguments, QString folder) {
    const ProcessResult result = co_await run(arguments, folder);
    co_return result.status == 0 ? std::optional(result.output.trimmed()) : std::nullopt;
}

QString literal(const QString &path) {
    return ":(literal)" + path;
}

Task<std::optional<QString>> root(QString folder) {
    return line({"rev-parse", "--show-toplevel"}, folder);
}

Task<std::optional<QString>> head(QString folder) {
    return line({"rev-parse", "HEAD"}, folder);
}

Task<std::optional<QString>> branch(QString folder) {
    return line({"rev-parse", "--abbrev-ref", "HEAD"}, folder);
}

Task<Result<bool>> hasChanges(QString folder) {
    // The user's settings may hide new files.
    const auto status = co_await run({"status", "--porcelain", "--untracked-files=normal"}, folder);
    co_return !CO_TRY(outputOf(status)).isEmpty();
}

Task<bool> startsPrograms(QString folder) {
    static const QRegularExpression largeFiles("^git-lfs [a-z-]+( --skip)?( -- %f)?$");
    const ProcessResult filters = co_await run(
        {"config", "--show-scope", "-z", "--get-regexp", R"(^filter\..*\.(clean|smudge|process)$)"},
        folder);
    const QStringList fields = filters.output.split(QChar::Null); // a scope, then name and value
    for (qsizetype field = 1; field < fields.size(); field += 2) {
        const bool isOfRepository = fields[field - 1] == "local" || fields[field - 1] == "worktree";
        if (isOfRepository && !fields[field].section('\n', 1).contains(largeFiles))
            co_return !FolderTrust::byClaude(folder) && !FolderTrust::byCodex(folder);
    }
    co_return false;
}

Task<std::optional<QString>> commitOf(QStringList paths, QString folder) {
    const QTemporaryDir place;
    const auto inOwnIndex = [&](const QStringList &arguments, const QByteArray &input = {}) {
        return ProcessRunner::run(env,
                                  QStringList{"GIT_INDEX_FILE=" + place.filePath("index")} +
                                      harmless(arguments, folder),
                                  {}, 30s, input);
    };
    const QByteArray files = (paths.join(QChar::Null) + QChar::Null).toUtf8();
    const QStringList update{"update-index", "-z", "--add", "--remove", "--stdin"};
    if ((co_await inOwnIndex({"read-tree", "HEAD"})).status != 0 ||
        (co_await inOwnIndex(update, files)).status != 0)
        co_return std::nullopt;
    const ProcessResult tree = co_await inOwnIndex({"write-tree"});
    if (tree.status != 0)
        co_return std::nullopt;
    co_return co_await line(
        {"commit-tree", "--no-gpg-sign", "-m", "Snapshot", "-p", "HEAD", tree.output.trimmed()},
        folder);
}

Task<Result<>> restore(QStringList paths, QString commit, QString folder) {
    QStringList all, kept;
    for (const QString &path : paths)
        all.append(literal(path));
    const ProcessResult known =
        co_await run({"ls-tree", "-r", "-z", "--name-only", "--full-tree", commit}, folder);
    CO_TRY(outputOf(known));
    const QStringList there = names(known);
    const QSet<QString> inCommit(there.begin(), there.end());
    for (const QString &path : paths)
        if (inCommit.contains(path))
            kept.append(literal(path));
    if (!kept.isEmpty())
        CO_TRY(outputOf(co_await run(
            QStringList{"restore", "--source", commit, "--worktree", "--"} + kept, folder)));
    for (const QString &path : paths)
        if (!inCommit.contains(path) && QFileInfo::exists(folder + '/' + path) &&
            !QFile::remove(folder + '/' + path))
            co_return failure(Error::Code::unavailable, path);
    co_await run(QStringList{"reset", "-q", "--"} + all, folder); // an agent may have staged them
    co_return Result<>();
}

Task<std::optional<Snapshot>> snapshot(QString folder) {
    const auto base = co_await commitOfNow(folder);
    if (!base)
        co_return std::nullopt;
    const ProcessResult others = co_await untracked(folder);
    if (others.status != 0)
        co_return std::nullopt;
    const QStringList paths = names(others);
    co_return Snapshot{*base, QSet(paths.begin(), paths.end())};
}

Task<Result<DiffStats>> stats(QString folder, Snapshot since) {
    const auto diff = [&](const QString &format) {
        return run({"diff", "-z", format, "--no-renames", since.base, "--"}, folder);
    };
    const QString numstat = CO_TRY(outputOf(co_await diff("--numstat")));
    const QString nameStatus = CO_TRY(outputOf(co_await diff("--name-status")));
    const QString others = CO_TRY(outputOf(co_await untracked(folder)));
    co_return DiffSummary::parse(numstat, nameStatus, others, since.untracked);
}

Task<Result<QString>> diffText(QString folder, QString base) {
    QString text = CO_TRY(outputOf(
        co_await run({"diff", "--no-color", "--no-ext-diff", "--no-renames", base}, folder)));
    for (const QString &name : names(co_await untracked(folder)))
        text += "\nnew file: " + name;
    co_return text;
}

Task<ProcessResult> commit(QList<FileChange> files, QString folder, QString message,
                           Completion<> stop) {
    if (files.isEmpty()) // git would commit whatever is staged
        co_return ProcessResult{1, {}, "nothing to commit"};
    QStringList all, present;
    for (const FileChange &file : files) {
        all.append(literal(file.path));
        if (file.status != FileChange::Status::deleted) // `git add` may not find it any more
            present.append(literal(file.path));
    }
    if (!present.isEmpty()) {
        const ProcessResult added = co_await run(QStringList{"add", "-A", "--"} + present, folder);
        if (added.status != 0)
            co_return added;
    }
    const ProcessResult committed = co_await run(QStringList{"commit", "-m", message, "--"} + all,
                                                 folder, timeForHooks, {}, stop);
    if (committed.status != 0 && stop.isComplete())
        co_await run(QStringList{"reset", "-q", "--"} + all, folder);
    co_return committed;
}

Task<ProcessResult> commitAll(QString folder, QString message) {
    const ProcessResult status =
        co_await run({"status", "-z", "--no-renames", "--untracked-files=normal"}, folder);
    if (status.status != 0)
        co_return status;
    QByteArray unstaged;
    for (const QString &entry : names(status))
        if (entry[1] != ' ') // the second letter tells of the working copy
            unstaged += entry.sliced(3).toUtf8() + '\0';
    // "add -A" alone would look for changes in the submodules.
    const ProcessResult added =
        unstaged.isEmpty() ? ProcessResult()
                           : co_await run({"--literal-pathspecs", "add", "-A",
                                           "--pathspec-from-file=-", "--pathspec-file-nul"},
                                          folder, 30s, unstaged);
    if (added.status != 0)
        co_return added;
    co_return co_await run({"commit", "-m", message}, folder, timeForHooks);
}

Task<ProcessResult> push(QString folder, Completion<> stop) {
    return run({"push", "-u", "origin", "HEAD"}, folder, timeForHooks, {}, stop);
}

Task<ProcessResult> pullRequest(QString folder) {
    const QString gh = co_await CLIEnvironment::find("gh");
    if (gh.isEmpty())
        co_return ProcessResult{-1, {}, "gh not installed"};
    co_return co_await ProcessRunner::run(gh, {"pr", "create", "--fill"}, folder, 120s);
}

QString reason(const ProcessResult &result) {
    const QStringList lines = (result.error + '\n' + result.output).split('\n');
    for (qsizetype index = 0; index < lines.size(); ++index) {
        const QString line = lines[index].simplified();
        // A push first says where it went "To".
        if (line.isEmpty() || line.startsWith("hint:") || line.startsWith("To "))
            continue;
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
