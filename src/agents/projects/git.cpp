#include "agents/projects/git.h"

#include <QDeadlineTimer>

#include "agents/projects/diff_summary.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo::Git {

namespace {

/// With -z, git prints names as they are, whatever they hold.
Task<ProcessResult> untracked(QString folder) {
    return run({"ls-files", "-z", "--others", "--exclude-standard"}, folder);
}

QStringList names(const ProcessResult &list) {
    return list.output.split(QChar::Null, Qt::SkipEmptyParts);
}

/// A commit of all that git tracks, as it is now.
Task<std::optional<QString>> commitOfNow(QString folder) {
    const auto stash = co_await line({"stash", "create"}, folder);
    if (stash && !stash->isEmpty())
        co_return stash;
    // It also fails for files that were only touched. Whatever else fails it, the last commit
    // would pass the user's own changes off as the agent's.
    if (!stash && co_await line({"status", "--porcelain", "--untracked-files=no"}, folder) != "")
        co_return std::nullopt;
    co_return co_await head(folder);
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

Task<ProcessResult> run(QStringList arguments, QString folder, milliseconds timeout) {
    // A file system monitor is a command, which an agent may have put into .git/config.
    const QStringList always{"-c",  "core.quotePath=false", "-c", "core.fsmonitor=false", "-C",
                             folder};
    const QDeadlineTimer limit(timeout);
    ProcessResult result =
        co_await ProcessRunner::run("/usr/bin/git", always + arguments, {}, timeout);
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

Task<ProcessResult> commit(QList<FileChange> files, QString folder, QString message) {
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
    co_return co_await run(QStringList{"commit", "-m", message, "--"} + all, folder, timeForHooks);
}

Task<ProcessResult> commitAll(QString folder, QString message) {
    const ProcessResult added = co_await run({"add", "-A"}, folder);
    if (added.status != 0)
        co_return added;
    co_return co_await run({"commit", "-m", message}, folder, timeForHooks);
}

Task<ProcessResult> push(QString folder) {
    return run({"push", "-u", "origin", "HEAD"}, folder, timeForHooks);
}

Task<ProcessResult> pullRequest(QString folder) {
    const QString program = co_await CLIEnvironment::find("gh");
    if (program.isEmpty())
        co_return ProcessResult{-1, {}, "gh not installed"};
    co_return co_await ProcessRunner::run(program, {"pr", "create", "--fill"}, folder, 120s);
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
