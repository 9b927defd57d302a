#include "agents/providers/claude/claude_messages.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUuid>

#include "agents/providers/permission_details.h"
#include "base/json.h"

namespace vebo::ClaudeMessages {

namespace {

QString response(QJsonObject content) {
    return Json::compact({{"type", "control_response"}, {"response", content}});
}

QJsonObject inputOf(const PermissionRequest &request) {
    return Json::object(request.inputJSON);
}

/// The program suggests more than the card names, such as the whole home folder for one file.
QJsonArray shownSuggestions(const PermissionRequest &request) {
    const QByteArray json = request.suggestionsJSON.value_or(QString()).toUtf8();
    for (const QJsonValue &suggestion : QJsonDocument::fromJson(json).array())
        if (request.always && PermissionDetails::scopeOf({suggestion}) == request.always)
            return {suggestion};
    return {};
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
    if (reply.kind != PermissionReply::Kind::deny && !answer.contains("updatedInput"))
        answer["updatedInput"] = inputOf(request);
    return response({{"subtype", "success"}, {"request_id", request.id}, {"response", answer}});
}

QString errorResponse(const QString &requestID, const QString &message) {
    return response({{"subtype", "error"}, {"request_id", requestID}, {"error", message}});
}

PermissionRequest request(const QString &tool, const QJsonObject &input,
                          const QJsonArray &suggestions) {
    const auto details = PermissionDetails::claude(tool, input, suggestions);
    PermissionRequest asked{.id = QUuid::createUuid().toString(QUuid::WithoutBraces),
                            .toolName = tool,
                            .summary = details.summary,
                            .inputJSON = Json::compact(input),
                            .detail = details.detail,
                            .questions = details.questions,
                            .plan = details.plan,
                            .always = details.always};
    if (!suggestions.isEmpty())
        asked.suggestionsJSON =
            QString::fromUtf8(QJsonDocument(suggestions).toJson(QJsonDocument::Compact));
    return asked;
}

QJsonObject decision(const PermissionRequest &request, const PermissionReply &reply) {
    using enum PermissionReply::Kind;
    switch (reply.kind) {
    case deny:
        return {{"behavior", "deny"}, {"message", "The user denied this action from Vebo."}};
    case allow:
        return {{"behavior", "allow"}};
    case allowAlways: {
        const QJsonArray suggestions = shownSuggestions(request);
        if (suggestions.isEmpty())
            return {{"behavior", "allow"}};
        return {{"behavior", "allow"}, {"updatedPermissions", suggestions}};
    }
    case answers: {
        QJsonObject chosen;
        for (auto answer = reply.answers.begin(); answer != reply.answers.end(); ++answer)
            chosen[answer.key()] = answer->join(", ");
        QJsonObject input = inputOf(request);
        input["answers"] = chosen;
        return {{"behavior", "allow"}, {"updatedInput", input}};
    }
    }
    Q_UNREACHABLE();
}

} // namespace vebo::ClaudeMessages
