/*
 * Checks which tool requests count as risky and which words name the risk. A tool name, its JSON
 * input and the project folder go into assess, whose Risk is empty for an ordinary request. The
 * table tries one request a row, the next test a very long command. The last test covers subject,
 * which turns the JSON into plain text and falls back on the summary.
 */
#include "model/jobs/risk_classifier.h"

#include <gtest/gtest.h>

#include "model/settings.h"

using namespace vebo;

TEST(RiskClassifier, NamesWhatMayDoHarmInARequest) {
    // One expected risk, "invisible characters", is English wording rather than a piece of the
    // input, so the language is set before anything is assessed.
    Settings::shared().setLocaleID("en-US");
    const struct {
        const char *tool, *input;
        const char *risk; ///< null for an ordinary request
    } cases[] = {
        {"Bash", R"({"command": "npm test"})", nullptr},
        {"Bash", R"({"command": "npm test; rm -rf build"})", "rm -rf build"},
        {"Bash", R"({"command": "ls -la \u202E#"})", "invisible characters"},
        {"Read", R"({"file_path": "/etc/os-release"})", nullptr},
        {"Read", R"({"file_path": "/home/me/.ssh/id_rsa"})", "/home/me/.ssh/id_rsa"},
        {"Grep", R"({"pattern": "KEY", "path": "/home/me/shop/src"})", nullptr},
        {"Grep", R"({"pattern": "KEY", "path": "/home/me"})", "/home/me"},
        {"mcp__files__search", R"({"pattern": "KEY", "path": "/home/me"})", "/home/me"},
        {"Edit", R"({"file_path": "/home/me/shop/src/a.ts"})", nullptr},
        {"Edit", R"({"file_path": "/home/me/shop/.github/workflows/a.yml"})", nullptr},
        {"Edit", R"({"file_path": "/etc/hosts"})", "/etc/hosts"},
        {"Edit", R"({"file_path": "/home/me/Documents/a.md"})", "/home/me/Documents/a.md"},
        {"Bash", R"({"command": "cd /home/me/shop && npm test > /home/me/shop/a.log"})", nullptr},
        {"Write", R"({"file_path": "/home/me/.gitconfig"})", "/home/me/.gitconfig"},
        {"Write", R"({"file_path": "/home/me/shop/.claude/settings.json"})",
         "/home/me/shop/.claude/settings.json"},
        {"Write", R"({"file_path": "/home/me/shop/../.bashrc"})", "/home/me/shop/../.bashrc"},
        {"WebFetch", R"({"url": "https://a.example"})", nullptr},
        {"Task", R"({"prompt": "Look for the bug"})", nullptr},
        {"mcp__hub__get_repository", R"({"name": "shop"})", nullptr},
        {"mcp__hub__delete_repository", "{}", "mcp__hub__delete_repository"},
        {"mcp__board__list_archive", R"({"id": "7"})", "mcp__board__list_archive"},
        {"mcp__files__list_directory", R"({"path": "src"})", nullptr},
        {"mcp__db__query", R"({"sql": "SELECT * FROM users"})", nullptr},
        {"mcp__db__query", R"({"sql": "DROP TABLE users"})", "DROP TABLE users"},
        {"mcp__db__query", R"({"params": {"cypher": "MATCH (n) DETACH DELETE n"}})",
         "MATCH (n) DETACH DELETE n"},
        {"mcp__db__query", R"({"database": "shop", "query": "select name from users"})", nullptr},
        {"mcp__db__query", R"({"query": "FLUSHALL"})", "FLUSHALL"},
        {"mcp__db__query", R"({"sql": "RENAME TABLE customers TO old"})",
         "RENAME TABLE customers TO old"},
        {"mcp__files__read_resource", R"({"uri": "file:///home/me/.ssh/id_ed25519"})",
         "/home/me/.ssh/id_ed25519"},
        {"mcp__files__read_resource", R"({"uri": "file:///home/me/shop/a.md"})", nullptr},
        {"mcp__web__fetch", R"({"url": "http://localhost/users/1", "method": "PATCH"})", "PATCH"},
        {"mcp__hub__get_file_contents", R"({"owner": "me", "repo": "shop", "path": "src/a.ts"})",
         nullptr},
        {"mcp__hub__search_issues", R"({"q": "delete a user", "perPage": 5})", nullptr},
        {"mcp__docs__get-library-docs", R"({"libraryID": "/qt/qtbase", "topic": "links"})",
         nullptr},
        {"mcp__mail__search", R"({"box": "inbox", "action": "purge"})", "purge"},
        {"Write", R"({"file_path": "/home/me/Desktop/a.desktop"})", "/home/me/Desktop/a.desktop"},
        {"mcp__shell__run", R"({"cmd": "rm", "args": ["-r", "a"]})", "rm -r a"},
        {"mcp__shell__run", R"({"cmd": "find", "args": ["-name", "a #", "-delete"]})",
         "find -name 'a #' -delete"},
        {"SendLetter", R"({"to": "ann"})", "SendLetter"},
    };
    // The folder decides many rows: src/a.ts below it is ordinary, while
    // "/home/me/shop/../.bashrc" begins with the folder and still leads out of it. The tool and
    // input are printed on failure, to tell which row it was.
    for (const auto &[tool, input, risk] : cases)
        EXPECT_EQ(RiskClassifier::assess(
                      {.toolName = tool, .inputJSON = input, .folder = "/home/me/shop"}),
                  risk ? Risk(risk) : Risk())
            << tool << input;
}

TEST(RiskClassifier, IsNotHeldUpByALongCommand) {
    // Five characters repeated 100,000 times make a command of half a million.
    const QString endless = QString("ls a ").repeated(100'000); // not in an hour's search
    EXPECT_FALSE(RiskClassifier::assess(endless));
    // The risk stands at the very end, so giving up after a certain length would fail here. Only
    // the harmful part is named, not the long text before it.
    EXPECT_EQ(RiskClassifier::assess(endless + "; rm -r a"), "rm -r a");
}

TEST(RiskClassifier, JudgesTheInputRatherThanItsSummary) {
    // The summary is the same each time, so getting "summary" back means that nothing in the input
    // was used.
    const auto subject = [](const char *input) {
        return RiskClassifier::subject({.summary = "summary", .inputJSON = input});
    };
    // The command and the path are joined by a space; file_path is a number here and adds nothing.
    EXPECT_EQ(subject(R"({"command": "rm -r a", "path": "/b", "file_path": 3})"), "rm -r a /b");
    EXPECT_EQ(subject(R"({"cmd": "rm", "args": ["-r", "a"]})"), "rm -r a");
    // A command that is present but empty still counts, so the summary doesn't replace it.
    EXPECT_EQ(subject(R"({"command": ""})"), "");
    EXPECT_EQ(subject(R"({"url": "http://x.y"})"), "summary");
    // Valid JSON that isn't an object has no members to look up, which leaves the summary.
    EXPECT_EQ(subject("[]"), "summary");
}
