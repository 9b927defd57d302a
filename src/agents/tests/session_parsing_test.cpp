#include "agents/projects/session_parsing.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

const QDateTime modified(QDate(2026, 3, 5), QTime(12, 0));

QString shown(const std::optional<SessionSummary> &session) {
    return session ? session->id + ' ' + session->cwd + ' ' + session->title : "none";
}

} // namespace

TEST(SessionParsing, ReadsFolderAndTitleOfClaudeCodeSessions) {
    struct Case {
        const char *file;
        QString session;
    };
    const QString sixty(60, 'a');
    const QByteArray longTitle =
        R"({"cwd":"/p","type":"user","message":{"content":")" + sixty.toUtf8() + R"(b"}})";
    const Case cases[] = {
        {R"(no JSON
{"type":"user","isMeta":true,"cwd":"/p","message":{"content":"meta"}}
{"type":"user","cwd":"/q","message":{"content":"<command>"}}
{"type":"user","message":{"content":[{"type":"image"},{"text":" "},{"text":"\n Fix it\nnow"}]}}
{"type":"user","message":{"content":"later"}})",
         "S /p Fix it"},
        {R"({"cwd":"/p","type":"assistant","message":{"content":"a"}})", "S /p "},
        {R"({"cwd":"/p","type":"user","message":{"content":[{"text":"a"},"b"]}})", "S /p "},
        {longTitle.constData(), "S /p " + sixty + "…"},
        {R"({"type":"user","message":{"content":"no folder"}})", "none"},
        {"", "none"},
    };
    for (const Case &c : cases)
        EXPECT_EQ(shown(SessionParsing::claude("S", QByteArray(c.file).split('\n'), modified)),
                  c.session);
    EXPECT_FALSE(SessionParsing::claude("--help", {R"({"cwd":"/p"})"}, modified));
}

TEST(SessionParsing, ReadsCodexSessionsByTheirFirstLine) {
    const QByteArray meta = R"({"type":"session_meta","payload":{"id":"S","cwd":"/p"}})";
    const auto parse = [](const QList<QByteArray> &lines) {
        return shown(SessionParsing::codex(lines, modified));
    };
    EXPECT_EQ(
        parse(
            {meta,
             R"({"type":"response_item","payload":{"type":"message","role":"assistant","content":"x"}})",
             R"({"type":"response_item","payload":{"type":"message","role":"user","content":"<env>"}})",
             R"({"type":"event_msg","payload":{"type":"user_message","message":"Fix it"}})",
             R"({"type":"response_item","payload":{"type":"message","role":"user","content":"later"}})"}),
        "S /p Fix it");
    EXPECT_EQ(parse({meta}), "S /p ");
    EXPECT_EQ(parse({"{}", meta}), "none");
    EXPECT_EQ(parse({}), "none");
    EXPECT_EQ(parse({R"({"type":"session_meta","payload":{"id":"-c","cwd":"/p"}})"}), "none");
}
