#include "agents/providers/cli_arguments.h"

namespace vebo::CLIArguments {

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
