/*
 * Runs git commands that a hook may hold up, and sends a branch once the user has agreed.
 * GitSending::ask() checks what a push needs and hands push() to the confirmation as its action;
 * push() runs through SlowHooks and goes on to the pull request if one is wanted. SlowHooks keeps
 * the line and the stop signal of the running command, so that tell() and stop() can act on it
 * from outside.
 */
#include "agents/jobs/git_sending.h"

#include "agents/projects/git.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo {

Task<std::optional<ProcessResult>> SlowHooks::run(Command command, QString line) {
    // A fresh signal for each command, or a stop meant for an earlier one would end this one too.
    const Completion<> stop = stop_ = {};
    // Until the 3 seconds are over line_ stays empty, and so tell() and stop() find nothing to act
    // on.
    const DelayedCall notice = io_.clock().after(3s, [this, line] {
        line_ = line;
        io_.confirm(line, "hourglass", Announce::yes);
    });
    const ProcessResult result = co_await command(stop);
    line_.clear();
    // A command that succeeds although it was told to stop counts as done: status 0 gives its
    // result, not nullopt.
    const bool isStopped = result.status != 0 && stop.isComplete();
    co_return isStopped ? std::nullopt : std::optional(result);
}

// The caller gets the signal itself, so that it can look after its own wait whether the user has
// ended that command.
std::optional<Completion<>> SlowHooks::tell() const {
    if (line_.isEmpty())
        return std::nullopt;
    io_.speak(line_, SpeechKind::answer);
    return stop_;
}

bool SlowHooks::stop() {
    if (line_.isEmpty())
        return false;
    stop_.complete();
    return true;
}

// No branch and a failed lookup both come out as "HEAD", which ask() turns down.
static Task<QString> branchName(QString folder) {
    co_return (co_await Git::branch(folder)).value_or("HEAD");
}

Task<DeedOutcome> GitSending::ask(Source source, GitCommand command) {
    if (command == GitCommand::pr && (co_await CLIEnvironment::find("gh")).isEmpty())
        co_return voice_.fail("gh not installed");
    if (!co_await Git::hasServer(source.folder))
        co_return voice_.say(localized("%1 non ha un server: gli manca il remote «origin».",
                                       "%1 has no server: it lacks the remote “origin”.")
                                     .arg(source.project) +
                                 co_await source.whatIsLeft(false),
                             "no server");
    source.branch = co_await branchName(source.folder);
    if (source.branch == "HEAD")
        co_return voice_.say(localized("%1 non è su nessun branch: per un push gliene serve uno.",
                                       "%1 isn't on any branch: a push needs one.")
                                 .arg(source.project),
                             "no branch");
    const QString question =
        command == GitCommand::pr
            ? localized("Faccio il push di %1 di %2 e apro una pull request? Di' «confermo».",
                        "Push %1 of %2 and open a pull request? Say “confirm”.")
            : localized("Faccio il push di %1 di %2 su origin? Di' «confermo».",
                        "Push %1 of %2 to origin? Say “confirm”.");
    // The action copies the source with its branch, since ask() has returned long before the user
    // answers.
    confirm_(question.arg(source.branch, source.project),
             [=, this] { return push(source, command); });
    co_return DeedOutcome{"waiting for confirmation"};
}

Task<> GitSending::push(Source source, GitCommand command) {
    // The branch may have changed between question and answer. If main was confirmed and dev is
    // now checked out, nothing is pushed and the question is put again for dev.
    if (co_await branchName(source.folder) != source.branch) { // the user has confirmed another one
        co_await ask(source, command);
        co_return;
    }
    const auto pushed = co_await hooks_.run(
        [source](const Completion<> &stop) { return Git::push(source.folder, stop); },
        localized("Il push di %1 è ancora in corso: di' «ferma» per interromperlo.",
                  "The push of %1 is still under way: say “stop” to end it.")
            .arg(source.project));
    if (!pushed)
        voice_.stopped(localized("Fermato: non ho fatto il push.", "Stopped: nothing was pushed."));
    else if (pushed->status != 0)
        voice_.fail(Git::reason(*pushed));
    else if (command == GitCommand::pr)
        co_await openPullRequest(source);
    else
        voice_.done(localized("Push fatto.", "Pushed."), co_await source.whatIsLeft(true),
                    "arrow.up.circle.fill");
}

Task<> GitSending::openPullRequest(Source source) {
    const Result<QString> output = Git::outputOf(co_await Git::pullRequest(source.folder));
    if (!output) {
        voice_.fail(output.error().message);
        co_return;
    }
    // Told before the page opens, so that a browser that fails doesn't hide that the pull request
    // exists.
    voice_.done(localized("Pull request aperta.", "Pull request opened."),
                co_await source.whatIsLeft(true), "arrow.triangle.pull");
    QUrl page;
    // The last line that starts with "http" wins; without one no page is opened.
    for (const QString &line : output->split('\n'))
        if (line.startsWith("http"))
            page = QUrl(line.trimmed());
    if (!page.isValid())
        co_return;
    if (const Result<> opened = co_await open_(page); !opened)
        io_.fail(opened.error().message);
}

} // namespace vebo
