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
    const auto agent = enumFromName<AITarget>(which.agent);
    return (which.project.isEmpty() ||
            !run.projectName().value_or(QString()).compare(which.project, Qt::CaseInsensitive)) &&
           (!agent || run.target() == *agent || run.target() == agentOfProgram(which.agent));
}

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

JobPointer JobStopper::named(const deed::StopJob &which) const {
    JobPointer found = which.id ? board_.find(*which.id) : nullptr;
    if (!which.id && isDescribed(which))
        for (const JobPointer &job : jobs_.jobs())
            if (isMeant(which, *job->run) && isActive(job->state))
                found = job;
    return found;
}

deed::StopJob JobStopper::meantBy(const deed::StopJob &which) const {
    constexpr qsizetype longest = 100;
    QList<JobPointer> jobs{named(which)};
    if (!isDescribed(which))
        jobs += {board_.focused(), board_.newestActive()};
    for (const JobPointer &job : std::as_const(jobs))
        if (job && isActive(job->state))
            return {job->id, job->project ? job->project->name : QString(),
                    displayName(job->agent) +
                        localized(" («%1»)", " (“%1”)")
                            .arg(shortened(job->prompt.simplified(), longest))};
    return which;
}

DeedOutcome JobStopper::stop(const deed::StopJob &which) {
    const JobPointer named = this->named(which);
    if (named && isActive(named->state)) {
        const QString line = stop(named);
        jobs_.cancelAll([&](const Job &other) { // it waits for, or that wait for it
            return isDescribed(which) && other.key == named->key && isMeant(which, *other.run);
        });
        return {line};
    }
    const bool isInTerminal = std::ranges::any_of(board_.terminals(), [&](const auto &session) {
        return isActive(session.state) && isMeant(which, *session.run);
    });
    if (!named && (isDescribed(which) ? isInTerminal : board_.showsTerminalAtWork()))
        return DeedOutcome::failed(refuseForTerminal(), DeedOutcome::Kind::refused);
    if (const QString stopped = isDescribed(which) ? QString() : stopNewest(); !stopped.isEmpty())
        return {stopped};
    if (isInTerminal)
        return DeedOutcome::failed(refuseForTerminal(), DeedOutcome::Kind::refused);
    const QString none = localized("Non c'è nessun lavoro da fermare.", "There's no job to stop.");
    announcer_.speak(none, SpeechKind::routing);
    return DeedOutcome::failed(none, DeedOutcome::Kind::notFound);
}

} // namespace vebo
