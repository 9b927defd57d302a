#include "agents/jobs/job_undo.h"

#include <algorithm>

#include "agents/projects/diff_summary.h"
#include "base/characters.h"
#include "base/text.h"

namespace vebo {

using JobChanges::projectName;
using JobChanges::workingCopy;

namespace {

QString nothingToUndo(const Job &job) {
    return localized("%1 non ha niente da annullare in %2 che non sia già committato.",
                     "%1 has nothing to undo in %2 that isn't committed.")
        .arg(displayName(job.agent), projectName(job));
}

/// "Claude Code · orto: map.html"
QString workOf(const Job &job, const QStringList &files) {
    return job.run->title() + ": " + shortened(files.join(", "), 200);
}

QString listed(QStringList paths) {
    paths.removeDuplicates();
    return DiffSummary::fileNames(paths, userLanguage(), 3);
}

/// What an undo leaves
QString staying(const QStringList &committed, const QStringList &earlier) {
    QString told;
    if (!committed.isEmpty())
        told = localized(" Resta quello che è committato: %1.", " What is committed stays: %1.")
                   .arg(listed(committed));
    if (!earlier.isEmpty())
        told += localized(" Resta il lavoro di prima: %1.", " Earlier work stays: %1.")
                    .arg(listed(earlier));
    return told;
}

} // namespace

void JobUndo::note(const JobPointer &job) {
    if (job->diff && !job->diff->files.isEmpty())
        io_.history().add({History::Kind::job,
                           workOf(*job, textsOf(job->diff->files, &FileChange::path)),
                           [this, job] { return takeBackWhole(job); }});
}

/// Where its files are, once nobody works beside them.
Task<Result<JobChanges::Whereabouts>> JobUndo::find(JobPointer job) {
    for (const JobPointer &other : jobs_.jobs())
        if (jobs_.isAtWork(*other) && workingCopy(*other) == workingCopy(*job))
            co_return failure(Error::Code::refused,
                              localized("%1 sta ancora lavorando lì: prima fermalo.",
                                        "%1 is still working there: stop it first.")
                                  .arg(displayName(other->agent)));
    CO_TRY(co_await records_.changesOf(job));
    co_return co_await JobChanges::find(job);
}

Task<Result<>> JobUndo::takeBack(JobPointer job, QStringList paths) {
    if (paths.isEmpty())
        co_return Result<>();
    const JobChanges::TakenBack done = CO_TRY(co_await JobChanges::takeBack(job, paths));
    records_.update();
    io_.history().add({.kind = History::Kind::deed,
                       .about = workOf(*job, paths),
                       .undo = [this, job, done]() -> Task<Result<>> {
                           CO_TRY(co_await JobChanges::putBack(job, done));
                           records_.keep(job);
                           co_return Result<>();
                       },
                       .effect = History::Effect::removed});
    co_return Result<>();
}

/// All of its work or nothing
Task<Result<>> JobUndo::takeBackWhole(JobPointer job) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    JobChanges::Whereabouts found = CO_TRY(co_await find(job));
    if (found.uncommitted.isEmpty())
        co_return failure(Error::Code::notFound, nothingToUndo(*job));
    if (!found.committed.isEmpty() || !found.takeDoubtful(*job).isEmpty())
        co_return failure(Error::Code::refused,
                          localized("Posso annullarne solo una parte: di' «annulla quello che ha "
                                    "fatto %1».",
                                    "I can undo only a part of it: say “undo what %1 did”.")
                              .arg(displayName(job->agent)));
    co_return co_await takeBack(job, found.uncommitted);
}

Task<Result<QList<JobPointer>>> JobUndo::latest(QList<JobPointer> jobs) {
    QList<JobPointer> latest;
    std::optional<QString> resumed;
    for (const JobPointer &job : jobs) {
        const bool isEarlierPart = resumed && job->run->sessionID() == resumed;
        if (!latest.isEmpty() && !isEarlierPart)
            continue;
        if (!CO_TRY(co_await find(job)).uncommitted.isEmpty())
            latest.append(job);
        resumed = job->options.resumeID;
    }
    co_return latest;
}

Task<Result<DeedOutcome>> JobUndo::undo(QList<JobPointer> jobs, Doubtful doubtful) {
    const QList<JobPointer> latest = CO_TRY(co_await this->latest(jobs));
    if (latest.isEmpty())
        co_return voice_.say(nothingToUndo(*jobs.first()), "nothing to undo");
    QStringList undone, committed, doubted;
    for (const JobPointer &job : jobs) // the newer ones
        if (job->id > latest.first()->id)
            committed +=
                (co_await JobChanges::find(job)).value_or(JobChanges::Whereabouts()).committed;
    for (const JobPointer &job : latest) {
        jobs.removeOne(job);
        JobChanges::Whereabouts found = CO_TRY(co_await JobChanges::find(job));
        if (doubtful == Doubtful::asked)
            doubted += found.takeDoubtful(*job);
        const Result<> taken = co_await takeBack(job, found.uncommitted);
        if (!taken && !undone.isEmpty())
            break;
        CO_TRY(taken);
        undone += found.uncommitted;
        committed += found.committed;
    }
    if (!undone.isEmpty())
        io_.confirm(
            localized("Annullato in %1: %2.", "Undone in %1: %2.")
                    .arg(projectName(*latest.first()), listed(undone)) +
                staying(committed,
                        (co_await work_.uncommitted(jobs)).value_or(OpenWork::Uncommitted()).paths),
            "arrow.uturn.backward", Announce::yes);
    if (doubted.isEmpty())
        co_return DeedOutcome{"undone: " + undone.join(", ")};
    confirm_(localized("Non so se è stato %1 a cambiare %2. Lo annullo lo stesso? Di' «confermo».",
                       "I can't tell whether %1 has changed %2. Undo it anyway? Say “confirm”.")
                 .arg(displayName(latest.first()->agent), listed(doubted)),
             [this, latest] { return undoDoubtful(latest); });
    co_return DeedOutcome{"undone: " + undone.join(", ") + "; asked about " + doubted.join(", ")};
}

Task<> JobUndo::undoDoubtful(QList<JobPointer> jobs) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    if (const auto outcome = co_await undo(jobs, Doubtful::taken); !outcome)
        voice_.fail(outcome.error());
}

} // namespace vebo
