#include "agents/providers/cli_arguments.h"

namespace vebo::CLIArguments {

namespace {

/// No program may take what the user said for an option.
QString guarded(const QString &prompt) {
    return prompt.startsWith('-') ? ' ' + prompt : prompt;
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
        arguments << "--permission-mode" << "acceptEdits" << "--permission-prompt-tool" << "stdio";
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    if (!options.allowedTools.isEmpty())
        arguments << "--allowedTools" << options.allowedTools;
    return arguments;
}

QStringList codex(const QString &prompt, const RunOptions &options, bool ignoreUserConfig) {
    QStringList arguments{"exec"};
    if (options.resumeID)
        arguments << "resume";
    arguments << "--json" << "--skip-git-repo-check";
    if (ignoreUserConfig)
        arguments << "--ignore-user-config";
    if (options.fullAuto)
        arguments << "--dangerously-bypass-approvals-and-sandbox";
    else if (options.resumeID)
        arguments << "-c" << R"(sandbox_mode="workspace-write")";
    else
        arguments << "--sandbox" << "workspace-write";
    if (options.resumeID)
        arguments << *options.resumeID;
    else
        arguments << "-C" << options.cwd;
    return arguments << guarded(prompt);
}

QStringList gemini(const QString &prompt, const RunOptions &options) {
    QStringList arguments{
        "-p",          guarded(prompt),   "--output-format",
        "stream-json", "--approval-mode", options.fullAuto ? "yolo" : "auto_edit"};
    if (options.resumeID)
        arguments << "--resume" << "latest";
    return arguments;
}

} // namespace vebo::CLIArguments
