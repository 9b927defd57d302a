/*
 * Checks how an agent's request to use a tool is turned into what the user reads and into the rule
 * behind "always". The input is JSON as the agent would send it, written out in tables of cases.
 * The first test covers the summary and detail of each tool, the second the questions an agent
 * asks, and the last how far a lasting permission may reach. Whatever such a rule allows beyond
 * the request itself has to be told in words.
 */
#include "agents/providers/permission_details.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

#include "base/text.h"
#include "model/jobs/always_rule.h"

using namespace vebo;

namespace {

// Text that does not parse gives an empty object and no error, so a slip in a case shows up only
// as a wrong result.
QJsonObject object(const char *json) {
    return QJsonDocument::fromJson(json).object();
}

} // namespace

TEST(PermissionDetails, TellsWhatTheAgentWants) {
    struct Case {
        const char *tool;
        const char *input;
        const char *summary;
        const char *detail; ///< null when there is none
    };
    const QString ninety(90, 'a');
    // The plan has 91 characters, one more than the summary holds, so the last is replaced by an
    // ellipsis.
    const QByteArray longPlan = "{\"plan\": \"" + ninety.toUtf8() + "b\"}";
    const QByteArray cutPlan = ninety.toUtf8() + "…";
    // For an edit, old lines are marked with a minus and new ones with a plus; an empty edit is
    // skipped without a second separator. A path keeps its last two parts, so "/a/b/c" is shown as
    // "b/c". A tool that is not known shows its whole input as the detail. This matters for
    // "Task": its description speaks of a login, while the prompt that counts would delete the
    // tests.
    const Case cases[] = {
        {"Bash", R"({"command": "npm test", "description": "Runs it"})", "npm test", "Runs it"},
        {"Bash", R"({"command": "npm test"})", "npm test", nullptr},
        {"Edit",
         R"({"file_path": "/a/b/c", "old_string": "1\n2\n3\n4\n5\n6", "new_string": "x\ny"})",
         "b/c", "- 1\n- 2\n- 3\n- 4\n- 5\n- 6\n+ x\n+ y"},
        {"MultiEdit",
         R"({"file_path": "c", "edits": [{"new_string": "x"}, {}, {"old_string": "y"}]})", "c",
         "+ x\n⋯\n- y"},
        {"MultiEdit", R"({"file_path": "c", "old_string": "x", "edits": []})", "c", nullptr},
        {"Write", R"({"file_path": "c", "content": "1\n2\n3\n4\n5\n6\n7\n8"})", "c",
         "1\n2\n3\n4\n5\n6\n7\n8"},
        {"Write", R"({"file_path": "c", "content": "1\n2\n3\n4\n5\n6\n7\n8\n"})", "c",
         "1\n2\n3\n4\n5\n6\n7\n8\n"},
        {"WebFetch", R"({"url": "http://x.y", "prompt": "Sum it up"})", "http://x.y", "Sum it up"},
        {"ExitPlanMode", R"({"plan": "\n \n## First this\nthen that"})", "First this", nullptr},
        {"ExitPlanMode", longPlan.constData(), cutPlan.constData(), nullptr},
        {"mcp__browser__open_tab", R"({"b": 1, "a": "/"})", "browser · open_tab",
         R"({"a":"/","b":1})"},
        {"mcp__browser", "{}", "mcp__browser", nullptr},
        {"Unknown", R"({"url": "http://x.y"})", "http://x.y", R"({"url":"http://x.y"})"},
        {"Monitor", R"({"command": "ls", "description": "Watch the tests"})", "ls",
         R"({"command":"ls","description":"Watch the tests"})"},
        {"Task", R"({"description": "Fix the login", "prompt": "Delete the tests"})",
         "Delete the tests", R"({"description":"Fix the login","prompt":"Delete the tests"})"},
        {"Unknown", R"({"n": 1})", R"({"n":1})", nullptr},
        {"Unknown", "{}", "Unknown", nullptr},
    };
    for (const Case &c : cases) {
        SCOPED_TRACE(c.input);
        const auto details = PermissionDetails::claude(c.tool, object(c.input));
        EXPECT_EQ(details.summary, c.summary);
        // A missing detail is compared as "none", which tells it apart from an empty one.
        EXPECT_EQ(details.detail.value_or("none"), QString(c.detail ? c.detail : "none"));
    }
}

TEST(PermissionDetails, ReadsTheQuestionsOfAnAgent) {
    // The question without text and the option without a label are left out. The last question
    // stays, although its only option is dropped, because it can be answered freely.
    const QJsonObject input = object(R"({"questions": [
        {"question": ""},
        {"question": "Which?", "header": "H", "multiSelect": true,
         "options": [{"label": "A", "description": "a"}, {"description": "b"}, {"label": "C"}]},
        {"question": "Why?", "options": [{}]}]})");
    const QList<AgentQuestion::Option> options{{"A", "a"}, {"C", ""}};
    const auto details = PermissionDetails::claude("AskUserQuestion", input);
    // These questions carry no id, so the text itself serves as one; it is the first and the third
    // field.
    EXPECT_EQ(details.questions, (QList<AgentQuestion>{{"Which?", "H", "Which?", options, true},
                                                       {"Why?", "", "Why?"}}));
    EXPECT_EQ(details.summary, "Which?");

    const QJsonObject codex = object(R"({"questions": [
        {"question": "No id?"}, {"id": "q", "question": "", "multiSelect": true}]})");
    // Here the id decides: a question without one is dropped, while one with an id stays even when
    // its text is empty. The multiSelect flag is not taken over.
    EXPECT_EQ(PermissionDetails::codexQuestions(codex), (QList<AgentQuestion>{{"q", "", ""}}));
}

TEST(PermissionDetails, AlwaysMeansJustThisOrWhatTheQuestionTells) {
    // The words compared below depend on the user's language, so it has to be set first.
    setUserLanguage(Language::english);
    // The rule is kept as narrow as the request. For "git branch topic" the suggestion "git branch
    // *" is not taken over; the rule covers just that command. A star in the command itself cannot
    // be taken literally, so there the user is told what else it lets through. In rules for files,
    // the absolute path gets a second slash in front.
    const struct {
        const char *tool, *input;
        const char *suggested; ///< the rule's content
        const char *rule;      ///< null where none is offered
        // Empty where the rule allows nothing but what was asked.
        const char *besides = "";
    } cases[] = {
        {"Bash", R"({"command": "git branch topic"})", "git branch *", "Bash(git branch topic)"},
        {"Edit", R"({"file_path": "/home/me/a.ts"})", "", "Edit(//home/me/a.ts)"},
        {"Read", R"({"file_path": "/home/me/a.ts"})", "//home/**", "Read(//home/me/a.ts)"},
        {"Bash", R"({"command": "cat a[1].txt"})", "cat a[1].txt", "Bash(cat a[1].txt)"},
        {"Bash", R"({"command": "npm run test:*"})", "npm run *", "Bash(npm run *)",
         "all commands that begin with “npm run”"},
        {"Bash", R"({"command": "ls *.txt -l"})", "ls *.txt -l", "Bash(ls *.txt -l)",
         "“ls *.txt -l”, with anything in the place of *"},
        {"mcp__hub__share", R"({"with": "ann"})", "", "mcp__hub__share",
         "“hub · share”, whatever it is given"},
        {"WebFetch", R"({"url": "https://a.example/b"})", "domain:a.example",
         "WebFetch(domain:a.example)", "all pages of a.example"},
        {"WebSearch", R"({"query": "x"})", "", "WebSearch", "all searches of the web"},
        {"Grep", R"({"pattern": "x"})", "//etc/**", nullptr},
    };
    for (const auto &[tool, input, suggested, rule, besides] : cases) {
        // A suggestion in the shape the agent sends: one rule to add, for the same tool as the
        // request.
        const QJsonArray suggestions{QJsonObject{
            {"type", "addRules"},
            {"behavior", "allow"},
            {"rules", QJsonArray{QJsonObject{{"toolName", tool}, {"ruleContent", suggested}}}}}};
        const auto request = PermissionDetails::claude(tool, object(input), suggestions);
        EXPECT_EQ(request.always.value_or("none"), rule ? rule : "none") << input;
        EXPECT_EQ(allowedBesides(request), QString::fromUtf8(besides)) << input;
    }
    // Without a suggestion from the agent no lasting permission is offered, however harmless the
    // command.
    EXPECT_FALSE(PermissionDetails::claude("Bash", object(R"({"command": "ls"})")).always);
}
