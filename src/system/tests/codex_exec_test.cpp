#include "system/agent_programs/codex_exec.h"

#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

/// Leaves its arguments, one a line, and its answer where it was told to.
constexpr char codex[] = R"(
printf '%s\n' "$@" > ~/arguments
pwd > ~/folder
cat > ~/input
while [ "$1" != -o ]; do shift; done
printf ' Perché no? \n' > "$2"
)";

} // namespace

TEST(CodexExec, AsksOneQuestion) {
    UserPrograms::install("codex", codex);
    const QString answer = runTask(CodexExec::run(
        {.prompt = "-v?", .model = "gpt", .effort = "low", .images = {"no base64", "SlBFRw=="}}));
    EXPECT_EQ(answer, " Perché no? \n");
    const QString folder = UserPrograms::read("folder").trimmed();
    EXPECT_EQ(
        UserPrograms::read("arguments"),
        QString("exec\n--skip-git-repo-check\n--ephemeral\n--sandbox\nread-only\n-m\ngpt\n-c\n"
                "model_reasoning_effort=low\n-c\nproject_doc_max_bytes=0\n-o\n%1/"
                "answer.txt\n--image=%1/image-1.jpg\n--\n"
                "-\n")
            .arg(folder));
    EXPECT_EQ(UserPrograms::read("input"), "-v?");
    EXPECT_FALSE(QFile::exists(folder));
}

TEST(CodexExec, GivesNothingWhenItFails) {
    UserPrograms::install("codex", QByteArray(codex) + "exit 1");
    EXPECT_EQ(runTask(CodexExec::run({})), "");
    UserPrograms::install("codex", QByteArray(codex) + "exec sleep 60");
    EXPECT_EQ(runTask(CodexExec::run({.timeout = 300ms})), "");
    UserPrograms::remove("codex");
    EXPECT_EQ(runTask(CodexExec::run({})), "");
}
