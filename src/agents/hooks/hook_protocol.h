#pragma once

#include "model/jobs/permission_request.h"

namespace vebo {

/// What a `claude` in a terminal reports through one of its hooks.
struct HookEvent {
    enum class Kind {
        permissionRequest,
        postToolUse, ///< the only sign that a request was allowed in the terminal
        postToolUseFailure,
        stop,
        stopFailure, ///< comes in place of `stop` after an error of the model's server
        notification,
        sessionStart,
        sessionEnd,
        userPromptSubmit,
        other, ///< stays last: Vebo has a hook for each one before it
    };

    Kind kind = Kind::other;
    QString sessionID;
    QString cwd;
    QString transcript;        ///< the path of the session's file
    QString message;           ///< the notice, the last reply or the prompt
    PermissionRequest request; ///< of the events about a tool, with an id of its own
};

namespace HookProtocol {

/// "PermissionRequest"
QString eventName(HookEvent::Kind kind);

/// Nothing for a document that names no event or no session.
std::optional<HookEvent> parse(const QByteArray &document);

/// What the waiting hook hands to the agent.
QByteArray permissionDecision(const PermissionReply &reply, const PermissionRequest &request);

} // namespace HookProtocol

} // namespace vebo
