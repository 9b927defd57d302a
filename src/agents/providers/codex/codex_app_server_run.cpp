/*
 * Runs one Codex job over the JSON-RPC of `codex app-server`. Each request gets an id that is
 * remembered with its step, and the response to it triggers the next one: initialize, open or
 * resume a thread, start a turn with the prompt. In between, the server's approvals and questions
 * go to the user under new ids, and respond() finds them again by these. The run ends well when
 * the latest turn is complete, no response is outstanding and no question from a message is open.
 */
#include "agents/providers/codex/codex_app_server_run.h"

#include "agents/providers/agent_json.h"
#include "agents/providers/codex/codex_rpc.h"
#include "agents/providers/codex/codex_stream_parser.h"
#include "base/case_table.h"
#include "base/json.h"
#include "base/one_of.h"
#include "base/random_token.h"
#include "base/text.h"
#include "model/jobs/shell_reader.h"
#include "model/settings.h"

namespace vebo {

namespace {

constexpr CaseTable<CodexApproval::Kind, const char *> tools({
    {CodexApproval::Kind::command, "Shell"},
    {CodexApproval::Kind::fileChange, "Edit"},
    {CodexApproval::Kind::permissions, "Permissions"},
});

/// The input by which the risk is judged.
QString inputOf(const CodexApproval &approval) {
    return approval.paths.isEmpty()
               ? "{}"
               : Json::compact({{"path", QJsonArray::fromStringList(approval.paths)}});
}

} // namespace

Result<> CodexAppServerRun::start(const QString &program, const QString &prompt) {
    // Kept because it can be sent only once the thread is open, two responses later.
    prompt_ = prompt;
    TRY(launch(program, {"app-server"}));
    write(CodexRPC::initialize(idFor(Step::initialize)));
    return {};
}

int CodexAppServerRun::idFor(Step step) {
    // Noted before the request is written, so that its response is recognised. An open entry also
    // keeps finishIfDone() from ending the run.
    awaiting_.insert(nextID_, step);
    return nextID_++;
}

void CodexAppServerRun::read(const QString &line) {
    const CodexRPC::Message message = CodexRPC::parse(line);
    // A message that names no thread counts as the run's own. File changes of other threads are
    // still stored, since approvals look them up by item id.
    const bool isOfSubAgent = message.threadID && message.threadID != threadID_;
    for (const CodexRPCEvent &event : message.events)
        if (!isOfSubAgent || isOneOf<codex::FileChanges>(event)) // whose approval is the user's
            std::visit([this](const auto &what) { take(what); }, event);
}

void CodexAppServerRun::exited(int status, const QString &errorTail) {
    // Without a thread nothing of the job has begun, so the owner may still take another way. Once
    // there is a thread, an early exit is a failure.
    if (!threadID_ && onUnavailable)
        onUnavailable();
    else
        CLIRun::exited(status, errorTail);
}

// Drops a note that equals the event just before it: of A, A, B, A it reports A, B, A. Other
// events pass even when repeated, such as two equal pieces of text.
void CodexAppServerRun::take(const AIEvent &event) {
    // While it waits for the network it says so again and again.
    if (std::exchange(lastEvent_, event) != event || !isOneOf<ai::Note>(event))
        report(event);
}

void CodexAppServerRun::take(const codex::Response &response) {
    if (!awaiting_.contains(response.id))
        return;
    const Step step = awaiting_.take(response.id);
    if (response.error)
        return finish(ai::Failed{AgentJson::extractMessage(*response.error)});
    switch (step) {
    case Step::initialize:
        write(CodexRPC::initialized());
        return openThread();
    case Step::thread:
        if (!response.threadID)
            return finish(ai::Failed{"Codex didn't start a thread"});
        threadID_ = response.threadID;
        report(ai::Started{threadID_});
        return startTurn(prompt_);
    case Step::turn:
        // The turn may be reported as complete before this response tells its id, so the check is
        // made here as well as in the handler of TurnCompleted.
        turnID_ = response.turnID;
        return finishIfDone();
    case Step::models:
        return retryWith(response.models);
    }
}

void CodexAppServerRun::openThread() {
    const int id = idFor(Step::thread);
    const std::optional<QString> &resumed = options().resumeID;
    write(resumed ? CodexRPC::threadResume(id, *resumed, options())
                  : CodexRPC::threadStart(id, options(), std::nullopt));
}

void CodexAppServerRun::retryWith(const QStringList &models) {
    if (models.isEmpty())
        return finish(ai::Failed{"Codex has no model available"});
    report(ai::Note{localized("Il modello in config.toml non è disponibile: uso ",
                              "The config.toml model isn't available — using ") +
                    models.first()});
    // The response goes through the thread step again: the new thread's id replaces the old one,
    // and the same prompt is sent to it.
    write(CodexRPC::threadStart(idFor(Step::thread), options(), models.first()));
}

/// While a turn runs, Codex adds the text to that one.
void CodexAppServerRun::startTurn(const QString &text) {
    write(CodexRPC::turnStart(idFor(Step::turn), threadID_.value_or(QString()), text));
}

void CodexAppServerRun::take(CodexApproval approval) {
    if (options().fullAuto && Settings::shared().fullAuto()) // which may have been switched off
        return write(CodexRPC::approvalResponse(approval, {PermissionReply::Kind::allow}));
    if (approval.kind == CodexApproval::Kind::fileChange && approval.itemID) {
        // The approval itself names just an item; what changes in which files came earlier as
        // FileChanges. Its own summary moves to the top of the detail, and trimming removes the
        // empty line if there was none.
        const codex::FileChanges changes = fileChanges_.value(*approval.itemID);
        if (!changes.paths.isEmpty()) {
            approval.detail = (approval.summary + '\n' + changes.detail).trimmed();
            approval.summary = changes.summary;
            approval.paths = changes.paths;
        }
    }
    // Must follow the replacement of the summary above, or the folder would end up in the detail.
    // For a folder /tmp that isn't the job's, "make" becomes "cd /tmp && make".
    if (!approval.folder.isEmpty() && approval.folder != options().cwd)
        approval.summary.prepend("cd " + shellText({approval.folder}) + " && ");
    const QString id = randomToken(), tool = tools[approval.kind];
    // The whole approval is kept, as respond() needs it to write the response.
    approvals_.insert(id, approval);
    report(PermissionRequest{.id = id,
                             .toolName = tool,
                             .summary = approval.summary.isEmpty() ? tool : approval.summary,
                             .inputJSON = inputOf(approval),
                             .detail = approval.detail,
                             .always = QString()});
}

void CodexAppServerRun::take(const codex::UserInput &input) {
    if (input.questions.isEmpty())
        return answer(input, {});
    const QString id = randomToken();
    questions_.insert(id, input);
    report(PermissionRequest{.id = id,
                             .toolName = "Question",
                             .summary = input.questions.first().question,
                             .questions = input.questions});
}

void CodexAppServerRun::take(const codex::FileChanges &changes) {
    fileChanges_.insert(changes.itemID, changes);
}

void CodexAppServerRun::take(const codex::Request &request) {
    write(CodexRPC::errorResponse(request.id, request.method));
}

void CodexAppServerRun::take(const codex::Usage &usage) {
    if (!usage.turnID.isEmpty() && usage.turnID != turnID_)
        return; // a resumed thread tells again what its last turn has used
    // The totals are those of the thread, which may be older than this run. If the first report
    // says 200 for the last step and 1,000 in total, 800 were used before; a later total of 1,500
    // then makes 700 for this run.
    if (!usedBefore_)
        usedBefore_ = usedSince(usage.last, usage.total);
    used_ = usedSince(*usedBefore_, usage.total);
    totals_.insert(threadID_.value_or(QString()), usage.total);
}

void CodexAppServerRun::take(const codex::TurnCompleted &turn) {
    completedTurnID_ = turn.turnID;
    // A refused model is retried once, with one from the server's list. The open request for that
    // list keeps the run going. A second refusal fails it like any other error.
    if (!turn.error)
        finishIfDone();
    else if (CodexStreamParser::isModelRefusal(*turn.error) && !std::exchange(retriedModel_, true))
        write(CodexRPC::modelList(idFor(Step::models)));
    else
        finish(ai::Failed{AgentJson::extractMessage(*turn.error)});
}

// Taking the entry out means that a second reply to the same request does nothing.
void CodexAppServerRun::respond(const PermissionRequest &request, const PermissionReply &reply) {
    if (approvals_.contains(request.id))
        write(CodexRPC::approvalResponse(approvals_.take(request.id), reply));
    else if (questions_.contains(request.id))
        answer(questions_.take(request.id), reply.answers);
}

void CodexAppServerRun::answer(const codex::UserInput &input,
                               const QMap<QString, QStringList> &answers) {
    // Questions with an id are a request of the server and get a response. Those without came in a
    // message, so their answers go back as the text of a turn, a line each, such as "Which ports?
    // 80, 443". Unanswered ones are left out, and with no answers at all the run may end.
    if (input.id)
        return write(CodexRPC::userInputResponse(*input.id, answers));
    QStringList lines;
    for (const AgentQuestion &question : input.questions)
        if (answers.contains(question.id))
            lines.append(question.question + ' ' + answers[question.id].join(", "));
    if (lines.isEmpty())
        finishIfDone();
    else
        startTurn(lines.join('\n'));
}

/// Questions that came in a message outlast their turn, and their answers may start another.
void CodexAppServerRun::finishIfDone() {
    const bool awaitsAnswers =
        std::ranges::any_of(questions_, [](const codex::UserInput &input) { return !input.id; });
    // A turn started with answers is awaited at once, so the completed one before it can't end the
    // run.
    if (completedTurnID_ == turnID_ && awaiting_.isEmpty() && !awaitsAnswers)
        finish(ai::Finished());
}

void CodexAppServerRun::finish(const AIEvent &end) {
    if (isOver())
        return;
    // The listener may let go of the run on hearing the usage, before the end is told.
    const auto alive = shared_from_this();
    // Usage goes first, since report() lets nothing through after a failure.
    if (used_ != JobUsage())
        report(used_);
    report(end);
}

} // namespace vebo
