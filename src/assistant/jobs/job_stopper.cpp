/*
 * Stops jobs on behalf of a button, a spoken word or a brain's wish. Work still being prepared
 * belongs to the worktrees and has no number, so it is handled apart from the jobs of the manager.
 * A wish goes through find(), which settles on job numbers, and then through stop(), which cancels
 * them. Terminal sessions can't be stopped from here: the user is told so instead.
 */
#include "assistant/jobs/job_stopper.h"

#include <algorithm>

#include "assistant/voice/announcer.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/text.h"
#include "language/agent_names.h"

namespace vebo {

/// "Codex in shop"
static QString nameOf(const Job &job) {
    const QString agent = displayName(job.agent);
    return job.project ? agent + localized(" su ", " in ") + job.project->name : agent;
}

// Work in preparation goes first; if some was cancelled, the job on show is left alone. Nothing is
// said here except for a terminal.
void JobStopper::stopShown() {
    if (worktrees_.cancelLatest())
        return;
    const JobPointer job = board_.focused();
    if (board_.showsTerminal())
        refuseForTerminal();
    else if (job && isActive(job->state))
        jobs_.cancel(job);
}

QString JobStopper::stopNewest() {
    if (worktrees_.cancelLatest()) {
        const QString line = localized("Fermato.", "Stopped.");
        announcer_.speak(line, SpeechKind::routing);
        return line;
    }
    if (board_.showsTerminalAtWork())
        return refuseForTerminal();
    JobPointer job = board_.focused();
    // A job on show that has ended is no answer to “stop”. Only its offer is withdrawn, and the
    // newest active job is stopped in its place; if there is none, the result is an empty string.
    if (job && !isActive(job->state)) {
        jobs_.cancel(job); // with its offer to try again
        job = board_.newestActive();
    }
    return job ? stop(job) : QString();
}

QString JobStopper::stop(const JobPointer &job) {
    board_.focus(job->id);
    jobs_.cancel(job);
    const QString line = localized("Ho fermato %1.", "I stopped %1.").arg(nameOf(*job));
    announcer_.speak(line, SpeechKind::routing);
    return line;
}

void JobStopper::stopPrompts() {
    QList<JobPointer> unsent;
    for (const JobPointer &job : jobs_.jobs())
        if (!isCLI(job->agent) && isActive(job->state) && !job->run->transcript().hasTool())
            unsent.prepend(job); // so that none of them starts when the one before it ends
    const auto isWaiting = [](const JobPointer &job) { return job->state == JobState::queued; };
    // Nothing is cancelled while all of them are still queued, or if there are none. With one
    // running and two queued, all three go, the last in line first.
    if (!std::ranges::all_of(unsent, isWaiting))
        for (const JobPointer &job : unsent)
            jobs_.cancel(job);
}

QString JobStopper::refuseForTerminal() {
    announcer_.speak(localized("È una sessione nel terminale: fermala da lì.",
                               "That's a terminal session: stop it there."),
                     SpeechKind::answer);
    return "it runs in a terminal";
}

static bool isDescribed(const deed::StopJob &which) {
    return !which.project.isEmpty() || !which.agent.isEmpty();
}

/// Where a project or an agent is named, it is theirs. Brains write names as they like.
static bool isMeant(const deed::StopJob &which, const RunViewModel &run) {
    // A name that isn't known as an agent gives no value and so excludes nothing. The project is
    // compared without regard to case: “Shop” means “shop”.
    const auto agent = enumFromName<AITarget>(which.agent);
    return (which.project.isEmpty() ||
            !run.projectName().value_or(QString()).compare(which.project, Qt::CaseInsensitive)) &&
           (!agent || run.target() == *agent || run.target() == agentOfProgram(which.agent));
}

// The names are gathered before the cancelling, after which the jobs may no longer count as
// active. Work in preparation is stopped too, but isn't among the names.
QStringList JobStopper::stopAll() {
    QStringList names;
    for (const JobPointer &job : jobs_.jobs())
        if (isActive(job->state))
            names += nameOf(*job);
    orchestrator_.cancelAll();
    worktrees_.cancelAll();
    jobs_.cancelAll([](const Job &) { return true; });
    return names;
}

// A wish that already has identifiers comes back unchanged, so a choice made earlier stands when
// stop() asks again. One returned without identifiers means work in preparation. Otherwise the job
// on show is taken if nothing was named, else the last that fits. For “Codex in shop” with jobs 4
// and 6 under the same key, the id is 6 and the identifiers are 4 and 6; a wish with a number gets
// that job alone.
std::expected<deed::StopJob, DeedOutcome> JobStopper::find(deed::StopJob wish,
                                                           const QString & /*said*/) {
    constexpr qsizetype longest = 100;
    const bool isNamed = wish.id || isDescribed(wish);
    if (!wish.found.identifiers.isEmpty() || (!isNamed && worktrees_.isPreparing()))
        return wish; // what is being prepared has no number yet
    QList<JobPointer> jobs = jobs_.jobs();
    jobs.removeIf([&](const JobPointer &job) {
        return !isActive(job->state) || (wish.id ? job->id != *wish.id : !isMeant(wish, *job->run));
    });
    // The terminal is what the user sees, so no other job is stopped in its place; tellWhyNone()
    // then explains.
    if (!isNamed && board_.showsTerminalAtWork())
        jobs.clear();
    if (jobs.isEmpty())
        return std::unexpected(tellWhyNone(wish));
    const bool isShown = !isNamed && jobs.contains(board_.focused());
    const JobPointer job = isShown ? board_.focused() : jobs.last();
    for (const JobPointer &one : std::as_const(jobs))
        if (one == job || (isDescribed(wish) && one->key == job->key)) // which waits for it
            wish.found.identifiers += QString::number(one->id);
    wish.id = job->id;
    wish.project = job->project ? job->project->name : QString();
    wish.agent = displayName(job->agent) +
                 localized(" («%1»)", " (“%1”)").arg(shortened(job->prompt.simplified(), longest));
    return wish;
}

DeedOutcome JobStopper::tellWhyNone(const deed::StopJob &wish) {
    // A wish with a number is about a job, so a terminal is never the reason there.
    const bool isInTerminal = std::ranges::any_of(board_.terminals(), [&](const auto &session) {
        return !wish.id && isActive(session.state) && isMeant(wish, *session.run);
    });
    if (isInTerminal)
        return DeedOutcome::failed(refuseForTerminal(), DeedOutcome::Kind::refused);
    const QString none = localized("Non c'è nessun lavoro da fermare.", "There's no job to stop.");
    announcer_.speak(none, SpeechKind::routing);
    return DeedOutcome::failed(none, DeedOutcome::Kind::notFound);
}

DeedOutcome JobStopper::stop(const deed::StopJob &wish) {
    const auto meant = find(wish, {});
    if (!meant)
        return meant.error();
    const QStringList &numbers = meant->found.identifiers;
    if (numbers.isEmpty())
        return {stopNewest()};
    // find() sets the id together with the identifiers, and a caller who fills in identifiers must
    // do the same. The job may have ended since it was chosen, so its state is checked again.
    const JobPointer job = board_.find(*meant->id);
    if (!job || !isActive(job->state))
        return tellWhyNone(*meant);
    const QString line = stop(job);
    // Only the chosen job is announced; the others under its key are cancelled without a word of
    // their own.
    jobs_.cancelAll([&](const Job &one) { return numbers.contains(QString::number(one.id)); });
    return {line};
}

} // namespace vebo
