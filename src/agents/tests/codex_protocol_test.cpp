/*
 * Checks how Codex's JSON is turned into events and replies into JSON, without starting a process.
 * Lines of exec go through CodexStreamParser, those of the app server through CodexRPC, and both
 * show commands and paths in a short form. The tests are tables of an input and what must come of
 * it, with odd and incomplete lines among them.
 */
#include <gtest/gtest.h>

#include <QJsonArray>

#include "agents/providers/codex/codex_rpc.h"
#include "agents/providers/codex/codex_stream_parser.h"

using namespace vebo;
using Kind = CodexApproval::Kind;

TEST(CodexProtocol, ShowsACommandAsTheShellGetsIt) {
    // The fourth row puts four quoted pieces together: echo "it's, then $HOME" from single quotes,
    // then a backslash made of two, then ! x. In double quotes a backslash before n stays, as in a
    // shell. If the quotes don't enclose the whole rest, or never close, only the shell is taken
    // off and the rest is shown as it stands, so that "&& rm 'x'" can't get lost. "./bash" is a
    // file in some folder, not the known shell, and stays visible.
    const std::pair<const char *, const char *> cases[] = {
        {"/bin/zsh -lc 'ls -la'", "ls -la"},
        {R"(bash -lc "echo hi")", "echo hi"},
        {"/bin/bash -lc ls", "ls"},
        {R"(/usr/bin/bash -lc "echo \"it's "'$HOME" '"\\ "'! x')", R"(echo "it's $HOME" \ ! x)"},
        {R"(/usr/bin/bash -lc 'rm '"'"'-rf'"'"' x')", "rm '-rf' x"},
        {R"(bash -lc "a\nb")", R"(a\nb)"},
        {"bash -lc 'ls' && rm 'x'", "'ls' && rm 'x'"},
        {"bash -lc 'open", "'open"},
        {"/bin/sh -c 'ls'", "/bin/sh -c 'ls'"},
        {"./bash -lc 'ls'", "./bash -lc 'ls'"},
    };
    for (const auto &[command, shown] : cases)
        EXPECT_EQ(CodexStreamParser::unwrapShell(command), shown);
}

TEST(CodexProtocol, ReadsTheLinesOfExec) {
    // A file change is reported only when completed, so its start and end come together; the
    // change without a path is left out. A missing server is shown as "mcp". A blank message
    // yields nothing, a negative token count no usage, and a failure without a message gets a
    // general one.
    const std::pair<const char *, QList<AIEvent>> cases[] = {
        {R"({"type":"item.completed","item":{"type":"file_change",
            "changes":[{"path":"/a/b/c.txt"},{},{"path":"d.txt"}]}})",
         {ai::Tool{"Edit", "b/c.txt, d.txt", {"/a/b/c.txt", "d.txt"}}, ai::ToolEnd()}},
        {R"({"type":"item.started","item":{"type":"mcp_tool_call","tool":"t"}})",
         {ai::Tool{"MCP", "mcp.t"}}},
        {R"({"type":"item.started","item":{"type":"web_search","query":"q"}})",
         {ai::Tool{"Web", "q"}}},
        {R"({"type":"item.completed","item":{"type":"agent_message","text":" \n"}})", {}},
        {R"({"type":"turn.completed","usage":{"input_tokens":-4}})", {ai::Finished{}}},
        {R"({"type":"turn.failed"})", {ai::Failed{"Codex failed"}}},
        {R"({"type":"thread.started"})", {}},
    };
    for (const auto &[line, events] : cases)
        EXPECT_TRUE(CodexStreamParser::parse(line) == events) << line;
}

// IDs may be numbers or strings and are kept as they came, since the reply must repeat them. A
// request without one can't be answered and yields nothing. The two older methods set legacy,
// which later decides the words of the reply. A command that comes as an array is quoted where
// needed, so "x #" stays recognisable as one argument.
TEST(CodexProtocol, ReadsTheLinesOfTheAppServer) {
    // The rights are kept as they were asked for, because a reply that allows them sends them
    // back.
    const QJsonObject network{{"network", QJsonObject{{"enabled", true}}}};
    // In the item with four files, the deletion and the move are named first and the other two
    // counted as "+2", so the summary can't hide them. The files keep their order, with the target
    // of the move after its source. Added and deleted files come as bare content, so each line
    // gets a "+ " or "- "; an update is a diff already. A later approval brings only the item's
    // ID, "i", by which these changes can be found.
    const std::pair<const char *, QList<CodexRPCEvent>> cases[] = {
        {R"({"id":"a","method":"execCommandApproval","params":{"command":["rm","x"],"reason":""}})",
         {CodexApproval{.id = "a", .summary = "rm x", .legacy = true}}},
        {R"({"id":"a","method":"execCommandApproval",
            "params":{"command":["find","-name","x #","-delete"],"cwd":"/p"}})",
         {CodexApproval{
             .id = "a", .summary = "find -name 'x #' -delete", .legacy = true, .folder = "/p"}}},
        {R"({"id":1,"method":"applyPatchApproval",
            "params":{"changes":{"/p/c":{},"/p/a":{},"/p/b":{}},"reason":"why"}})",
         {CodexApproval{
             1, Kind::fileChange, "p/a, p/b +1", "why", {}, true, {}, {"/p/a", "/p/b", "/p/c"}}}},
        {R"({"id":1,"method":"item/fileChange/requestApproval",
            "params":{"grantRoot":"/p","reason":"why","itemId":"i"}})",
         {CodexApproval{1, Kind::fileChange, "/p", {}, "i"}}},
        {R"({"id":1,"method":"item/permissions/requestApproval",
            "params":{"permissions":{"network":{"enabled":true}},"reason":"why"}})",
         {CodexApproval{1,
                        Kind::permissions,
                        "network",
                        "why\n{\"network\":{\"enabled\":true}}",
                        {},
                        false,
                        network}}},
        {R"({"method":"item/started","params":{"item":{"type":"fileChange","id":"i","changes":[
            {"path":"/p/new","kind":{"type":"add"},"diff":"1\n2\n"},
            {"path":"/p/old","kind":{"type":"update"},"diff":"@@\n-a\n+b\n"},
            {"path":"/p/x","kind":{"type":"update","move_path":"/etc/x"},"diff":""},
            {"path":"/p/gone","kind":{"type":"delete"},"diff":"1\n"}]}}})",
         {ai::Tool{"Edit",
                   "delete p/gone, p/x → /etc/x +2",
                   {"/p/new", "/p/old", "/p/x", "/etc/x", "/p/gone"}},
          codex::FileChanges{"i",
                             "delete p/gone, p/x → /etc/x +2",
                             "/p/new\n+ 1\n+ 2\n/p/old\n@@\n-a\n+b\n\n/p/x → /etc/x\n\n"
                             "delete /p/gone\n- 1",
                             {"/p/new", "/p/old", "/p/x", "/etc/x", "/p/gone"}}}},
        {R"({"method":"item/permissions/requestApproval"})", {}},
        {R"({"id":7,"method":"new/thing"})", {codex::Request{7, "new/thing"}}},
        {R"({"id":4,"result":{"data":[{"id":"a"},{"id":"b","hidden":true},
            {"model":"c","isDefault":true}]}})",
         {codex::Response{.id = 4, .models = {"c", "a"}}}},
        {R"({"id":2,"error":{"message":"no rollout"}})",
         {codex::Response{.id = 2, .error = "no rollout"}}},
        {R"({"id":"2","result":{}})", {}},
        {R"({"method":"account/rateLimits/updated","params":{"rateLimits":{"primary":
            {"usedPercent":37,"windowDurationMins":300,"resetsAt":1000}}}})",
         {UsageLimit{"Codex", 37, 300, QDateTime::fromSecsSinceEpoch(1000)}}},
        {R"({"method":"account/rateLimits/updated","params":{"rateLimits":{"primary":{}}}})", {}},
        {R"({"method":"error","params":{"error":{"message":"{\"error\":{\"message\":\"No\"}}"}}})",
         {ai::Note{"No"}}},
        {R"({"method":"error","params":{"willRetry":true,
            "error":{"message":"Reconnecting... 1/5","additionalDetails":"status 401"}}})",
         {ai::Note{"Reconnecting... 1/5 (status 401)"}}},
    };
    // The last rows are about answers and notes: hidden models are left out and the default goes
    // first, so a, b, c become c, a. A response whose ID is the string "2" is not taken for number
    // 2. An error whose message is itself JSON is unpacked to "No".
    for (const auto &[line, events] : cases)
        EXPECT_TRUE(CodexRPC::parse(line).events == events) << line;

    // Named paths are shortened to their last two parts, while entries are only counted: two of
    // them give "files ×2".
    const QJsonObject files{{"write", QJsonArray{"/a/b/c"}}, {"entries", QJsonArray{1, 2}}};
    EXPECT_EQ(CodexRPC::describe({{"fileSystem", files}}), "write: b/c, files ×2");
    // With no rights named there must still be a word to show.
    EXPECT_EQ(CodexRPC::describe({}), "sandbox");
}

TEST(CodexProtocol, AnswersInTheWordsOfTheRequest) {
    using enum PermissionReply::Kind;
    // The older form is answered with a decision such as "approved_for_session".
    const CodexApproval old{.id = "a", .legacy = true};
    // The ID 0 is a valid one and must appear in the reply. Rights have no word for no: a refusal
    // grants an empty set for this turn, while allowAlways returns what was requested for the
    // session.
    const CodexApproval rights{.id = 0, .kind = Kind::permissions, .requested = {{"network", 1}}};
    // In the last two rows the folder is marked untrusted even with full auto, which changes only
    // the approval policy and the sandbox. A resumed thread differs from a new one by its
    // threadId.
    const std::pair<QString, const char *> cases[] = {
        {CodexRPC::approvalResponse(old, {allowAlways}),
         R"({"id":"a","jsonrpc":"2.0","result":{"decision":"approved_for_session"}})"},
        {CodexRPC::approvalResponse(rights, {allowAlways}),
         R"({"id":0,"jsonrpc":"2.0","result":{"permissions":{"network":1},"scope":"session"}})"},
        {CodexRPC::approvalResponse(rights, {deny}),
         R"({"id":0,"jsonrpc":"2.0","result":{"permissions":{},"scope":"turn"}})"},
        {CodexRPC::errorResponse(7, "a/b"),
         R"({"error":{"code":-32601,"message":"Vebo doesn't handle a/b"},"id":7,"jsonrpc":"2.0"})"},
        {CodexRPC::threadResume(2, "S", {.cwd = "/usr"}),
         R"({"id":2,"jsonrpc":"2.0","method":"thread/resume","params":{"approvalPolicy":)"
         R"("on-request","config":{"projects":{"/usr":{"trust_level":"untrusted"}}},"cwd":"/usr","sandbox":"workspace-write","threadId":"S"}})"},
        {CodexRPC::threadStart(2, {.cwd = "/usr", .fullAuto = true}, {}),
         R"({"id":2,"jsonrpc":"2.0","method":"thread/start","params":{"approvalPolicy":)"
         R"("never","config":{"projects":{"/usr":{"trust_level":"untrusted"}}},"cwd":"/usr","sandbox":"danger-full-access"}})"},
    };
    for (const auto &[line, expected] : cases)
        EXPECT_EQ(line, expected);
}
