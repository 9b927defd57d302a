/*
 * Collects the results of jobs ordered together, so that they can be told in one go. An entry
 * waits until `record` finds it by project and task and either fills in its result or removes it;
 * `summary` may be asked for earlier and says which are still at work.
 */
#include "agents/jobs/job_group.h"

#include <algorithm>

#include <QStringList>

#include "base/text.h"

namespace vebo {

namespace {

auto isAwaited(const std::optional<QString> &project, const QString &task) {
    // Captures copies, so the test doesn't depend on the caller's strings. A missing project
    // matches no entry.
    return [=](const JobGroup::Entry &entry) {
        return !entry.result && entry.project == project && entry.task == task;
    };
}

} // namespace

bool JobGroup::awaits(const std::optional<QString> &project, const QString &task) const {
    return std::ranges::any_of(entries, isAwaited(project, task));
}

bool JobGroup::record(const std::optional<QString> &project, const QString &task,
                      const std::optional<Result> &result) {
    // Of two equal entries the first that still waits takes the result, and the second waits for
    // the next one.
    const auto entry = std::ranges::find_if(entries, isAwaited(project, task));
    if (entry == entries.end())
        return false;
    entry->result = result;
    if (!result)
        entries.erase(entry);
    return true;
}

bool JobGroup::isComplete() const {
    // Also true of an empty group, as when all its jobs were cancelled.
    return std::ranges::all_of(entries,
                               [](const Entry &entry) { return entry.result.has_value(); });
}

QString JobGroup::summary(Language language) const {
    const Text heading = entries.size() == 1
                             ? Text{"Fatto: 1 lavoro.", "Done: 1 job."}
                             : Text{"Tutto fatto: %1 lavori.", "All done: %1 jobs."};
    QStringList sentences{heading.in(language).replace("%1", QString::number(entries.size()))};
    for (const Entry &entry : entries) {
        QString outcome;
        if (!entry.result)
            outcome = Text{"ancora al lavoro", "still working"}.in(language);
        else if (!entry.result->isFailure)
            outcome = Text{"fatto", "done"}.in(language);
        else
            outcome = Text{"problema, ", "problem, "}.in(language) + entry.result->text;
        sentences.append(entry.project + ": " + outcome + '.');
    }
    return sentences.join(' ');
}

} // namespace vebo
