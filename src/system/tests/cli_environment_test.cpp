#include "system/process/cli_environment.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(CLIEnvironment, KeepsWhatWasMeantForVeboFromItsChildren) {
    QProcessEnvironment own;
    own.insert("CLAUDE_CONFIG_DIR", "x");
    own.insert("ANTHROPIC_BASE_URL", "x");
    own.insert("TERM", "xterm");
    own.insert("LANG", "it_IT");
    own.insert("PATH", "/opt/vebo:/usr/bin");
    const auto made = CLIEnvironment::made(own, "/home/me", "/usr/bin:/snap/bin");
    QStringList names = made.keys();
    names.sort();
    EXPECT_EQ(names, QStringList({"LANG", "NO_COLOR", "PATH", "TERM"}));
    EXPECT_EQ(made.value("TERM"), "dumb");
    const QString path = made.value("PATH");
    EXPECT_TRUE(path.startsWith("/home/me/.local/bin:/usr/bin:/snap/bin:")) << qPrintable(path);
    EXPECT_TRUE(path.endsWith(":/opt/vebo:/bin:/usr/sbin:/sbin")) << qPrintable(path);
}

TEST(CLIEnvironment, FindsPrograms) {
    EXPECT_TRUE(CLIEnvironment::which("sh").endsWith("/sh"));
    EXPECT_EQ(CLIEnvironment::which("no such program"), "");
    EXPECT_EQ(CLIEnvironment::which(""), "");
}
