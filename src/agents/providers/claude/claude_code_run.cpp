/*
 * Runs one `claude` process and talks with it in lines of JSON. start() launches it and sends the
 * prompt; read() splits each line into events and passes each to the take() of its type. A
 * successful result ends the run only when nothing works in the background. If commands still run,
 * the answer is reported, lastAnswer_ keeps it and patience_ limits the wait; meanwhile goOn() can
 * send another prompt. Requests for permission wait in openRequests_ until respond() takes them
 * out.
 */
#include "agents/providers/claude/claude_code_run.h"

#include <QJsonArray>

#include "agents/projects/folder_trust.h"
#include "agents/providers/claude/claude_messages.h"
#include "agents/providers/claude/untrusted_projects.h"
#include "base/json.h"
#include "base/random_token.h"
#include "base/text.h"
#include "model/jobs/project.h"
#include "model/settings.h"

namespace vebo {

namespace {

constexpr milliseconds longestCommand = 3h;
/// After its last command has ended. It takes a moment.
constexpr milliseconds timeToGoOn = 10s;

/// Commands that `claude` must always ask for. Else it removes files of the project as it edits
/// them, and an "always" for `git push` also covers the forms that overwrite or delete branches. (A
/// rule that ends in ":*" would mean something else, hence the second star.)
QString permissionSettings() {
    QJsonArray rules;
    // The star after "git" leaves room for options before the subcommand, as in "git -C folder
    // push". In a push, "+" before a branch overwrites it and ":" before one deletes it; two more
    // patterns find the ":" behind a quotation mark.
    QStringList commands{"rm *", "git *push *+*", "git *push* :**", "git *push*\":**",
                         "git *push*':**", "git *reset *--h*", "git *clean *",
                         // and what throws the user's own changes away
                         "git *checkout *-- *", "git *checkout *.", "git *checkout -f*",
                         "git *checkout --f*", "git *restore *", "git *switch *--d*",
                         "git *switch -f*", "git *stash drop*", "git *stash clear*"};
    // Git takes any beginning of a long option, and several short ones together.
    for (const char *option : {"--for*", "--de*", "--m*", "--pru*", "-f*", "-d*", "-*f", "-*f *",
                               "-*d *", "-uf*", "-qf*", "-vf*", "-ud*", "-qd*", "-vd*"})
        commands.append(QString("git *push* %1").arg(option));
    // "--for*" has become "git *push* --for*" by now and ends up as "Bash(git *push* --for*)",
    // which matches "git push origin --force".
    for (const QString &command : std::as_const(commands))
        rules.append(QString("Bash(%1)").arg(command));
    return Json::compact({{"permissions", QJsonObject{{"ask", rules}}}});
}

} // namespace

QStringList ClaudeCodeRun::arguments(const RunOptions &options) {
    QStringList arguments = QString("-p --input-format stream-json --output-format stream-json "
                                    "--verbose --include-partial-messages")
                                .split(' ');
    // The rules above are passed only without full auto; with it, `claude` doesn't ask for
    // permission.
    if (options.fullAuto)
        arguments << "--dangerously-skip-permissions";
    else
        arguments << "--permission-mode" << "acceptEdits" << "--settings" << permissionSettings();
    arguments << "--permission-prompt-tool" << "stdio"; // also for its questions
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    // Each rule is an argument of its own, so the spaces in it need no quoting.
    if (!options.allowedTools.isEmpty())
        arguments << "--allowedTools" << options.allowedTools;
    return arguments;
}

Result<> ClaudeCodeRun::start(const QString &program, const QString &prompt) {
    QStringList arguments = ClaudeCodeRun::arguments(options());
    // Leaves out the settings that lie in the project itself. Rules that the user granted for it
    // come through the allowed tools instead.
    if (!FolderTrust::byClaude(options().cwd))
        arguments << "--setting-sources" << "user";
    TRY(launch(program, arguments));
    write(ClaudeMessages::initializeRequest("vebo-init"));
    // The prompt goes through the input, not the arguments, so goOn() can send the next one in the
    // same way.
    write(ClaudeMessages::userMessage(prompt));
    return {};
}

// Works only between an answer and the end of the commands in the background. During a turn
// lastAnswer_ is empty, and the caller gets false.
bool ClaudeCodeRun::goOn(const QString &prompt) {
    if (isOver() || !lastAnswer_)
        return false;
    // Both go before the new prompt is sent; otherwise the old timer could end the run in the
    // middle of the new turn.
    lastAnswer_.reset();
    patience_.reset();
    write(ClaudeMessages::userMessage(prompt));
    return true;
}

void ClaudeCodeRun::read(const QString &line) {
    for (const ClaudeStreamEvent &event : ClaudeStreamParser::parse(line)) {
        // This looks at the state before the event. The event that reports the end of the last
        // command still finds it running, so the answer stays and take() can start the short wait.
        // Anything that follows shows that `claude` is working again, and its next result will
        // count instead.
        if (lastAnswer_ && background_ == claude::BackgroundTasks()) { // it goes on
            lastAnswer_.reset();
            patience_.reset();
        }
        std::visit([this](const auto &what) { take(what); }, event);
    }
}

void ClaudeCodeRun::take(const claude::ToolEnd &) {
    if (background_ == claude::BackgroundTasks())
        report(ai::ToolEnd());
}

// Passes the request on to the user, or allows it at once when both this run and the current
// settings say full auto. Questions go to the user in any case, as allowing them would answer
// nothing.
void ClaudeCodeRun::take(const claude::ToolRequest &tool) {
    sawLiveRequest_ = true;
    const PermissionRequest request =
        ClaudeMessages::request(tool.tool, tool.input, tool.suggestions);
    // Maps the identifier shown to the user to the one that `claude` waits for. It must be entered
    // before respond(), which ignores requests it can't find here.
    openRequests_.insert(request.id, tool.requestID);
    // The user may have switched it off since.
    if (options().fullAuto && Settings::shared().fullAuto() && request.questions.isEmpty())
        respond(request, {PermissionReply::Kind::allow});
    else
        report(request);
}

void ClaudeCodeRun::take(const claude::ControlRequest &request) {
    // Refused rather than dropped, so that the request doesn't stay without a response.
    write(ClaudeMessages::errorResponse(request.requestID, "Not supported by Vebo"));
}

void ClaudeCodeRun::take(const claude::BackgroundTasks &tasks) {
    background_ = tasks;
    // Replaces the long timer with the short one. The answer is copied because a receiver of the
    // events in finish() may let go of the run, and lastAnswer_ with it.
    if (lastAnswer_ && tasks == claude::BackgroundTasks())
        patience_ = clock().after(timeToGoOn, [this] { finish(claude::Result(*lastAnswer_)); });
}

void ClaudeCodeRun::take(const claude::Retry &retry) {
    // The reason is filled in last: if it contained "%1", a later arg() would replace that too.
    report(ai::Note{localized("Il modello non risponde (%3): tentativo %1 di %2",
                              "The model doesn't answer (%3): attempt %1 of %2")
                        .arg(retry.attempt)
                        .arg(retry.attempts)
                        .arg(retry.reason)});
}

void ClaudeCodeRun::take(const claude::Result &result) {
    if (background_.subAgents > 0)
        return; // another result follows when they are done
    if (result.isError) {
        const QString reason = result.text.value_or(QString());
        return report(ai::Failed{reason.isEmpty() ? "Claude Code error" : reason});
    }
    // With commands still running, the answer is passed on now, but the run stays open.
    if (background_.commands > 0)
        answerMeanwhile(result);
    else
        finish(result);
}

/// What it has started may run for ever, such as a server.
void ClaudeCodeRun::answerMeanwhile(const claude::Result &result) {
    // Stored before the report, as the receiver may call goOn() at once, which needs it. The
    // report comes last because the receiver may also let go of the run.
    lastAnswer_ = result;
    patience_ = clock().after(longestCommand, [this] {
        report(ai::Failed{localized("Un comando in background non è finito in 3 ore: l'ho fermato.",
                                    "A command in the background didn't end within 3 hours, so I "
                                    "stopped it.")});
    });
    report(ai::Answer{result.text});
}

// Ends the run with its result. If a tool was denied and no request ever came during the run, the
// first denial that has a rule is turned into a request first, so that the user can grant the rule
// for a retry.
void ClaudeCodeRun::finish(const claude::Result &result) {
    const auto denial = std::ranges::find_if(
        result.denials, [](const claude::Denial &one) { return one.rule.has_value(); });
    if (!options().fullAuto && !sawLiveRequest_ && denial != result.denials.end())
        report(PermissionRequest{.id = randomToken(),
                                 .toolName = denial->toolName,
                                 .summary = denial->summary,
                                 .retryRule = denial->rule});
    // Must come after that request, as this event closes the run for its receiver.
    report(ai::Finished{result.text, result.sessionID});
}

void ClaudeCodeRun::take(const claude::Usage &usage) {
    report(JobUsage{usage.inputTokens, usage.outputTokens, usage.cost});
}

void ClaudeCodeRun::respond(const PermissionRequest &request, const PermissionReply &reply) {
    PermissionRequest asked = request;
    // Taking the entry out means that a second reply finds nothing and is ignored. The same goes
    // for a request made in finish(), which was never entered.
    asked.id = openRequests_.take(request.id);
    if (asked.id.isEmpty())
        return;
    write(ClaudeMessages::permissionResponse(asked, reply));
    // In such a folder the project's settings are not loaded, so an "always" is kept here as well.
    // The provider adds it to the allowed tools of later runs.
    if (reply.kind == PermissionReply::Kind::allowAlways && request.always &&
        !FolderTrust::byClaude(options().cwd))
        UntrustedProjects::allow({*request.always}, projectFolder(options().cwd));
}

} // namespace vebo
