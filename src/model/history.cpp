#include "model/history.h"

#include <algorithm>
#include <set>

namespace vebo {

int History::add(Entry entry) {
    constexpr size_t most = 100;
    entry.number = ++added_;
    entry.at = clock_.uptime();
    entries_.push_front(std::move(entry));
    if (entries_.size() > most)
        entries_.pop_back();
    return added_;
}

void History::addSpeech(const QString &line, std::optional<int> answered) {
    const bool goesOn = std::exchange(answered_, answered) == answered && answered;
    const auto last = std::ranges::find(entries_, Kind::speech, &Entry::kind);
    if (goesOn && last != entries_.end())
        last->about += ' ' + line;
    else
        add({Kind::speech, line});
}

void History::noteHeard() {
    const auto last = std::ranges::find(entries_, Kind::speech, &Entry::kind);
    if (last != entries_.end())
        last->at = clock_.uptime();
}

void History::complete(int number, const Exchange &exchange) {
    const auto request = std::ranges::find(entries_, number, &Entry::number);
    if (request != entries_.end())
        request->exchange = exchange;
}

const History::Entry *History::newest(std::initializer_list<Kind> kinds, milliseconds age) const {
    const auto found = std::ranges::find_if(
        entries_, [&](const Entry &entry) { return std::ranges::count(kinds, entry.kind) > 0; });
    return found != entries_.end() && clock_.uptime() - found->at < age ? &*found : nullptr;
}

QString History::lastSpeech() const {
    const Entry *last = newest({Kind::speech});
    return last ? last->about : QString();
}

const History::Entry *History::lastDone(bool isSaidClearly) const {
    constexpr auto justNow = 15s;
    const Entry *done = newest({Kind::deed, Kind::job, Kind::text}, aWhile);
    if (!done)
        return nullptr;
    if (done->kind == Kind::job) // while it goes on, it is stopped like all work
        return isSaidClearly && done->undo ? done : nullptr;
    const bool isFresh = clock_.uptime() - done->at < justNow;
    return isFresh || (isSaidClearly && done->undo) ? done : nullptr;
}

void History::nameLast(const QString &thing) {
    const auto last = std::ranges::find(entries_, Kind::deed, &Entry::kind);
    if (last != entries_.end())
        last->thing = thing;
}

QStringList History::things() const {
    QStringList things;
    for (const Entry &entry : entries_)
        if (!entry.thing.isEmpty() && clock_.uptime() - entry.at < aWhile)
            things += entry.thing;
    return things;
}

int History::last(Kind kind) const {
    const Entry *last = newest({kind});
    return last ? last->number : 0;
}

int History::questionsSince(Kind kind) const {
    return int(std::ranges::count_if(entries_, [&, last = last(kind)](const Entry &entry) {
        return entry.kind == Kind::question && entry.number > last;
    }));
}

QList<Exchange> History::exchanges() const {
    constexpr qsizetype most = 5;
    QList<Exchange> exchanges;
    for (const Entry &entry : entries_)
        if (entry.exchange && clock_.uptime() - entry.at < aWhile && exchanges.size() < most)
            exchanges.prepend(*entry.exchange);
    return exchanges;
}

static Task<> finish(Task<DeedOutcome> change) {
    co_await change;
}

std::optional<Task<>> History::goOn(const QString &words) const {
    std::set<Kind> passed;
    for (const Entry &entry : entries_) {
        const bool isRecent = entry.kind == Kind::job || clock_.uptime() - entry.at < aWhile;
        const bool canGoOn = entry.goOn || entry.changeable.change;
        const bool areNext = isRecent && canGoOn && !passed.contains(Kind::question) &&
                             passed.insert(entry.kind).second;
        for (const DeedValue &value : areNext ? entry.changeable.values : QList<DeedValue>())
            if (const auto wanted = corrected(words, value, clock_.now()))
                return finish(entry.changeable.change(*wanted));
        if (auto meant = entry.goOn ? entry.goOn(words, areNext) : std::nullopt)
            return meant;
        if (entry.kind == Kind::question)
            passed.insert(entry.kind);
    }
    return std::nullopt;
}

WayBack History::takeUndo(int number) {
    const auto entry = std::ranges::find(entries_, number, &Entry::number);
    if (entry == entries_.end() || !entry->undo)
        return {};
    WayBack undo = std::move(entry->undo);
    entries_.erase(entry);
    return undo;
}

} // namespace vebo
