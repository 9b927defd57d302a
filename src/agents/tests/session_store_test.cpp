/*
 * Checks how whole sessions are read and how they are found in a home folder. The first tests feed
 * a reader bytes in the format of each agent and compare the entries: words of the user, words of
 * the agent, and tool calls gathered into groups. The others write session files with chosen times
 * into a temporary home, where the store looks for them, sorts them newest first and reads them
 * whole or from the end. Order and limits depend on the files' modification times, so these are
 * set explicitly.
 */
#include "agents/sessions/session_store.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QDir>
#include <QTemporaryDir>

#include "agents/providers/coding_agent.h"
#include "base/enum_names.h"

using namespace vebo;

namespace {

/// "user: Fix it", "tools: Read a.txt, Edit b.txt"
QStringList shown(const QList<SessionEntry> &entries) {
    QStringList lines;
    for (const SessionEntry &entry : entries) {
        QStringList tools;
        for (const SessionEntry::Tool &tool : entry.tools)
            tools += tool.name + ' ' + tool.detail;
        // An entry has either words or tools in these tests, so the two can simply follow each
        // other. A tool without a detail leaves a space at its end.
        lines += enumName(entry.kind) + ": " + entry.text + tools.join(", ");
    }
    return lines;
}

// By value, since QBuffer needs bytes it may change.
SessionTranscript read(const SessionReader &reader, QByteArray file) {
    QBuffer buffer(&file);
    buffer.open(QBuffer::ReadOnly);
    return reader.transcript(buffer);
}

} // namespace

TEST(SessionTranscript, OfClaudeCode) {
    // The transcript leaves out lines that are meta, from a side chain, of an unknown type, broken
    // or unfinished, as well as tool results and notes of an interruption. What they separate
    // still belongs together: "On it." and "First a look." become one entry with a blank line
    // between them, and the calls of Read and Bash one group, although a result stands between
    // them.
    const SessionTranscript transcript = read(sessionReader<AITarget::claudeCode>(), R"(
{"type":"summary","summary":"Tests"}
{"type":"user","message":{"role":"user","content":" Fix the tests "}}
{"type":"user","isMeta":true,"message":{"content":"meta"}}
{"type":"user","isSidechain":true,"message":{"content":"side"}}
{"type":"user","isCompactSummary":true,"message":{"content":"This session is being continued"}}
{"type":"user","message":{"content":"<system-reminder>"}}
{"type":"assistant","message":{"content":[{"type":"text","text":"On it."}]}}
{"type":"api-request","message":{"content":"Fix the tests"}}
{"type":"assistant","message":{"content":[{"type":"thinking","thinking":"a"},{"type":"text","text":"First a look."}]}}
{"type":"assistant","message":{"content":[{"type":"tool_use","name":"Read","input":{"file_path":"/p/a.txt"}}]}}
{"type":"user","message":{"content":[{"type":"tool_result","content":"one"}]}}
{"type":"assistant","message":{"content":[{"type":"tool_use","name":"Bash","input":{"command":"npm test"}}]}}
not JSON
{"type":"user","message":{"content":[{"type":"text","text":"[Request interrupted by user for tool use]"}]}}
{"type":"custom-title","customTitle":"The basket"}
{"type":"summary","summary":"Later"}
{"type":"user","message":{"content":[{"type":"text","text":"Go on"},{"type":"image"}]}}
{"type":"assistant","message":{"content":[{"type":"tool_use"}]}}
{"type":"assistant","message":{"content":[{"type":"text","text":"still being wri)");
    // The title given by the user wins over both summaries, even the one written after it.
    EXPECT_EQ(transcript.title, "The basket");
    // Paths are shortened to their last two parts, so "/p/a.txt" is told as "p/a.txt". The call
    // without name and input still appears, as "Tool Tool".
    EXPECT_EQ(
        shown(transcript.entries),
        QStringList({"user: Fix the tests", "assistant: On it.\n\nFirst a look.",
                     "tools: Read p/a.txt, Bash npm test", "user: Go on", "tools: Tool Tool"}));
}

TEST(SessionTranscript, OfCodexInBothForms) {
    // The user's words stand here twice, as an event and as a response item, and must be told
    // once. Commands come as a string or as a list, and in both the shell around them is taken
    // off: "/bin/zsh -lc 'ls -la'" becomes "ls -la".
    const QByteArray older = R"(
{"type":"event_msg","payload":{"type":"user_message","message":"Fix it"}}
{"type":"response_item","payload":{"type":"message","role":"user","content":"Fix it"}}
{"type":"response_item","payload":{"type":"function_call","name":"exec_command","arguments":"{\"cmd\":\"/bin/zsh -lc 'ls -la'\"}"}}
{"type":"response_item","payload":{"type":"function_call","name":"shell","arguments":"{\"command\":[\"bash\",\"-lc\",\"make\"]}"}}
{"type":"response_item","payload":{"type":"custom_tool_call","name":"apply_patch","input":"*** Begin"}}
{"type":"event_msg","payload":{"type":"agent_message","message":"Done."}}
)";
    EXPECT_EQ(shown(read(sessionReader<AITarget::codex>(), older).entries),
              QStringList({"user: Fix it", "tools: Shell ls -la, Shell make, apply_patch ",
                           "assistant: Done."}));

    // Wraps an item as a completed one and ends the line, so that the results can be joined with
    // plus.
    const auto item = [](const QByteArray &item) {
        return R"({"type":"event_msg","payload":{"type":"item_completed","item":)" + item + "}}\n";
    };
    const QByteArray newer =
        item(R"({"type":"UserMessage","content":[{"type":"text","text":"Go on"}]})") +
        R"({"type":"response_item","payload":{"type":"custom_tool_call","name":"exec"}})" + '\n' +
        item(R"({"type":"AgentMessage","content":[{"type":"Text","text":"On it."}]})") +
        item(R"({"type":"Reasoning"})") +
        item(R"({"type":"CommandExecution","command":["/bin/bash","-lc","ls"]})") +
        item(R"({"type":"FileChange","changes":{"/p/a/c.txt":{},"/p/a/b.txt":{},"/p/d.txt":{}}})") +
        item(R"({"type":"McpToolCall","server":"web","tool":"open"})") +
        item(R"({"type":"Extension","kind":"search"})");
    // Once completed items occur, they alone are told: nothing of the older lines remains, nor the
    // call of "exec", which would otherwise double the command. The changed files are in order of
    // their paths, not of the line: two are named and the third is counted as "+1".
    EXPECT_EQ(shown(read(sessionReader<AITarget::codex>(), older + newer).entries),
              QStringList({"user: Go on", "assistant: On it.",
                           "tools: Shell ls, Edit a/b.txt, a/c.txt +1, MCP web.open, Web search"}));
}

TEST(SessionTranscript, OfGeminiHasEachMessageOnce) {
    // Message 3 is written three times, first without its call and then with two states of it. The
    // shared id makes it one message, so "On it." and "make" appear once each. The session context
    // and the function's response are no words of the user.
    EXPECT_EQ(shown(read(sessionReader<AITarget::gemini>(), R"(
{"sessionId":"S","kind":"main"}
{"id":"1","type":"user","content":[{"text":"<session_context>\nToday is Sunday"}]}
{"id":"2","type":"user","content":[{"text":"Fix the tests\n"}]}
{"$set":{"lastUpdated":"2026-12-27T11:00:00.375Z"}}
{"id":"3","type":"gemini","content":"On it."}
{"id":"3","type":"gemini","content":"On it.","toolCalls":[{"name":"run_shell_command","args":{"command":"make"},"status":"scheduled"}]}
{"id":"3","type":"gemini","content":"On it.","toolCalls":[{"name":"run_shell_command","args":{"command":"make"},"status":"success"}]}
{"id":"4","type":"user","content":[{"functionResponse":{"name":"run_shell_command"}}]}
{"id":"5","type":"gemini","content":[{"text":"They pass."}]})")
                        .entries),
              QStringList({"user: Fix the tests", "assistant: On it.", "tools: Shell make",
                           "assistant: They pass."}));
}

namespace {

/// A home folder with sessions of all agents.
struct SessionStoreTest : testing::Test {
    const QTemporaryDir home;
    // Stands after the home folder, from which it is made.
    const QString folder = home.filePath("orto");

    // The folder has to exist, because sessions whose folder is gone are left out.
    SessionStoreTest() { QDir().mkpath(folder); }

    static QByteArray userLine(const QByteArray &text) {
        return R"({"type":"user","message":{"content":")" + text + "\"}}\n";
    }
    /// Writes a file of the home folder, changed so many seconds after noon.
    void write(const QString &path, const QByteArray &content, int seconds) const {
        QFile file(home.filePath(path));
        QDir().mkpath(QFileInfo(file).path());
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(content);
        // Writes the buffered bytes out before the time is set; written later, they would change
        // the time again.
        file.flush();
        file.setFileTime(QDateTime({2026, 3, 5}, {12, 0}).addSecs(seconds),
                         QFile::FileModificationTime);
    }
    // The id is the file's name. The first line holds only the folder, and the next gives the
    // title, such as "about two".
    void claude(const QString &id, int seconds, const QString &cwd, const QByteArray &more = {}) {
        write(".claude/projects/-p/" + id + ".jsonl",
              "{\"cwd\":\"" + cwd.toUtf8() + "\"}\n" + userLine("about " + id.toUtf8()) + more,
              seconds);
    }
    // Here the id stands inside the file, so two files can belong to one session.
    void codex(const QString &name, const QByteArray &id, int seconds) {
        write(".codex/sessions/2026/03/05/" + name,
              R"({"type":"session_meta","payload":{"id":")" + id + R"(","cwd":")" +
                  folder.toUtf8() + "\"}}\n",
              seconds);
    }
    void gemini(const QByteArray &id, int seconds) {
        // The session file names no folder; it is taken from this file beside the chats.
        write(".gemini/tmp/orto/.project_root", folder.toUtf8(), 0);
        write(".gemini/tmp/orto/chats/session-" + id + ".jsonl",
              R"({"sessionId":")" + id + "\",\"kind\":\"main\"}\n" +
                  R"({"type":"user","content":[{"text":"Fix it"}]})",
              seconds);
    }
    // Searches the disk anew at each call, so files written in between are seen.
    QStringList found() const {
        QStringList ids;
        for (const SessionSummary &session : SessionStore::find(home.path()))
            ids += session.id;
        return ids;
    }
};

} // namespace

TEST_F(SessionStoreTest, FindsTheNewestOfAllAgents) {
    EXPECT_EQ(found(), QStringList());
    claude("one", 10, folder);
    claude("two", 30, folder);
    // What must be left out is dated 90, later than the rest, so it would head the list if it were
    // let in.
    claude("gone", 90, home.filePath("gone"));
    // This worktree does not exist either, but the repository around it does, and that is enough.
    claude("merged", 15, folder + "/.vebo/worktrees/job-2-a");
    // Only files directly in a project's folder count, not those further down, and the next two
    // fail by their ending and by lying too high.
    claude("one/deeper", 90, folder);
    write(".claude/projects/-p/notes.txt", "{}", 90);
    write(".claude/projects/file.jsonl", "{}", 90);
    codex("rollout-a.jsonl", "three", 20);
    // The same id again, twenty seconds later: the session is listed once, with the later time,
    // and so comes first.
    codex("rollout-b.jsonl", "three", 40);
    codex("rollout-c.jsonl", "four", 30);
    codex("other.jsonl", "five", 90);
    gemini("six", 5);
    claude("--help", 90, folder); // an option for its agent
    // An id that starts with a dash is refused for Codex as well.
    codex("rollout-d.jsonl", "-c", 90);
    // The times are 40, 30, 30, 15, 10 and 5; in the tie, Claude Code's session stands before the
    // one of Codex.
    EXPECT_EQ(found(), QStringList({"three", "two", "four", "merged", "one", "six"}));

    const SessionSummary two = SessionStore::find(home.path())[1];
    EXPECT_EQ(two.title, "about two");
    EXPECT_EQ(two.file, home.filePath(".claude/projects/-p/two.jsonl"));
    const SessionSummary six = SessionStore::find(home.path()).last();
    EXPECT_EQ(six.target, AITarget::gemini);
    EXPECT_EQ(six.cwd + ' ' + six.title, folder + " Fix it");
    // Makes 48 usable sessions of Claude Code. The 43 found match its newest 40 with two of Codex
    // and one of Gemini, so a busy agent does not push out the others.
    for (int session = 0; session < 45; ++session)
        claude(QString::number(session), 100 + session, folder);
    EXPECT_EQ(found().size(), 43);
    EXPECT_EQ(found().first(), "44");

    QDir().mkpath(home.filePath("shop"));
    // The oldest of all and beyond the limit, but the only one in its folder. It is kept, as
    // otherwise the project would vanish from the list.
    claude("old", 1, home.filePath("shop"));
    EXPECT_EQ(found().size(), 44) << "its project is still known";
}

TEST_F(SessionStoreTest, ALongSessionIsReadFromItsEnd) {
    QByteArray lines;
    // About 5 MB of lines, each numbered at its end so that no two entries are equal.
    for (int line = 0; line < 100; ++line)
        lines += userLine(QByteArray(50'000, 'x') + QByteArray::number(line));
    claude("long", 0, folder, lines);
    const SessionSummary session = SessionStore::find(home.path()).first();
    const auto all = SessionStore::read(session), end = SessionStore::readEnd(session);
    ASSERT_TRUE(all && end);
    // The hundred lines and the one with "about long"; neighbouring words of the user are not
    // joined.
    EXPECT_EQ(all->entries.size(), 101);
    EXPECT_TRUE(all->isWhole);
    EXPECT_FALSE(end->isWhole);
    // More than 30 entries of 50,000 bytes, so over 1.5 MB are read from the end.
    EXPECT_GT(end->entries.size(), 30);
    // The part read is exactly the tail of the whole. A line cut by its beginning must not show up
    // as a broken entry.
    EXPECT_EQ(end->entries, all->entries.last(end->entries.size()));

    // One second newer than the long session, so it is the first one found.
    claude("short", 1, folder);
    EXPECT_TRUE(SessionStore::readEnd(SessionStore::find(home.path()).first())->isWhole);
    // Neither a session without a file nor one whose file is gone gives an empty transcript: both
    // calls fail.
    EXPECT_FALSE(SessionStore::readEnd({}));
    EXPECT_FALSE(SessionStore::read({.file = home.filePath("gone")}));
}
