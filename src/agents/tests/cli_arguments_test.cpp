#include "agents/providers/cli_arguments.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(CLIArguments, SayHowEachAgentWorks) {
    const RunOptions fresh{.cwd = "/p"}, resumed{.cwd = "/p", .resumeID = "S"};
    const RunOptions automatic{.cwd = "/p", .fullAuto = true};
    const RunOptions both{.cwd = "/p", .resumeID = "S", .fullAuto = true};
    const auto codex = [](const RunOptions &options, bool ignores = false) {
        return CLIArguments::codex("-v", options, ignores).join(' ');
    };
    EXPECT_EQ(codex(fresh),
              "exec --json --skip-git-repo-check --sandbox workspace-write -C /p  -v");
    EXPECT_EQ(codex(automatic, true), "exec --json --skip-git-repo-check --ignore-user-config "
                                      "--dangerously-bypass-approvals-and-sandbox -C /p  -v");
    EXPECT_EQ(codex(resumed), "exec resume --json --skip-git-repo-check "
                              "-c sandbox_mode=\"workspace-write\" S  -v");
    EXPECT_EQ(codex(both), "exec resume --json --skip-git-repo-check "
                           "--dangerously-bypass-approvals-and-sandbox S  -v");

    EXPECT_EQ(CLIArguments::gemini("v-", resumed).join(' '),
              "-p v- --output-format stream-json --approval-mode auto_edit --resume latest");
    EXPECT_EQ(
        CLIArguments::gemini("-v", automatic),
        (QStringList{"-p", " -v", "--output-format", "stream-json", "--approval-mode", "yolo"}));
    EXPECT_EQ(CLIArguments::claude(automatic).last(), "--dangerously-skip-permissions");
}
