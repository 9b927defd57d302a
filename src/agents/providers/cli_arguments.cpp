#include "agents/providers/cli_arguments.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace vebo::CLIArguments {

namespace {

/// Commands that `claude` must always ask for. Else it removes files of the project as it edits
/// them, and an "always" for `git push` also covers the forms that overwrite or delete branches. (A
/// rule that ends in ":*" would mean something else, hence the second star.)
QString claudeSettings() {
    QJsonArray rules;
    for (const char *command :
         {"rm *", "git *push *--force*", "git *push -f*", "git *push * -f*", "git *push -*f",
          "git *push -*f *", "git *push * -*f", "git *push * -*f *", "git *push *-uf*",
          "git *push *+*", "git *push*--delete*", "git *push* -d *", "git *push*--prune*",
          "git *push*--mirror*", "git *push* :**", "git *push*\":**", "git *push*':**",
          "git *reset *--hard*", "git *clean *"})
        rules.append(QString("Bash(%1)").arg(command));
    const QJsonObject settings{{"permissions", QJsonObject{{"ask", rules}}}};
    return QString::fromUtf8(QJsonDocument(settings).toJson(QJsonDocument::Compact));
}

} // namespace

QStringList claude(const RunOptions &options) {
    QStringList arguments{"-p",
                          "--input-format",
                          "stream-json",
                          "--output-format",
                          "stream-json",
                          "--verbose",
                          "--include-partial-messages"};
    if (options.fullAuto)
        arguments << "--dangerously-skip-permissions";
    else
        arguments << "--permission-mode" << "acceptEdits" << "--settings" << claudeSettings();
    arguments << "--permission-prompt-tool" << "stdio"; // also for its questions
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    if (!options.allowedTools.isEmpty())
        arguments << "--allowedTools" << options.allowedTools;
    return arguments;
}

QStringList codex(const RunOptions &options, UserConfig config) {
    QStringList arguments{"exec"};
    if (options.resumeID)
        arguments << "resume";
    arguments << "--json" << "--skip-git-repo-check";
    if (config == UserConfig::ignored)
        arguments << "--ignore-user-config";
    if (options.fullAuto)
        arguments << "--dangerously-bypass-approvals-and-sandbox";
    else if (options.resumeID)
        arguments << "-c" << R"(sandbox_mode="workspace-write")";
    else
        arguments << "--sandbox" << "workspace-write";
    if (options.resumeID)
        arguments << "--" << *options.resumeID;
    else
        arguments << "-C" << options.cwd << "--";
    return arguments << "-"; // in place of the prompt
}

QStringList gemini(const RunOptions &options) {
    QStringList arguments{"--output-format", "stream-json", "--approval-mode",
                          options.fullAuto ? "yolo" : "auto_edit"};
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    return arguments;
}

} // namespace vebo::CLIArguments
