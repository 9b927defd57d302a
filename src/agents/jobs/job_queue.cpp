/*
 * Keeps the state of each submitted job and decides when it may start: one that finds its key held
 * is queued. setAnswered and finish can free a key, so both end in startNext and return the id of
 * the job that the caller must now start. Entries stay after their end, which lets state() answer
 * for old jobs too.
 */
#include "agents/jobs/job_queue.h"

#include <algorithm>

#include "base/enum_names.h"

namespace vebo {

bool JobQueue::Entry::holdsItsKey() const {
    return (state == JobState::running || state == JobState::waiting) && !hasAnswered;
}

bool JobQueue::submit(int id, const QString &key) {
    const bool mayStart = !isHeld(key);
    entries_.push_back({id, key, mayStart ? JobState::running : JobState::queued});
    return mayStart;
}

// Changes nothing for a queued or ended job: a late call can't start the one or revive the other.
void JobQueue::setWaiting(int id, bool waiting) {
    if (Entry *entry = find(id);
        entry && isActive(entry->state) && entry->state != JobState::queued)
        entry->state = waiting ? JobState::waiting : JobState::running;
}

bool JobQueue::dropQueued(int id) {
    Entry *entry = find(id);
    if (!entry || entry->state != JobState::queued)
        return false;
    entry->state = JobState::failed;
    return true;
}

std::optional<int> JobQueue::setAnswered(int id, bool hasAnswered) {
    Entry *entry = find(id);
    if (!entry)
        return {};
    // An answer frees the key though the job still runs. With 1 running and 2 queued on one key,
    // setAnswered(1, true) starts 2 and gives 2. Taking the answer back makes 1 hold the key again
    // beside 2, and a third job then waits for both.
    entry->hasAnswered = hasAnswered;
    return startNext(entry->key);
}

bool JobQueue::isAtWork(int id) const {
    const auto entry = std::ranges::find(entries_, id, &Entry::id);
    return entry != entries_.end() && isActive(entry->state) && !entry->hasAnswered;
}

std::optional<int> JobQueue::finish(int id, bool failed) {
    Entry *ended = find(id);
    // A queued job can't finish, as it has held nothing; dropQueued is the way out for it. A
    // second call for the same job gives nothing.
    if (!ended || !isActive(ended->state) || ended->state == JobState::queued)
        return {};
    ended->state = failed ? JobState::failed : JobState::done;
    return startNext(ended->key);
}

std::optional<int> JobQueue::startNext(const QString &key) {
    if (isHeld(key))
        return {};
    const auto next = std::ranges::find_if(entries_, [&](const Entry &entry) {
        return entry.key == key && entry.state == JobState::queued;
    });
    if (next == entries_.end())
        return {};
    next->state = JobState::running;
    return next->id;
}

std::optional<JobState> JobQueue::state(int id) const {
    const auto entry = std::ranges::find(entries_, id, &Entry::id);
    return entry == entries_.end() ? std::nullopt : std::optional(entry->state);
}

QString JobQueue::key(AITarget agent, const std::optional<QString> &sessionID,
                      const std::optional<QString> &projectPath) {
    const QString name = enumName(agent);
    if (!isCLI(agent))
        return "app:" + name;
    // Without session and project the key ends in "new:~". A job that resumes a session doesn't
    // wait for a new one in the same folder, since their keys differ.
    return name + ':' + (sessionID ? *sessionID : "new:" + projectPath.value_or("~"));
}

// The pointer is good until the next submit, which may move the entries.
JobQueue::Entry *JobQueue::find(int id) {
    const auto entry = std::ranges::find(entries_, id, &Entry::id);
    return entry == entries_.end() ? nullptr : &*entry;
}

bool JobQueue::isHeld(const QString &key) const {
    return std::ranges::any_of(
        entries_, [&](const Entry &entry) { return entry.key == key && entry.holdsItsKey(); });
}

} // namespace vebo
