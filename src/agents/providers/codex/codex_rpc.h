#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/codex/codex_rpc_event.h"

/// The JSON-RPC dialogue with `codex app-server`, one message a line.
namespace vebo::CodexRPC {

// What Vebo says

QString initialize(int id);
QString initialized();
QString threadStart(int id, const RunOptions &options, const std::optional<QString> &model);
QString threadResume(int id, const QString &threadID, const RunOptions &options);
QString turnStart(int id, const QString &threadID, const QString &text);
QString modelList(int id);

QString approvalResponse(const CodexApproval &approval, const PermissionReply &reply);
QString userInputResponse(const RPCID &id, const QMap<QString, QStringList> &answers);
QString errorResponse(const RPCID &id, const QString &method);

// What Codex says

struct Message {
    /// Sub-agents have threads of their own, on the same pipe. Absent for what concerns a run
    /// whichever thread it is from, such as a request that waits for its answer.
    std::optional<QString> threadID;
    QList<CodexRPCEvent> events;
};
Message parse(const QString &line);

/// "src/a.txt, src/b.txt +3"
QString shortPaths(const QStringList &paths);
/// "network, write: src/a.txt"
QString describe(const QJsonObject &permissions);

} // namespace vebo::CodexRPC
