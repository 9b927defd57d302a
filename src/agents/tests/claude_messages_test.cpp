/*
 * Compares the JSON that answers a permission request, letter for letter, for each kind of reply.
 * The table holds only the inner decision; the loop puts it into the envelope, which is the same
 * for all.
 */
#include "agents/providers/claude/claude_messages.h"

#include <gtest/gtest.h>

using namespace vebo;
using enum PermissionReply::Kind;

TEST(ClaudeMessages, AnswersWithTheInputOfTheRequest) {
    // The keys stand in the order b, a and come back sorted. The number doesn't fit into 32 bits
    // and must not turn into 1e+10.
    const PermissionRequest request{
        .id = "r1", .inputJSON = R"({"b":"/x","a":{"n":10000000000}})", .always = "Bash(echo a)"};
    struct Case {
        PermissionReply reply;
        const char *decision;
    };
    // Only allowAlways adds a rule, with "Bash(echo a)" split into tool and content. Answers are
    // put into the input itself.
    const Case cases[] = {
        {{allow}, R"({"behavior":"allow","updatedInput":{"a":{"n":10000000000},"b":"/x"}})"},
        {{allowAlways},
         R"({"behavior":"allow","updatedInput":{"a":{"n":10000000000},"b":"/x"},)"
         R"("updatedPermissions":[{"behavior":"allow","destination":"localSettings",)"
         R"("rules":[{"ruleContent":"echo a","toolName":"Bash"}],"type":"addRules"}]})"},
        {{deny}, R"({"behavior":"deny","message":"The user denied this action from Vebo."})"},
        {{.kind = deny, .instead = "use yarn"},
         R"({"behavior":"deny",)"
         R"("message":"The user denied this action from Vebo. Instead: use yarn"})"},
        {{answers, {{"Which?", {"A", "B"}}}},
         R"({"behavior":"allow","updatedInput":{"a":{"n":10000000000},)"
         R"("answers":{"Which?":"A, B"},"b":"/x"}})"},
    };
    for (const Case &c : cases)
        EXPECT_EQ(ClaudeMessages::permissionResponse(request, c.reply),
                  QString(R"({"response":{"request_id":"r1","response":%1,"subtype":"success"},)"
                          R"("type":"control_response"})")
                      .arg(c.decision));

    // Input that can't be parsed becomes an empty object. The closing brace right behind it shows
    // that no rule is added when the request has none.
    const PermissionRequest bare{.id = "r1", .inputJSON = "no JSON"};
    EXPECT_TRUE(ClaudeMessages::permissionResponse(bare, {allowAlways})
                    .contains(R"({"behavior":"allow","updatedInput":{}})"));
}
