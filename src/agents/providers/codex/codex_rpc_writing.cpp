/*
 * Builds the lines that Vebo writes to `codex app-server`. Requests carry an id that the caller
 * chooses and must remember to recognize the answer; replies carry the id that Codex gave. Both
 * are wrapped by request() or response() and serialized by line(), which initialized() calls
 * directly. The functions keep no state, so the order of the handshake, thread and turns is up to
 * the caller.
 */
#include <QDir>
#include <QJsonArray>

#include "agents/projects/folder_trust.h"
#include "agents/providers/codex/codex_rpc.h"
#include "base/json.h"

namespace vebo::CodexRPC {

namespace {

QString line(QJsonObject message) {
    message["jsonrpc"] = "2.0";
    return Json::compact(message);
}

QString request(int id, const QString &method, const QJsonObject &parameters) {
    return line({{"id", id}, {"method", method}, {"params", parameters}});
}

QString response(const RPCID &id, const QString &outcome, const QJsonObject &content) {
    // The variant is unpacked to keep the id's type: a number is repeated as a number, a string as
    // a string.
    const QJsonValue echo = std::visit([](const auto &value) { return QJsonValue(value); }, id);
    return line({{"id", echo}, {outcome, content}});
}

/// Without its folder, a resumed thread would go on in the one where it began. Codex notes for good
/// that a folder is trusted in which it may write, unless it is told otherwise.
QJsonObject threadParameters(const RunOptions &options) {
    QJsonObject parameters{
        {"cwd", options.cwd},
        {"approvalPolicy", options.fullAuto ? "never" : "on-request"},
        {"sandbox", options.fullAuto ? "danger-full-access" : "workspace-write"}};
    // Only folders that Codex doesn't already trust get the override, so a trust that the user has
    // given stays in force.
    if (!FolderTrust::byCodex(options.cwd)) {
        const QJsonObject distrust{{"trust_level", "untrusted"}};
        parameters["config"] =
            QJsonObject{{"projects", QJsonObject{{QDir(options.cwd).canonicalPath(), distrust}}}};
    }
    return parameters;
}

// Legacy approvals expect other words for the same three outcomes: a lasting grant is
// "approved_for_session" there and "acceptForSession" elsewhere.
QString decision(const CodexApproval &approval, PermissionReply::Kind reply) {
    if (reply == PermissionReply::Kind::deny)
        return approval.legacy ? "denied" : "decline";
    if (reply == PermissionReply::Kind::allowAlways)
        return approval.legacy ? "approved_for_session" : "acceptForSession";
    return approval.legacy ? "approved" : "accept";
}

} // namespace

QString initialize(int id) {
    return request(id, "initialize",
                   {{"clientInfo", QJsonObject{{"name", "vebo"}, {"version", "0.4"}}}});
}

QString initialized() {
    return line({{"method", "initialized"}});
}

QString threadStart(int id, const RunOptions &options, const std::optional<QString> &model) {
    QJsonObject parameters = threadParameters(options);
    // An absent model must not become an empty member, as leaving it out is what selects Codex's
    // own default.
    if (model)
        parameters["model"] = *model;
    return request(id, "thread/start", parameters);
}

QString threadResume(int id, const QString &threadID, const RunOptions &options) {
    QJsonObject parameters = threadParameters(options);
    parameters["threadId"] = threadID;
    return request(id, "thread/resume", parameters);
}

// The input is a list of typed parts, of which Vebo sends a single one with the whole text.
QString turnStart(int id, const QString &threadID, const QString &text) {
    const QJsonObject input{{"type", "text"}, {"text", text}};
    return request(id, "turn/start", {{"threadId", threadID}, {"input", QJsonArray{input}}});
}

QString modelList(int id) {
    return request(id, "model/list", {});
}

QString approvalResponse(const CodexApproval &approval, const PermissionReply &reply) {
    using enum PermissionReply::Kind;
    if (approval.kind != CodexApproval::Kind::permissions)
        return response(approval.id, "result", {{"decision", decision(approval, reply.kind)}});
    // Denying returns no permissions at all; granting returns those requested, unchanged.
    return response(approval.id, "result",
                    {{"permissions", reply.kind == deny ? QJsonObject() : approval.requested},
                     {"scope", reply.kind == allowAlways ? "session" : "turn"}});
}

QString userInputResponse(const RPCID &id, const QMap<QString, QStringList> &answers) {
    QJsonObject chosen;
    // A question can have several answers, so even a single one is sent as a list.
    for (auto answer = answers.begin(); answer != answers.end(); ++answer)
        chosen[answer.key()] = QJsonObject{{"answers", QJsonArray::fromStringList(*answer)}};
    return response(id, "result", {{"answers", chosen}});
}

QString errorResponse(const RPCID &id, const QString &method) {
    return response(id, "error", {{"code", -32601}, {"message", "Vebo doesn't handle " + method}});
}

} // namespace vebo::CodexRPC
