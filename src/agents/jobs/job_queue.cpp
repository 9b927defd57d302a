#include "agents/jobs/job_queue.h"

#include <algorithm>

#include "base/enum_names.h"

namespace vebo {

namespace {

bool holdsItsKey(JobState state) {
    return state == JobState::running || state == JobState::waiting;
}

} // namespace

bool JobQueue::submit(int id, const QString &key) {
    const bool mayStart = !isHeld(key);
    entries_.push_back({id, key, mayStart ? JobState::running : JobState::queued});
    return mayStart;
}

void JobQueue::setWaiting(int id, bool waiting) {
    if (Entry *entry = find(id); entry && holdsItsKey(entry->state))
        entry->state = waiting ? JobState::waiting : JobState::running;
}

bool JobQueue::dropQueued(int id) {
    Entry *entry = find(id);
    if (!entry || entry->state != JobState::queued)
        return false;
    entry->state = JobState::failed;
    return true;
}

std::optional<int> JobQueue::finish(int id, bool failed) {
    Entry *ended = find(id);
    if (!ended || !holdsItsKey(ended->state))
        return {};
    ended->state = failed ? JobState::failed : JobState::done;
    if (isHeld(ended->key))
        return {};
    const auto next = std::ranges::find_if(entries_, [&](const Entry &entry) {
        return entry.key == ended->key && entry.state == JobState::queued;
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
    return name + ':' + (sessionID ? *sessionID : "new:" + projectPath.value_or("~"));
}

JobQueue::Entry *JobQueue::find(int id) {
    const auto entry = std::ranges::find(entries_, id, &Entry::id);
    return entry == entries_.end() ? nullptr : &*entry;
}

bool JobQueue::isHeld(const QString &key) const {
    return std::ranges::any_of(
        entries_, [&](const Entry &entry) { return entry.key == key && holdsItsKey(entry.state); });
}

} // namespace vebo
