/*
 * Translates between Vebo's calls and the JSON-RPC lines of `codex app-server`, in both
 * directions. What Vebo says is built by one function a message, which ends in line() either
 * directly or through request() or response(). What Codex says enters at parse(), which tells
 * answers, requests and notifications apart by their "id" and "method" and hands them to the
 * readers, whose result is a list of CodexRPCEvent. Nothing is remembered between calls: the
 * caller chooses the ids of its requests, matches the answers to them, and keeps the RPCID of each
 * request of Codex until it replies. Missing or mistyped JSON members turn into empty values, not
 * errors.
 */
#include "agents/providers/codex/codex_rpc.h"

#include <QDir>
#include <QJsonArray>

#include "agents/projects/folder_trust.h"
#include "agents/providers/agent_json.h"
#include "agents/providers/codex/codex_stream_parser.h"
#include "agents/providers/permission_details.h"
#include "base/json.h"
#include "base/text.h"
#include "model/jobs/shell_reader.h"
#include "system/agent_programs/claude_stream.h"

namespace vebo::CodexRPC {

// What Vebo says

namespace {

// The message is taken by value, so that the version can be added here once and not in each
// builder.
QString line(QJsonObject message) {
    message["jsonrpc"] = "2.0";
    return Json::compact(message);
}

QString request(int id, const QString &method, const QJsonObject &parameters) {
    return line({{"id", id}, {"method", method}, {"params", parameters}});
}

QString response(const RPCID &id, const QString &outcome, const QJsonObject &content) {
    // The id goes back with the JSON type it came with: 7 stays a number and "7" a string.
    // Otherwise Codex couldn't match the answer to its request. The outcome is the member's name,
    // "result" or "error".
    const QJsonValue echo = std::visit([](const auto &value) { return QJsonValue(value); }, id);
    return line({{"id", echo}, {outcome, content}});
}

/// Without its folder, a resumed thread would go on in the one where it began. Codex notes for good
/// that a folder is trusted in which it may write, unless it is told otherwise.
QJsonObject threadParameters(const RunOptions &options) {
    // The two settings belong together. "on-request" lets Codex ask when it wants to leave the
    // workspace sandbox, while "never" goes with a sandbox that has no bounds, so that there is
    // nothing to ask for.
    QJsonObject parameters{
        {"cwd", options.cwd},
        {"approvalPolicy", options.fullAuto ? "never" : "on-request"},
        {"sandbox", options.fullAuto ? "danger-full-access" : "workspace-write"}};
    if (!FolderTrust::byCodex(options.cwd)) {
        const QJsonObject distrust{{"trust_level", "untrusted"}};
        // The setting is nested as projects, folder, trust_level. canonicalPath() resolves
        // symbolic links, so the key names the real folder; it is empty for a folder that doesn't
        // exist, which must therefore be there by now.
        parameters["config"] =
            QJsonObject{{"projects", QJsonObject{{QDir(options.cwd).canonicalPath(), distrust}}}};
    }
    return parameters;
}

// A reply that is neither deny nor allowAlways counts as a single approval, so a new kind of
// PermissionReply would grant the request unless it gets a branch of its own here.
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

// Without an id this is a notification, to which no answer comes. The caller mustn't wait for one.
QString initialized() {
    return line({{"method", "initialized"}});
}

QString threadStart(int id, const RunOptions &options, const std::optional<QString> &model) {
    QJsonObject parameters = threadParameters(options);
    // Without a model the member is left out altogether, which leaves the choice to Codex and its
    // configuration.
    if (model)
        parameters["model"] = *model;
    return request(id, "thread/start", parameters);
}

// The policy and sandbox of this run are sent along too, as they follow from its own options and
// not from those under which the thread began.
QString threadResume(int id, const QString &threadID, const RunOptions &options) {
    QJsonObject parameters = threadParameters(options);
    parameters["threadId"] = threadID;
    return request(id, "thread/resume", parameters);
}

QString turnStart(int id, const QString &threadID, const QString &text) {
    const QJsonObject input{{"type", "text"}, {"text", text}};
    return request(id, "turn/start", {{"threadId", threadID}, {"input", QJsonArray{input}}});
}

// The answer carries its list in "data", which readResponse() turns into Response::models.
QString modelList(int id) {
    return request(id, "model/list", {});
}

QString approvalResponse(const CodexApproval &approval, const PermissionReply &reply) {
    using enum PermissionReply::Kind;
    // Commands and file changes are answered with one word, permissions with the set that is
    // granted.
    if (approval.kind != CodexApproval::Kind::permissions)
        return response(approval.id, "result", {{"decision", decision(approval, reply.kind)}});
    // There is no word for a refusal here: it is an empty set of permissions, whose scope then no
    // longer matters. A grant returns the request as it came, for the session with allowAlways and
    // else for the turn.
    return response(approval.id, "result",
                    {{"permissions", reply.kind == deny ? QJsonObject() : approval.requested},
                     {"scope", reply.kind == allowAlways ? "session" : "turn"}});
}

QString userInputResponse(const RPCID &id, const QMap<QString, QStringList> &answers) {
    // Each question's id leads to an object of its own, as in {"q1": {"answers": ["A", "B"]}}. An
    // empty map still makes a valid answer, with no question in it.
    QJsonObject chosen;
    for (auto answer = answers.begin(); answer != answers.end(); ++answer)
        chosen[answer.key()] = QJsonObject{{"answers", QJsonArray::fromStringList(*answer)}};
    return response(id, "result", {{"answers", chosen}});
}

// The code is JSON-RPC's "method not found". A request needs an answer even when Vebo can't serve
// it, or Codex would be left waiting.
QString errorResponse(const RPCID &id, const QString &method) {
    return response(id, "error", {{"code", -32601}, {"message", "Vebo doesn't handle " + method}});
}

// What Codex says

namespace {

using Json::text;
using Events = QList<CodexRPCEvent>;

// A value that is no array gives an empty list, so callers can pass members that may be missing.
QStringList texts(const QJsonValue &list) {
    QStringList result;
    for (const QJsonValue element : list.toArray())
        if (element.isString())
            result.append(element.toString());
    return result;
}

// Five names become "a, b +3", two become "a, b", and none an empty string.
QString firstTwo(const QStringList &names) {
    return names.mid(0, 2).join(", ") +
           (names.size() > 2 ? QString(" +%1").arg(names.size() - 2) : "");
}

// Hidden and nameless models are dropped, and the order is otherwise kept within each group: x, y
// as the default and a hidden z give y, x.
QStringList modelsOf(const QJsonValue &list) {
    QStringList defaults, others;
    for (const QJsonValue model : list.toArray())
        if (const QString name = model["id"].toString(model["model"].toString());
            !name.isEmpty() && !model["hidden"].toBool())
            (model["isDefault"].toBool() ? defaults : others).append(name);
    return defaults + others;
}

// One reader serves the answers to all requests, since the JSON doesn't say which it answers.
// Members that don't apply stay empty; the caller knows from the id which to look at.
codex::Response readResponse(const QJsonObject &json) {
    const QJsonValue result = json["result"];
    codex::Response response{.id = json["id"].toInteger(),
                             .threadID = text(result["thread"]["id"]),
                             .turnID = result["turn"]["id"].toString(),
                             .models = modelsOf(result["data"])};
    // An error object without a readable message still sets the error, so that a failure can't
    // pass for a success.
    if (json["error"].isObject())
        response.error = json["error"]["message"].toString("Codex error");
    return response;
}

// The method's name decides both the kind and the wording of the later answer. Whatever concerns
// neither files nor permissions is taken for a command.
CodexApproval readApproval(const RPCID &id, const QString &method, const QJsonValue &parameters) {
    CodexApproval approval{.id = id,
                           .itemID = text(parameters["itemId"]),
                           .legacy = !method.endsWith("requestApproval")};
    const std::optional<QString> reason = Json::filled(parameters["reason"]);
    if (method.contains("fileChange") || method == "applyPatchApproval") {
        approval.kind = CodexApproval::Kind::fileChange;
        // The keys of "changes" are the paths. Where there are none, the summary falls back to
        // grantRoot and then to the reason, and itemID is what leads to the FileChanges announced
        // earlier.
        approval.paths = parameters["changes"].toObject().keys();
        if (!approval.paths.isEmpty()) {
            approval.summary = shortPaths(approval.paths);
            approval.detail = reason;
        } else {
            approval.summary = parameters["grantRoot"].toString(reason.value_or(QString()));
        }
    } else if (method.contains("permissions")) {
        approval.kind = CodexApproval::Kind::permissions;
        // Kept whole, because approvalResponse() hands exactly this object back.
        approval.requested = parameters["permissions"].toObject();
        const QJsonValue files = parameters["permissions"]["fileSystem"];
        approval.paths = texts(files["write"]) + texts(files["read"]);
        if (!files["entries"].toArray().isEmpty())
            approval.paths += "/"; // they may be any
        approval.summary = describe(approval.requested);
        // The raw JSON stands below the reason because describe() shortens paths and passes over
        // members that it doesn't know.
        approval.detail = reason.value_or(QString()) + '\n' + Json::compact(approval.requested);
    } else {
        const QJsonValue command = parameters["command"];
        // The command may be one string or a list of words. The list is joined only if there is no
        // string, and then the shell around it is removed.
        approval.summary =
            CodexStreamParser::unwrapShell(command.toString(shellText(texts(command))));
        approval.folder = parameters["cwd"].toString();
        approval.detail = reason;
    }
    return approval;
}

// The approvals are tested first, by the end of the name, so a new method of that form still
// reaches the user. What remains becomes a codex::Request, which errorResponse() can turn down.
CodexRPCEvent readRequest(const RPCID &id, const QString &method, const QJsonValue &parameters) {
    if (method.endsWith("requestApproval") || method == "execCommandApproval" ||
        method == "applyPatchApproval")
        return readApproval(id, method, parameters);
    if (method == "item/tool/requestUserInput")
        return codex::UserInput{id, PermissionDetails::codexQuestions(parameters.toObject())};
    return codex::Request{id, method};
}

/// Removed and moved files come first, so that they are named whatever else there is.
Events readFileChange(const QJsonValue &item) {
    // Only the names are reordered; details and paths keep the order of the changes. Adding a,
    // deleting b and editing c gives "delete b, a +1" as the summary.
    QStringList named, details, paths;
    for (const QJsonValue change : item["changes"].toArray()) {
        const auto path = text(change["path"]);
        if (!path)
            continue;
        const QString kind = change["kind"]["type"].toString(), diff = change["diff"].toString();
        const QString target = change["kind"]["move_path"].toString();
        const QString removal = localized("elimina ", "delete ");
        paths.append(*path);
        if (kind == "delete") {
            named.prepend(removal + ClaudeStreamParser::shortPath(*path));
            details.append(removal + *path + '\n' + markLines(diff.trimmed(), "- "));
        } else if (!target.isEmpty()) {
            // A move touches both places, so both must be among the paths.
            paths.append(target);
            named.prepend(ClaudeStreamParser::shortPath(*path) + " → " + target);
            details.append(*path + " → " + target + '\n' + diff);
        } else {
            named.append(ClaudeStreamParser::shortPath(*path));
            // The text of an added file is treated as plain content and gets its "+ " here, as a
            // deleted one gets "- " above. Other diffs are shown as they came.
            details.append(*path + '\n' + (kind == "add" ? markLines(diff.trimmed(), "+ ") : diff));
        }
    }
    const QString summary = firstTwo(named);
    Events events{ai::Tool{"Edit", summary, paths}};
    // Without an id no approval could be matched to these changes, so only the tool is shown.
    if (const auto id = text(item["id"]))
        events.append(codex::FileChanges{*id, summary, details.join('\n'), paths});
    return events;
}

// An empty result means that the item isn't shown. readCompletedItem() relies on this too, so a
// type added here also gets its end.
Events readStartedItem(const QJsonValue &item) {
    const QString type = item["type"].toString();
    if (type == "commandExecution")
        return {ai::Tool{"Shell", CodexStreamParser::unwrapShell(item["command"].toString())}};
    if (type == "fileChange")
        return readFileChange(item);
    if (type == "mcpToolCall")
        return {ai::Tool{"MCP", item["server"].toString() + '.' + item["tool"].toString()}};
    if (type == "webSearch")
        return {ai::Tool{"Web", item["query"].toString()}};
    return {};
}

Events readCompletedItem(const QJsonValue &item) {
    // The finished item is read as if it had just started, merely to learn whether a tool was
    // shown for it. Thus each ToolEnd belongs to a kind of item that has a Tool.
    if (item["type"] != "agentMessage")
        return readStartedItem(item).isEmpty() ? Events() : Events{ai::ToolEnd()};
    Events events;
    if (const QString message = item["text"].toString(); !message.isEmpty())
        events.append(ai::Text{message});
    // The id stays unset, which marks questions that a further turn answers. The title serves as
    // both id and text, so a question without one is dropped.
    codex::UserInput input;
    for (const QJsonValue json : item["questions"].toArray()) {
        AgentQuestion question{.id = json["title"].toString(),
                               .question = json["title"].toString()};
        for (const QString &label : texts(json["options"]))
            question.options.append({label});
        if (!question.id.isEmpty())
            input.questions.append(question);
    }
    if (item["delivery"] == "async" && !input.questions.isEmpty())
        events.append(input);
    return events;
}

// Both figures are needed to split the thread's usage: a total of 900 of which the last step took
// 200 means 700 before it. If either is missing, nothing is reported, not a zero.
Events readUsage(const QJsonValue &parameters) {
    const QJsonValue total = parameters["tokenUsage"]["total"];
    const QJsonValue last = parameters["tokenUsage"]["last"];
    if (!total.isObject() || !last.isObject())
        return {};
    return {codex::Usage{parameters["turnId"].toString(),
                         AgentJson::tokens(total["inputTokens"], total["outputTokens"]),
                         AgentJson::tokens(last["inputTokens"], last["outputTokens"])}};
}

// A missing percentage becomes -1 and suppresses the event, whereas 0 is a real value and is
// reported.
Events readLimit(const QJsonValue &window) {
    UsageLimit limit{.agent = "Codex",
                     .usedPercent = window["usedPercent"].toInt(-1),
                     .windowMinutes = window["windowDurationMins"].toInt()};
    constexpr qint64 year2200 = 7'258'118'400;
    // A time that is missing, zero, negative or implausibly far off leaves resetsAt unset; the
    // limit itself is still reported.
    if (const qint64 seconds = window["resetsAt"].toInteger(); seconds > 0 && seconds < year2200)
        limit.resetsAt = QDateTime::fromSecsSinceEpoch(seconds);
    return limit.usedPercent < 0 ? Events() : Events{limit};
}

// Codex's own message goes before the texts for the status. With neither a message nor one of the
// two statuses, the error stays unset and the turn counts as done.
codex::TurnCompleted readCompletedTurn(const QJsonValue &turn) {
    codex::TurnCompleted completed{turn["id"].toString(), text(turn["error"]["message"])};
    if (!completed.error && turn["status"] == "interrupted")
        completed.error = localized("Il lavoro è stato interrotto", "The work was interrupted");
    else if (!completed.error && turn["status"] == "failed")
        completed.error = "Codex failed";
    return completed;
}

/// Shown also when it will try again: without a network it does so for ever.
ai::Note readError(const QJsonValue &error) {
    // This makes a note and not a failure, as the outcome of the turn is told by
    // readCompletedTurn().
    const QString message = AgentJson::extractMessage(error["message"].toString("Codex error"));
    const QString details = error["additionalDetails"].toString();
    return {details.isEmpty() ? message : message + " (" + details + ')'};
}

// Methods that aren't listed give no events, so new notifications of Codex do no harm. Of the rate
// limits only the primary window is read.
Events readNotification(const QString &method, const QJsonValue &parameters) {
    if (method == "item/agentMessage/delta" && parameters["delta"].isString())
        return {ai::TextDelta{parameters["delta"].toString()}};
    if (method == "item/started")
        return readStartedItem(parameters["item"]);
    if (method == "item/completed")
        return readCompletedItem(parameters["item"]);
    if (method == "thread/tokenUsage/updated")
        return readUsage(parameters);
    if (method == "account/rateLimits/updated")
        return readLimit(parameters["rateLimits"]["primary"]);
    if (method == "turn/completed")
        return {readCompletedTurn(parameters["turn"])};
    if (method == "error")
        return {readError(parameters["error"])};
    return {};
}

} // namespace

Message parse(const QString &line) {
    const QJsonObject json = Json::object(line);
    const QJsonValue id = json["id"], parameters = json["params"];
    const auto method = text(json["method"]);
    // Without a method it is an answer. Vebo's own ids are integers, so one without a numeric id
    // can't belong to any of its requests and is ignored.
    if (!method)
        return {.events = id.isDouble() ? Events{readResponse(json)} : Events()};
    // A method with an id is a request, and the id's type is kept in the RPCID for the reply. A
    // method without an id is a notification, handled last.
    if (id.isDouble())
        return {.events = {readRequest(id.toInteger(), *method, parameters)}};
    if (id.isString())
        return {.events = {readRequest(id.toString(), *method, parameters)}};
    return {text(parameters["threadId"]), readNotification(*method, parameters)};
}

QString shortPaths(const QStringList &paths) {
    QStringList named;
    for (const QString &path : paths)
        named.append(ClaudeStreamParser::shortPath(path));
    return firstTwo(named);
}

QString describe(const QJsonObject &permissions) {
    QStringList parts;
    if (permissions["network"]["enabled"].toBool())
        parts.append("network");
    const QJsonValue files = permissions["fileSystem"];
    for (const QString access : {"write", "read"})
        if (const QStringList paths = texts(files[access]); !paths.isEmpty())
            parts.append(access + ": " + shortPaths(paths));
    // The entries are counted only while there is room: "network" becomes "network, files ×3", but
    // after both network and write paths they are left out.
    if (const qsizetype entries = files["entries"].toArray().size(); entries && parts.size() <= 1)
        parts.append(QString("files ×%1").arg(entries));
    // Permissions of which nothing was recognized still need a summary that isn't empty.
    return parts.isEmpty() ? "sandbox" : parts.join(", ");
}

} // namespace vebo::CodexRPC
