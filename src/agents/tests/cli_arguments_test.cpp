/*
 * Pins down the command lines for Codex, Gemini and Claude Code, for fresh, resumed and fully
 * automatic runs. Nothing is started: the argument lists are joined with spaces and compared.
 */
#include <gtest/gtest.h>

#include "agents/providers/claude/claude_code_run.h"
#include "agents/providers/codex/codex_run.h"
#include "agents/providers/gemini/gemini_stream_parser.h"

using namespace vebo;

TEST(CLIArguments, SayHowEachAgentWorks) {
    const RunOptions fresh{.cwd = "/p"}, resumed{.cwd = "/p", .resumeID = "S"};
    const RunOptions automatic{.cwd = "/p", .fullAuto = true};
    const RunOptions both{.cwd = "/p", .resumeID = "S", .fullAuto = true};
    using enum CodexRun::UserConfig;
    // The user's own config is read unless a case says otherwise; "ignored" adds
    // --ignore-user-config.
    const auto codex = [](const RunOptions &options, CodexRun::UserConfig config = read) {
        return CodexRun::arguments(options, config).join(' ');
    };
    EXPECT_EQ(codex(fresh),
              "exec --json --skip-git-repo-check --sandbox workspace-write -C /p -- -");
    EXPECT_EQ(codex(automatic, ignored), "exec --json --skip-git-repo-check --ignore-user-config "
                                         "--dangerously-bypass-approvals-and-sandbox -C /p -- -");
    // A resumed run gets its sandbox through -c and has no -C for the folder. The "--" keeps the
    // session ID behind it from being taken for an option.
    EXPECT_EQ(codex(resumed), "exec resume --json --skip-git-repo-check "
                              "-c sandbox_mode=\"workspace-write\" -- S -");
    EXPECT_EQ(codex(both), "exec resume --json --skip-git-repo-check "
                           "--dangerously-bypass-approvals-and-sandbox -- S -");

    EXPECT_EQ(GeminiStreamParser::arguments(resumed).join(' '),
              "--output-format stream-json --approval-mode auto_edit --resume S --skip-trust");
    EXPECT_EQ(GeminiStreamParser::arguments(automatic).join(' '),
              "--output-format stream-json --approval-mode yolo --skip-trust");
    // Only the end is compared, where full auto makes the difference.
    EXPECT_TRUE(ClaudeCodeRun::arguments(automatic).join(' ').endsWith(
        " --dangerously-skip-permissions --permission-prompt-tool stdio"));
}
