/*
 * Translates between the JSON that the hooks exchange with the agent and Vebo's own types. `parse`
 * turns a posted document into a `HookEvent`, and `permissionDecision` turns the user's reply into
 * the response. `eventName` ties the enumerators to the names in the JSON, and `kindNamed`
 * searches by it, so there is no second table to keep in step.
 */
#include "agents/hooks/hook_protocol.h"

#include <QJsonDocument>

#include "agents/providers/claude/claude_messages.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/json.h"

namespace vebo::HookProtocol {

namespace {

HookEvent::Kind kindNamed(const QString &name) {
    // Compares `name` with the `eventName` of each kind; an unknown name becomes `other` and is no
    // error.
    const auto kind = std::ranges::find(enumValues<HookEvent::Kind>, name, eventName);
    return kind == enumValues<HookEvent::Kind>.end() ? HookEvent::Kind::other : *kind;
}

QString messageOf(const QJsonObject &json) {
    // That a session waits, Vebo shows anyway.
    if (json["notification_type"] == "permission_prompt" ||
        json["notification_type"] == "idle_prompt")
        return {};
    // The order decides: the first key that holds a string wins, even if that string is empty.
    for (const char *key : {"message", "last_assistant_message", "prompt_text", "prompt", "error"})
        if (const QJsonValue value = json[QLatin1StringView(key)]; value.isString())
            return value.toString();
    return {};
}

} // namespace

QString eventName(HookEvent::Kind kind) {
    // `postToolUse` gives "PostToolUse", so renaming an enumerator also changes the name that is
    // matched and installed.
    return capitalized(enumName(kind));
}

std::optional<HookEvent> parse(const QByteArray &document) {
    // Broken JSON becomes an empty object, which the next check rejects.
    const QJsonObject json = QJsonDocument::fromJson(document).object();
    if (!json["hook_event_name"].isString() || !json["session_id"].isString())
        return std::nullopt;
    HookEvent event{.kind = kindNamed(json["hook_event_name"].toString()),
                    .sessionID = json["session_id"].toString(),
                    .cwd = json["cwd"].toString(),
                    .transcript = json["transcript_path"].toString(),
                    .message = messageOf(json)};
    // A permission request gets its request even without a tool name, then called "Tool".
    if (event.kind == HookEvent::Kind::permissionRequest || json.contains("tool_name"))
        event.request = ClaudeMessages::request(json["tool_name"].toString("Tool"),
                                                json["tool_input"].toObject(),
                                                json["permission_suggestions"].toArray());
    // Must follow the assignment above, which replaces the whole request.
    event.request.folder = event.cwd;
    return event;
}

QByteArray permissionDecision(const PermissionReply &reply, const PermissionRequest &request) {
    QJsonObject decision = ClaudeMessages::decision(request, reply);
    // Without its input, the agent takes a plan for not yet approved.
    if (request.toolName == "ExitPlanMode" && reply.kind != PermissionReply::Kind::deny)
        decision["updatedInput"] = Json::object(request.inputJSON);
    const QJsonObject output{{"hookEventName", "PermissionRequest"}, {"decision", decision}};
    return Json::compact({{"hookSpecificOutput", output}}).toUtf8();
}

} // namespace vebo::HookProtocol
