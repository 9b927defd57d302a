#include "agents/providers/claude/claude_code_run.h"

#include <QJsonDocument>
#include <QUuid>

#include "agents/providers/claude/claude_messages.h"
#include "agents/providers/cli_arguments.h"
#include "agents/providers/permission_details.h"
#include "base/text.h"

namespace vebo {

namespace {

template <typename Json>
QString compact(const Json &json) {
    return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
}

QString newID() {
    return QUuid::createUuid().toString(QUuid::WithoutBraces);
}

PermissionRequest requestOf(const claude::ToolRequest &tool) {
    const auto details = PermissionDetails::claude(tool.tool, tool.input, tool.suggestions);
    PermissionRequest request{.id = newID(),
                              .toolName = tool.tool,
                              .summary = details.summary,
                              .inputJSON = compact(tool.input),
                              .detail = details.detail,
                              .questions = details.questions,
                              .plan = details.plan,
                              .always = details.always};
    if (!tool.suggestions.isEmpty())
        request.suggestionsJSON = compact(tool.suggestions);
    return request;
}

} // namespace

ClaudeCodeRun::ClaudeCodeRun(const QString &program, const RunOptions &options,
                             AIProvider::Events events, Clock &clock)
    : events_(std::move(events))
    , clock_(clock)
    , fullAuto_(options.fullAuto)
    , process_(program, CLIArguments::claude(options), options.cwd, true,
               {{"VEBO_JOB", QString::number(options.jobID)}}) {
    process_.onLine = [this](const QString &line) { read(line); };
    process_.onExit = [this](int status, const QString &errorTail) { exited(status, errorTail); };
}

Result<> ClaudeCodeRun::start(const QString &prompt) {
    TRY(process_.start());
    process_.write(ClaudeMessages::initializeRequest("vebo-init"));
    process_.write(ClaudeMessages::userMessage(prompt));
    return {};
}

void ClaudeCodeRun::read(const QString &line) {
    const auto alive = shared_from_this(); // whoever hears an event may let go of the run
    for (const ClaudeStreamEvent &event : ClaudeStreamParser::parse(line)) {
        if (isSilent_)
            return;
        std::visit([this](const auto &what) { take(what); }, event);
    }
}

void ClaudeCodeRun::take(const claude::SessionStarted &started) {
    sessionID_ = started.sessionID;
    events_(ai::Started{started.sessionID});
}

void ClaudeCodeRun::take(const claude::TextDelta &delta) {
    events_(ai::TextDelta{delta.text});
}

void ClaudeCodeRun::take(const claude::AssistantText &text) {
    events_(ai::Text{text.text});
}

void ClaudeCodeRun::take(const claude::ToolUse &use) {
    events_(ai::Tool{use.name, use.summary});
}

void ClaudeCodeRun::take(const claude::ToolRequest &tool) {
    sawLiveRequest_ = true;
    const PermissionRequest request = requestOf(tool);
    openRequests_.insert(request.id, tool.requestID);
    if (fullAuto_ && request.questions.isEmpty())
        respond(request, {PermissionReply::Kind::allow});
    else
        events_(request);
}

void ClaudeCodeRun::take(const claude::ControlRequest &request) {
    process_.write(ClaudeMessages::errorResponse(request.requestID, "Not supported by Vebo"));
}

void ClaudeCodeRun::take(const claude::Result &result) {
    finished_ = true;
    process_.closeStdin(); // by which it knows that nothing more comes
    lastWait_ = clock_.after(10s, [this] { process_.terminate(); });
    if (result.isError) {
        isSilent_ = true;
        const QString reason = result.text.value_or(QString());
        return events_(ai::Failed{reason.isEmpty() ? "Claude Code error" : reason});
    }
    if (!fullAuto_ && !sawLiveRequest_ && !result.denials.isEmpty()) {
        const claude::Denial &denial = result.denials.first();
        events_(PermissionRequest{.id = newID(),
                                  .toolName = denial.toolName,
                                  .summary = denial.summary,
                                  .retryRule = denial.rule});
    }
    events_(ai::Finished{result.text, result.sessionID ? result.sessionID : sessionID_});
}

void ClaudeCodeRun::take(const claude::Usage &usage) {
    events_(JobUsage{usage.inputTokens, usage.outputTokens, usage.cost});
}

void ClaudeCodeRun::exited(int status, const QString &errorTail) {
    lastWait_.reset();
    if (std::exchange(finished_, true))
        return;
    const auto alive = shared_from_this();
    const QString reason = CLIProcess::lastErrorLine(errorTail);
    events_(ai::Failed{reason.isEmpty() ? QString("Claude Code exited (%1)").arg(status) : reason});
}

void ClaudeCodeRun::cancel() {
    const auto alive = shared_from_this();
    finished_ = isSilent_ = true;
    process_.terminate();
    events_(ai::Failed{localized("Annullato", "Cancelled")});
}

void ClaudeCodeRun::respond(const PermissionRequest &request, const PermissionReply &reply) {
    PermissionRequest asked = request;
    asked.id = openRequests_.take(request.id);
    if (!asked.id.isEmpty())
        process_.write(ClaudeMessages::permissionResponse(asked, reply));
}

} // namespace vebo
