#include "agents/projects/git.h"

#include <QRegularExpression>

#include "agents/projects/diff_summary.h"
#include "system/process/cli_environment.h"

namespace vebo::Git {

namespace {

Task<std::optional<QString>> line(QStringList arguments, QString folder) {
    const ProcessResult result = co_await run(arguments, folder);
    co_return result.status == 0 ? std::optional(result.output.trimmed()) : std::nullopt;
}

Task<QString> untracked(QString folder) {
    co_return (co_await run({"ls-files", "--others", "--exclude-standard"}, folder)).output;
}

} // namespace

Task<ProcessResult> run(QStringList arguments, QString folder, milliseconds timeout) {
    // Names of files are names, never patterns that stand for others.
    const QStringList always{"--literal-pathspecs", "-c", "core.quotePath=false", "-C", folder};
    co_return co_await ProcessRunner::run("/usr/bin/git", always + arguments, {}, timeout);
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

Task<std::optional<bool>> hasChanges(QString folder) {
    const auto status = co_await line({"status", "--porcelain"}, folder);
    co_return status ? std::optional(!status->isEmpty()) : std::nullopt;
}

Task<std::optional<Snapshot>> snapshot(QString folder) {
    // During a merge it says what is in its way instead of making a commit.
    std::optional<QString> base = co_await line({"stash", "create"}, folder);
    if (base.value_or(QString()).isEmpty())
        base = co_await head(folder);
    if (!base)
        co_return std::nullopt;
    const QStringList names = (co_await untracked(folder)).split('\n', Qt::SkipEmptyParts);
    co_return Snapshot{*base, QSet(names.begin(), names.end())};
}

Task<DiffStats> stats(QString folder, Snapshot since) {
    const auto numstat = co_await run({"diff", "--numstat", "--no-renames", since.base}, folder);
    const auto names = co_await run({"diff", "--name-status", "--no-renames", since.base}, folder);
    co_return DiffSummary::parse(numstat.output, names.output, co_await untracked(folder),
                                 since.untracked);
}

Task<QString> diffText(QString folder, QString base) {
    QString text = (co_await run({"diff", "--no-color", "--no-renames", base}, folder)).output;
    const QStringList names = (co_await untracked(folder)).split('\n', Qt::SkipEmptyParts);
    for (const QString &name : names)
        text += "\nnew file: " + name;
    co_return text;
}

Task<ProcessResult> commit(QList<FileChange> files, QString folder, QString message) {
    QStringList all, present;
    for (const FileChange &file : files) {
        all.append(file.path);
        if (file.status != FileChange::Status::deleted) // `git add` may not find it any more
            present.append(file.path);
    }
    if (!present.isEmpty()) {
        const ProcessResult added = co_await run(QStringList{"add", "-A", "--"} + present, folder);
        if (added.status != 0)
            co_return added;
    }
    co_return co_await run(QStringList{"commit", "-m", message, "--"} + all, folder);
}

Task<ProcessResult> commitAll(QString folder, QString message) {
    const ProcessResult added = co_await run({"add", "-A"}, folder);
    if (added.status != 0)
        co_return added;
    co_return co_await run({"commit", "-m", message}, folder);
}

Task<ProcessResult> pullRequest(QString folder) {
    const QString program = co_await CLIEnvironment::find("gh");
    if (program.isEmpty())
        co_return ProcessResult{-1, {}, "gh not installed"};
    co_return co_await ProcessRunner::run(program, {"pr", "create", "--fill"}, folder, 120s);
}

QString reason(const ProcessResult &result) {
    for (const QString &text : (result.error + '\n' + result.output).split('\n'))
        if (const QString line = text.trimmed(); !line.isEmpty() && !line.startsWith("hint:"))
            return line;
    return "git failed";
}

} // namespace vebo::Git
