#include "model/history.h"

#include <algorithm>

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

QStringList History::done() const {
    QStringList done;
    for (const Entry &entry : entries_)
        if (entry.kind == Kind::deed && clock_.uptime() - entry.at < aWhile)
            done += entry.about;
    return done;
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

std::optional<Task<>> History::goOn(const QString &words) const {
    bool isAskedSince = false;
    for (const Entry &entry : entries_) {
        const bool areNext = !isAskedSince && newest({entry.kind}, aWhile) == &entry;
        if (auto meant = entry.goOn ? entry.goOn(words, areNext) : std::nullopt)
            return meant;
        isAskedSince |= entry.kind == Kind::question;
    }
    return std::nullopt;
}

History::Undo History::takeUndo(int number) {
    const auto entry = std::ranges::find(entries_, number, &Entry::number);
    if (entry == entries_.end() || !entry->undo)
        return {};
    Undo undo = std::move(entry->undo);
    entries_.erase(entry);
    return undo;
}

} // namespace vebo
