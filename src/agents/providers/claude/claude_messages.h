#pragma once

#include <QJsonArray>
#include <QJsonObject>

#include "model/jobs/permission_request.h"

/// What Vebo says to the `claude` program, one JSON object a line.
namespace vebo::ClaudeMessages {

QString initializeRequest(const QString &id);
QString userMessage(const QString &prompt);
QString permissionResponse(const PermissionRequest &request, const PermissionReply &reply);
QString errorResponse(const QString &requestID, const QString &message);

/// What the program asks, as the user gets it. Its id is new.
PermissionRequest request(const QString &tool, const QJsonObject &input,
                          const QJsonArray &suggestions);

/// The user's answer alone, as the hooks of the program take it too.
QJsonObject decision(const PermissionRequest &request, const PermissionReply &reply);

} // namespace vebo::ClaudeMessages
