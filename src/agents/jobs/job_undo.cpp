/*
 * Takes the file changes of jobs back, puts them back again and keeps the history entries that
 * offer this. A job has at most one entry of its own at a time, whose number is in job->noted; it
 * is replaced when an order or an end changes what it stands for. Undoing a whole job refuses to
 * do it in part, while undo() takes what it can, reports what stays and asks about files of
 * doubtful origin. Commands that change files wait for their turn in commands_, except that undo()
 * takes no place itself: undoDoubtful() holds one around it. Before changes are looked up, find()
 * makes sure that no job is at work on the same copy.
 */
#include "agents/jobs/job_undo.h"

#include <algorithm>

#include "agents/projects/diff_summary.h"
#include "base/characters.h"
#include "base/purpose.h"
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

/// "Claude Code · orto, fix the map": an agent may have several orders in one project.
QString nameOf(const Job &job) {
    // An order can run over several lines; simplified() makes one of it before it is cut to 40
    // characters.
    constexpr qsizetype longest = 40;
    return job.run->title() + ", " + shortened(job.prompt.simplified(), longest);
}

/// "Claude Code · orto, fix the map: map.html"
QString workOf(const Job &job, const QStringList &files) {
    return nameOf(job) + ": " + shortened(files.join(", "), 200);
}

QString listed(QStringList paths) {
    // Several jobs may have changed the same file, which should be named once. The list is a copy,
    // so the caller's stays complete.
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

void JobUndo::note(const JobPointer &job, const QString &about) {
    (void)io_.history().takeUndo(job->noted);
    const Purpose order(job->order);
    // Shared by both functions of this entry: takeBackWhole() puts the work in, doAgain() reads
    // it. It stays empty if the undo only stopped the job. Every call of note() makes a new one.
    const auto undone = std::make_shared<std::optional<UndoneWork>>();
    job->noted = io_.history().add({.kind = History::Kind::job,
                                    .about = about,
                                    .undo = [=, this] { return takeBackWhole(job, undone); },
                                    .again = [=, this] { return doAgain(job, undone); },
                                    .effect = History::Effect::made});
    if (job->order == 0) // it was ordered with a button
        job->order = job->noted;
}

// The same order only renews the entry. Another one has to split the job first, which takes time,
// so it goes on in parting_ and the entry follows later.
void JobUndo::noteOrder(const JobPointer &job) {
    if (job->order == Purpose::now())
        note(job, nameOf(*job));
    else
        parting_.start(noteNext(job));
}

/// An agent that has answered has got another order: what it has done before stays its own.
Task<> JobUndo::noteNext(JobPointer job) {
    (void)co_await records_.changesOf(job);
    // The changes were summed up just before, so the part that is split off carries them and its
    // entry can name the files. Only then does the job take on the new order.
    noteEnd(co_await records_.part(job));
    job->order = Purpose::now();
    // note() begins by removing the entry with this number. With 0 it leaves alone the one that
    // belongs to the earlier part.
    job->noted = 0;
    note(job, nameOf(*job));
}

// There are three cases. With known changes the entry names the files; with known but empty
// changes, or when no tool was used, it is removed. If tools were used but the changes aren't
// known, it stays as it was, and takeBackWhole() explains later what it can't do.
void JobUndo::noteEnd(const JobPointer &job) {
    const bool isKnown = job->gitBase && job->diff;
    if (isKnown && !job->diff->files.isEmpty())
        note(job, workOf(*job, textsOf(job->diff->files, &FileChange::path)));
    else if (isKnown || job->toolsBegun == 0) // it has only answered
        (void)io_.history().takeUndo(job->noted);
}

Task<> JobUndo::restore() {
    constexpr int longest = 24 * 60 * 60;
    // The work that had been undone before the restart is only complete once the records are
    // restored.
    co_await records_.restored();
    QList<std::pair<UndoneWork, JobPointer>> all;
    for (const JobPointer &job : records_.jobs())
        for (const UndoneWork &work : std::as_const(job->undone))
            if (work.at.secsTo(io_.clock().now()) < longest)
                all.emplace_back(work, job);
    // Jobs are in order of their start, but the history needs the order of the undoing: work of an
    // older job may have been undone last.
    std::ranges::sort(all, {}, [](const auto &undone) { return undone.first.at; });
    for (const auto &[work, job] : std::as_const(all)) {
        // Filled from the start, unlike in note(), because this work has already been taken back.
        // So the entry can only be done again, and has no undo.
        const auto undone = std::make_shared<std::optional<UndoneWork>>(work);
        io_.history().add({.kind = History::Kind::deed,
                           .about = workOf(*job, work.paths),
                           .again = [=, this] { return doAgain(job, undone); },
                           .effect = History::Effect::removed,
                           .isUndone = true});
    }
}

/// Where its files are, once nobody works beside them.
Task<Result<JobChanges::Whereabouts>> JobUndo::find(JobPointer job) {
    // The job itself isn't exempt: if it is at work, the search is refused too. That is why
    // takeBackWhole() stops it before it gets here.
    for (const JobPointer &other : jobs_.jobs())
        if (jobs_.isAtWork(*other) && workingCopy(*other) == workingCopy(*job))
            co_return failure(Error::Code::refused,
                              localized("%1 sta ancora lavorando lì: prima fermalo.",
                                        "%1 is still working there: stop it first.")
                                  .arg(displayName(other->agent)));
    // Brings the record of the job's changes up to the present before the files are looked up by
    // it. If that fails, nothing is looked up.
    CO_TRY(co_await records_.changesOf(job));
    co_return co_await JobChanges::find(job);
}

Task<Result<UndoneWork>> JobUndo::takeBack(JobPointer job, QStringList paths) {
    // If this fails, the coroutine ends here, and the job keeps its entry in the history.
    const UndoneWork work = CO_TRY(co_await JobChanges::takeBack(job, paths));
    records_.update();
    (void)io_.history().takeUndo(job->noted);
    co_return work;
}

Task<Result<>> JobUndo::putBack(JobPointer job, UndoneWork work) {
    CO_TRY(co_await JobChanges::putBack(job, work));
    records_.keep(job);
    // Set before noteEnd(), which makes an entry under the job's order: the work can then be
    // undone again as part of the present command.
    job->order = Purpose::now();
    noteEnd(job);
    co_return Result<>();
}

/// All of its work or nothing
Task<Result<>> JobUndo::takeBackWhole(JobPointer job, Undone undone) {
    // Remembered before the job is cancelled, since afterwards it is no longer at work. The
    // waiting for its end comes before the place in the queue, so other commands aren't held up by
    // it.
    const bool wasAtWork = jobs_.isAtWork(*job);
    if (wasAtWork) {
        jobs_.cancel(job);
        co_await jobs_.woundUp(job); // and what it has changed is known
    }
    const TaskQueue::Place place(commands_);
    co_await place.first();
    const QString stopped =
        wasAtWork ? localized("Ho fermato %1. ", "I stopped %1. ").arg(displayName(job->agent))
                  : QString();
    if (!job->gitBase && job->toolsBegun > 0)
        co_return failure(Error::Code::refused,
                          stopped + localized("Quello che ha fatto %1 non lo posso annullare da "
                                              "qui.",
                                              "What %1 did I can't take back from here.")
                                        .arg(displayName(job->agent)));
    // Stays empty if there is no git base. By now that means no tool was used, so the job counts
    // as having changed nothing.
    JobChanges::Whereabouts found;
    if (job->gitBase)
        found = CO_TRY(co_await find(job));
    // Stopping it was all there was to undo, so this is a success. The shared work stays empty, by
    // which doAgain() knows that there is nothing to put back.
    if (found.uncommitted.isEmpty() && found.committed.isEmpty() && wasAtWork)
        co_return Result<>(); // before it has written anything
    if (found.uncommitted.isEmpty())
        co_return failure(Error::Code::notFound, stopped + nothingToUndo(*job));
    // With two open files and one committed, nothing is touched and the partial undo is suggested
    // instead. Taking the doubtful files out of found does no harm to the step below, as it is
    // only reached if there were none.
    if (!found.committed.isEmpty() || !found.takeDoubtful(*job).isEmpty())
        co_return failure(Error::Code::refused,
                          stopped + localized("Posso annullarne solo una parte: di' «annulla "
                                              "quello che ha fatto %1».",
                                              "I can undo only a part of it: say “undo what %1 "
                                              "did”.")
                                        .arg(displayName(job->agent)));
    *undone = CO_TRY(co_await takeBack(job, found.uncommitted));
    co_return Result<>();
}

Task<DeedOutcome> JobUndo::doAgain(JobPointer job, Undone undone) {
    if (!*undone)
        co_return io_.failed(
            localized("%1 non aveva ancora scritto niente: di' «continua» e riprende.",
                      "%1 hadn't written anything yet: say “continue” and it goes on.")
                .arg(displayName(job->agent)));
    const TaskQueue::Place place(commands_);
    co_await place.first();
    const UndoneWork work = **undone;
    // On success putBack() has also made a new entry for the job, so the change can be undone once
    // more.
    if (const Result<> back = co_await putBack(job, work); !back)
        co_return io_.failed(back.error().message, back.error().code);
    co_return io_.done(localized("Rimesso: ", "Put back: ") + workOf(*job, work.paths),
                       "arrow.uturn.backward", Announce::yes);
}

// Finds the latest job with open changes and the earlier parts of its conversation. An earlier
// part must come after the one that resumed it. Say job 7 resumed session A, 6 is unrelated and 5
// ran as A: 7 is taken, 6 is skipped without changing resumed, and 5 matches A and is taken if it
// has open changes.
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
    // The list of jobs must not be empty, as its first one is named here.
    if (latest.isEmpty())
        co_return voice_.say(nothingToUndo(*jobs.first()), "nothing to undo");
    QStringList undone, committed, doubted;
    for (const JobPointer &job : jobs) // the newer ones
        if (job->id > latest.first()->id)
            committed +=
                (co_await JobChanges::find(job)).value_or(JobChanges::Whereabouts()).committed;
    for (const JobPointer &job : latest) {
        // What is left in jobs after the loop are those not undone. Their uncommitted files are
        // the earlier work that the confirmation says stays.
        jobs.removeOne(job);
        JobChanges::Whereabouts found = CO_TRY(co_await JobChanges::find(job));
        if (doubtful == Doubtful::asked)
            doubted += found.takeDoubtful(*job);
        if (!found.uncommitted.isEmpty()) {
            // A failure after other jobs were undone ends the loop, so that what has been done is
            // still confirmed. If nothing was undone yet, the failure itself is returned.
            const auto taken = co_await takeBack(job, found.uncommitted);
            if (!taken && !undone.isEmpty())
                break;
            const UndoneWork work = CO_TRY(taken);
            io_.history().add({.kind = History::Kind::deed,
                               .about = workOf(*job, work.paths),
                               .undo = [=, this] { return putBack(job, work); },
                               .effect = History::Effect::removed});
        }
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
    // The jobs are kept for the answer, which comes after this command has ended. The files
    // aren't: they are looked up anew then.
    confirm_(localized("Non so se è stato %1 a cambiare %2. Lo annullo lo stesso? Di' «confermo».",
                       "I can't tell whether %1 has changed %2. Undo it anyway? Say “confirm”.")
                 .arg(displayName(latest.first()->agent), listed(doubted)),
             [this, latest] { return undoDoubtful(latest); });
    co_return DeedOutcome{"undone: " + undone.join(", ") + "; asked about " + doubted.join(", ")};
}

// Runs as a command of its own, so it needs its own place. With Doubtful::taken the doubtful files
// stay among the uncommitted ones and are undone with them, so there is no second question. A
// failure is spoken here, as a Task<> can't hand it on.
Task<> JobUndo::undoDoubtful(QList<JobPointer> jobs) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    if (const auto outcome = co_await undo(jobs, Doubtful::taken); !outcome)
        voice_.fail(outcome.error());
}

} // namespace vebo
