/*
 * Builds the JSON lines that go to the agent's program, and turns what the program asks into a
 * request for the user. request() keeps a compact copy of the tool's input in inputJSON.
 * decision() makes an allow or deny object of the user's reply, which permissionResponse()
 * completes and wraps. Both read the input back from that copy, so it must stay as the program
 * sent it.
 */
#include "agents/providers/claude/claude_messages.h"

#include "agents/providers/permission_details.h"
#include "base/json.h"
#include "base/random_token.h"

namespace vebo::ClaudeMessages {

namespace {

QString response(QJsonObject content) {
    return Json::compact({{"type", "control_response"}, {"response", content}});
}

QJsonObject grant(const QString &rule) {
    // Splits a rule at its first bracket: "Bash(git push *)" gives the tool "Bash" and, once the
    // closing bracket is cut off, the content "git push *". A bare "Edit" has no content, and the
    // field is left out.
    QJsonObject grantedRule{{"toolName", rule.section('(', 0, 0)}};
    if (const QString what = rule.section('(', 1); !what.isEmpty())
        grantedRule["ruleContent"] = what.chopped(1);
    return {{"type", "addRules"},
            {"behavior", "allow"},
            {"destination", "localSettings"},
            {"rules", QJsonArray{grantedRule}}};
}

} // namespace

QString initializeRequest(const QString &id) {
    return Json::compact({{"type", "control_request"},
                          {"request_id", id},
                          {"request", QJsonObject{{"subtype", "initialize"}}}});
}

QString userMessage(const QString &prompt) {
    return Json::compact({{"type", "user"},
                          {"message", QJsonObject{{"role", "user"}, {"content", prompt}}},
                          {"parent_tool_use_id", QJsonValue::Null}});
}

QString permissionResponse(const PermissionRequest &request, const PermissionReply &reply) {
    QJsonObject answer = decision(request, reply);
    // An allowing reply carries the tool's input. For answers, decision() has already put in an
    // input with the answers added, which must not be overwritten here.
    if (reply.kind != PermissionReply::Kind::deny && !answer.contains("updatedInput"))
        answer["updatedInput"] = Json::object(request.inputJSON);
    return response({{"subtype", "success"}, {"request_id", request.id}, {"response", answer}});
}

QString errorResponse(const QString &requestID, const QString &message) {
    return response({{"subtype", "error"}, {"request_id", requestID}, {"error", message}});
}

PermissionRequest request(const QString &tool, const QJsonObject &input,
                          const QJsonArray &suggestions) {
    PermissionRequest request = PermissionDetails::claude(tool, input, suggestions);
    // permissionResponse() sends the request's id as request_id, and this fresh one is not an id
    // that the program knows.
    request.id = randomToken();
    request.inputJSON = Json::compact(input);
    return request;
}

QJsonObject decision(const PermissionRequest &request, const PermissionReply &reply) {
    using enum PermissionReply::Kind;
    switch (reply.kind) {
    case deny:
        return {{"behavior", "deny"},
                {"message", "The user denied this action from Vebo." +
                                (reply.instead.isEmpty() ? "" : " Instead: " + reply.instead)}};
    case allow:
        return {{"behavior", "allow"}};
    case allowAlways:
        // With no rule to remember, the reply allows just this one action.
        if (!request.always)
            return {{"behavior", "allow"}};
        return {{"behavior", "allow"}, {"updatedPermissions", QJsonArray{grant(*request.always)}}};
    case answers: {
        QJsonObject chosen;
        // Several choices for one question become one string: "A" and "B" are sent as "A, B".
        for (auto answer = reply.answers.begin(); answer != reply.answers.end(); ++answer)
            chosen[answer.key()] = answer->join(", ");
        QJsonObject input = Json::object(request.inputJSON);
        input["answers"] = chosen;
        return {{"behavior", "allow"}, {"updatedInput", input}};
    }
    }
}

} // namespace vebo::ClaudeMessages
