/*
 * Checks what is read from a session file for a list of sessions: its id, its folder and a title
 * taken from the user's first real words. Files are given as bytes in memory and the result is
 * compared as one line of text. Claude Code's sessions are searched line by line for folder and
 * title, while Codex's must introduce themselves on their first line.
 */
#include <gtest/gtest.h>
#include <QBuffer>

#include "agents/providers/coding_agent.h"

using namespace vebo;

namespace {

// Without a title the line ends in a space, as in "S /p ", which differs from "none", where there
// is no session at all.
QString shown(const std::optional<SessionSummary> &session) {
    return session ? session->id + ' ' + session->cwd + ' ' + session->title : "none";
}

// Taken by value because QBuffer needs bytes it may change. The id "S" comes from the file's name.
QString claude(QByteArray file) {
    QBuffer buffer(&file);
    buffer.open(QBuffer::ReadOnly);
    return shown(sessionReader<AITarget::claudeCode>().summary(buffer, "/p/S.jsonl"));
}

QString codex(const QByteArrayList &lines) {
    QByteArray file = lines.join('\n');
    QBuffer buffer(&file);
    buffer.open(QBuffer::ReadOnly);
    return shown(sessionReader<AITarget::codex>().summary(buffer, {}));
}

// The text is pasted into the JSON as it is, so it must not need escaping.
QByteArray codexMessage(const QByteArray &role, const QByteArray &text) {
    return R"({"type":"response_item","payload":{"type":"message","role":")" + role +
           R"(","content":[{"type":"input_text","text":")" + text + R"("}]}})";
}

} // namespace

TEST(SessionParsing, ReadsFolderAndTitleOfClaudeCodeSessions) {
    struct Case {
        QByteArray file;
        QString session;
    };
    const QString sixty(60, 'a');
    // In the first case the folder comes from the first line that has one, even a meta line, and
    // "/q" comes too late. Commands, interruptions, summaries and blank texts are passed over
    // until "\n Fix it\nnow", of which the first line is taken. A title is cut after 60
    // characters. Without a usable title the session still counts; without a folder, as a
    // sub-agent, or with its only line unfinished, it does not.
    const Case cases[] = {
        {R"(no JSON
{"type":"user","isMeta":true,"cwd":"/p","message":{"content":"meta"}}
{"type":"user","cwd":"/q","message":{"content":"<command>"}}
{"type":"user","message":{"content":[{"type":"text","text":"[Request interrupted by user]"}]}}
{"type":"user","isCompactSummary":true,"message":{"content":"This session is being continued"}}
{"type":"user","message":{"content":[{"type":"image"},{"text":" "},{"text":"\n Fix it\nnow"}]}}
{"type":"user","message":{"content":"later"}})",
         "S /p Fix it"},
        {R"({"cwd":"/p","type":"assistant","message":{"content":"a"}})", "S /p "},
        {R"({"cwd":"/p","type":"user","message":{"content":[{"text":"a"},"b"]}})", "S /p "},
        {R"({"cwd":"/p","type":"user","message":{"content":")" + sixty.toUtf8() + R"(b"}})",
         "S /p " + sixty + "…"},
        {R"({"type":"user","message":{"content":"no folder"}})", "none"},
        {R"({"type":"user","isSidechain":true,"cwd":"/p","message":{"content":"a sub-agent"}})",
         "none"},
        {R"({"type":"user","cwd":"/p","message":{"content":"still being wri)", "none"},
        {"", "none"},
    };
    for (const Case &c : cases)
        EXPECT_EQ(claude(c.file), c.session);
}

TEST(SessionParsing, ReadsCodexSessionsByTheirFirstLine) {
    const QByteArray meta = R"({"type":"session_meta","payload":{"id":"S","cwd":"/p"}})";
    const QByteArray own(100'000, 'x'); // its instructions stand before the user's words
    // The title is found behind 100,000 bytes of instructions, and "<env>" is passed over as not
    // being the user's words.
    EXPECT_EQ(codex({meta, codexMessage("developer", own), codexMessage("user", "<env>"),
                     R"({"type":"event_msg","payload":{"type":"user_message","message":"Fix it"}})",
                     codexMessage("user", "later")}),
              "S /p Fix it");
    // With 300,000 bytes in front, the title is out of reach, but the folder from the first line
    // still makes it a session.
    EXPECT_EQ(codex({meta, codexMessage("developer", own.repeated(3)), codexMessage("user", "a")}),
              "S /p ")
        << "no more is read for a title";
    // The introduction counts on the first line only; on the second it is ignored.
    EXPECT_EQ(codex({"{}", meta}), "none");
    EXPECT_EQ(codex({}), "none");
    EXPECT_EQ(codex({R"({"type":"session_meta","payload":{"id":"S","cwd":"/p",)"
                     R"("thread_source":"subagent"}})"}),
              "none");
}
