#include "system/process/cli_process.h"

#include <csignal>

#include <QDir>
#include <QFile>

#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A shell script whose lines and end are noted.
struct Noted {
    std::unique_ptr<CLIProcess> process;
    QStringList lines;
    std::optional<int> status;
    QString errorTail;

    explicit Noted(const QString &script, bool keepStdinOpen = false)
        : process(std::make_unique<CLIProcess>("/bin/sh", QStringList{"-c", script}, "/",
                                               keepStdinOpen)) {
        process->onLine = [this](const QString &line) {
            EXPECT_FALSE(status);
            lines.append(line);
        };
        process->onExit = [this](int ended, const QString &tail) {
            status = ended;
            errorTail = tail;
        };
        EXPECT_TRUE(process->start());
    }
    void waitForExit() {
        ASSERT_TRUE(waitUntil([this] { return status.has_value(); }, 150s));
    }
    void waitForLine() {
        ASSERT_TRUE(waitUntil([this] { return !lines.isEmpty(); }));
    }
};

/// Not even a process that has ended and waits for whoever inherited it.
bool isAlive(int process) {
    QFile file(QString("/proc/%1/stat").arg(process));
    return file.open(QFile::ReadOnly) && !file.readAll().contains(") Z ");
}

} // namespace

TEST(CLIProcess, DeliversLinesBeforeTheExit) {
    Noted child("printf ab; printf 'c\n\n'; echo why >&2; printf f; exit 3");
    child.waitForExit();
    EXPECT_EQ(child.lines, QStringList({"abc", "f"}));
    EXPECT_EQ(child.status, 3);
    EXPECT_EQ(child.errorTail, "why\n");
}

TEST(CLIProcess, SurvivesAHundredMegabytesWithoutALineBreak) {
    Noted child("many() { head -c 100000000 /dev/zero | tr '\\0' x; }; many >&2; many");
    child.waitForExit();
    ASSERT_EQ(child.lines.size(), 1);
    EXPECT_EQ(child.lines[0].size(), LineBuffer::longestLine);
    EXPECT_EQ(child.errorTail.size(), 8192);
}

TEST(CLIProcess, IsTalkedToInLines) {
    Noted child("cat", true);
    child.process->write("ciao");
    child.process->write(QString(300'000, 'x')); // more than the pipe holds
    child.process->closeStdin();
    child.waitForExit();
    EXPECT_EQ(child.lines, QStringList({"ciao", QString(300'000, 'x')}));
    child.process->write("too late");
}

TEST(CLIProcess, MayCloseItsOutputsLongBeforeItsEnd) {
    Noted child("echo a; exec >&- 2>&-; sleep 0.2; exit 5");
    child.waitForExit();
    EXPECT_EQ(child.status, 5);
}

TEST(CLIProcess, EndsWithAllThatItStarted) {
    // Each tells its number once it is in its place.
    for (const QString &manner : {"sleep 60 & echo $!", "trap '' TERM; sleep 60 & echo $!",
                                  "setsid sh -c 'echo $$; exec sleep 60' &"}) {
        Noted child(manner + "\nsleep 60; exit");
        child.waitForLine();
        const int grandchild = child.lines[0].toInt();
        ASSERT_TRUE(isAlive(grandchild));
        child.process.reset();
        EXPECT_TRUE(waitUntil([&] { return !isAlive(grandchild); })) << qPrintable(manner);
        EXPECT_FALSE(child.status);
    }
}

TEST(CLIProcess, WhenItIsKilledItsCommandsEndToo) {
    CLIProcess agent("/bin/sh", {"-c", "setsid sleep 60 & echo $!; kill -KILL $$"}, "/", false,
                     {{"VEBO_TEST_MARK", "killed"}});
    int command = 0;
    agent.onLine = [&](const QString &line) { command = line.toInt(); };
    ASSERT_TRUE(agent.start());
    ASSERT_TRUE(waitUntil([&] { return command > 0; }));
    EXPECT_TRUE(waitUntil([&] { return !isAlive(command); }));
}

TEST(CLIProcess, EndsWhenVeboIsKilled) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // The test that dies is a process of its own, which runs these lines once more.
    if (!qEnvironmentVariableIsSet("VEBO_TEST_NOTE"))
        qputenv("VEBO_TEST_NOTE", qgetenv("XDG_DATA_HOME") + "/grandchildren");
    QFile note(qEnvironmentVariable("VEBO_TEST_NOTE"));
    const auto startAndDie = [&note] {
        Noted child("trap '' TERM; sleep 60 & echo $!; setsid sleep 60 & echo $!; sleep 600; exit");
        ASSERT_TRUE(waitUntil([&] { return child.lines.size() == 2; }));
        ASSERT_TRUE(note.open(QFile::WriteOnly | QFile::Unbuffered));
        note.write(child.lines.join(' ').toUtf8());
        QDir().rmdir(qEnvironmentVariable("XDG_DATA_HOME"));
        raise(SIGKILL);
    };
    EXPECT_EXIT(startAndDie(), testing::KilledBySignal(SIGKILL), "");
    ASSERT_TRUE(note.open(QFile::ReadOnly));
    for (const QByteArray &grandchild : note.readAll().split(' '))
        EXPECT_TRUE(waitUntil([&] { return !isAlive(grandchild.toInt()); }));
}

TEST(CLIProcess, MayBeDestroyedByItsCallbacks) {
    Noted byLine("echo a; echo b");
    byLine.process->onLine = [&](const QString &line) {
        byLine.lines.append(line);
        byLine.process.reset();
    };
    byLine.waitForLine();

    Noted byExit("printf last");
    byExit.process->onExit = [&](int status, const QString &) {
        byExit.process.reset();
        byExit.status = status;
    };
    byExit.waitForExit();
    EXPECT_EQ(byLine.lines, QStringList("a"));
}

TEST(CLIProcess, FindsTheErrorWorthShowing) {
    const struct {
        QString output, line;
    } cases[] = {
        {"", ""},
        {" \n\t\n", ""},
        {"first\nnot signed in \n\n", "not signed in "},
        {"no model\r\nPermission allow rule x\n  \n", "no model"},
    };
    for (const auto &[output, line] : cases)
        EXPECT_EQ(CLIProcess::lastErrorLine(output), line);
}
