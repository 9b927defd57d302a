#include "model/history.h"

#include <algorithm>

#include "base/text.h"
#include "language/own_words.h"

namespace vebo {

using namespace std::chrono_literals;

int History::add(Entry entry) {
    constexpr size_t most = 100;
    using enum Kind;
    const Entry *const before = newestThing();
    const bool isOwnThing = entry.kind == request || entry.kind == question || entry.kind == news ||
                            (entry.kind == job && !(before && before->kind == job));
    entry.number = ++added_;
    entry.cause = isOwnThing || !before ? added_ : before->cause;
    entry.at = clock_.uptime();
    if (entry.kind == news)
        entry.exchange = {
            {}, entry.about, clock_.now(), "news told", Exchange::isText(entry.about)};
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
    const auto request = find(number);
    if (request == entries_.end() || number <= forgotten_)
        return;
    if (auto &before = request->exchange) { // another part of the same request
        before->said += "; " + exchange.said;
        before->did += ' ' + exchange.did;
        before->kind += "; " + exchange.kind;
        before->holdsForeignText |= exchange.holdsForeignText;
    } else {
        before = exchange;
    }
}

void History::describeLast(Effect effect, std::chrono::seconds shift, Again again) {
    const auto last = std::ranges::find(entries_, Kind::deed, &Entry::kind);
    if (last == entries_.end())
        return;
    if (last->effect == Effect::changed) // else its skill knows better
        last->effect = effect;
    if (shift != 0s && !last->changeable.values.isEmpty())
        last->correction = {last->changeable.values.first(), shift};
    if (!last->again)
        last->again = std::move(again);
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

int History::last(Kind kind) const {
    const Entry *last = newest({kind});
    return last ? last->number : 0;
}

/// The name of what is gone or back doesn't tell that it is.
QString History::told(const Entry &entry) {
    const Text deed = entry.effect == Effect::removed ? Text{"Tolto: ", "Removed: "}
                      : entry.isUndone                ? Text{"Rimesso: ", "Put back: "}
                                                      : Text{};
    return localized(deed) + entry.about;
}

QStringList History::lately(std::initializer_list<Kind> kinds, qsizetype most) const {
    QStringList all;
    for (const Entry &entry : entries_)
        if (std::ranges::count(kinds, entry.kind) > 0 && all.size() < most &&
            clock_.uptime() - entry.at < aWhile)
            all += told(entry);
    return all;
}

QStringList History::doneWith(const Entry *deed) const {
    if (!deed)
        deed = newest({Kind::deed}, aWhile);
    QStringList deeds;
    for (const Entry &entry : entries_)
        if (deed && entry.kind == deed->kind && entry.cause == deed->cause)
            deeds += told(entry);
    return deeds;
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

void History::forgetExchanges() {
    forgotten_ = added_;
    for (Entry &entry : entries_)
        entry.exchange.reset();
}

std::list<History::Entry>::iterator History::find(int number) {
    return std::ranges::find(entries_, number, &Entry::number);
}

/// Music may go on by itself, and what is said tells of the thing.
const History::Entry *History::newestThing() const {
    const auto thing = std::ranges::find_if(entries_, [](const Entry &entry) {
        return entry.kind != Kind::speech && entry.kind != Kind::music;
    });
    const bool isRecent = thing != entries_.end() &&
                          (thing->kind == Kind::job || clock_.uptime() - thing->at < aWhile);
    return isRecent ? &*thing : nullptr;
}

std::optional<Task<>> History::goOn(const QString &words) {
    const Entry *const newest = newestThing();
    if (!newest)
        return std::nullopt;
    const auto canChange = [&](const Entry &entry) {
        return entry.cause == newest->cause && entry.changeable.change;
    };
    const bool isOne = std::ranges::count_if(entries_, canChange) == 1;
    for (const Entry &entry : entries_) {
        if (entry.cause != newest->cause)
            continue;
        if (auto meant = entry.goOn ? entry.goOn(words) : std::nullopt)
            return meant;
        const auto wanted = isOne && canChange(entry) ? correctionIn(words, entry.changeable.values,
                                                                     clock_.now(), entry.correction)
                                                      : std::nullopt;
        if (wanted)
            return correct(entry, *wanted, words);
    }
    return std::nullopt;
}

Task<> History::correct(Entry before, Correction wanted, QString words) {
    const int request = add({Kind::request, words});
    const DeedOutcome outcome = co_await before.changeable.change(wanted.value);
    complete(request, {words, outcome.text, clock_.now(), "correction"});
    const auto last = find(this->last(Kind::deed));
    if (last == entries_.end() || last->number < request)
        co_return;
    last->again = [before, wanted] { return before.changeable.change(wanted.value); };
    last->effect = before.effect;
    last->correction = wanted;
    last->corrects = before.number;
}

static bool canBeAsBefore(const History::Entry &entry) {
    return entry.undo || entry.isUndone;
}

const History::Entry *History::meant(BackWish wish) const {
    constexpr auto justNow = 15s;
    const Entry *const newest = newestThing();
    const auto deed = std::ranges::find_if(entries_, [&](const Entry &entry) {
        return newest && entry.cause == newest->cause && canBeAsBefore(entry);
    });
    if (deed == entries_.end())
        return nullptr;
    if (wish == BackWish::undo && deed->isUndone) // "undo that too"
        if (const Entry *const before = toTakeBack({}, false))
            return before;
    const bool isNew = clock_.uptime() - deed->at < justNow, isMade = deed->effect == Effect::made;
    const bool fits = wish == BackWish::undo      ? true
                      : wish == BackWish::remove  ? isMade
                      : wish == BackWish::restore ? !isMade
                      : wish == BackWish::waveOff ? isNew
                      : wish == BackWish::stop    ? isNew && isMade
                                               : deed->effect == Effect::removed && !deed->isUndone;
    return fits ? &*deed : nullptr;
}

const History::Entry *History::toTakeBack(const QString &name, bool isGone) const {
    const QString telling = OwnWords({}).addedBy(name).join(' '); // "Claude", of "what Claude did"
    const Entry *meant = nullptr;
    double best = 0;
    for (const Entry &entry : entries_) {
        if (!canBeAsBefore(entry) || clock_.uptime() - entry.at >= aWhile ||
            (isGone && entry.effect != Effect::removed))
            continue;
        QString known = entry.about;
        if (entry.kind == Kind::text) {
            known += " text paragraph sentence letter testo frase paragrafo lettera ";
            if (const Entry *request = this->entry(entry.cause)) // "the translation"
                known += request->about;
        }
        const double share = name.isEmpty()
                                 ? (entry.isUndone && !isGone ? 0 : 1)
                                 : OwnWords(known).shareOf(telling.isEmpty() ? name : telling);
        if (share >= 0.5 && share > best) {
            best = share;
            meant = &entry;
        }
    }
    return meant;
}

const History::Entry *History::entry(int number) const {
    const auto found = std::ranges::find(entries_, number, &Entry::number);
    return found == entries_.end() ? nullptr : &*found;
}

WayBack History::takeUndo(int number) {
    const auto entry = find(number);
    if (entry == entries_.end())
        return {};
    const WayBack undo = std::move(entry->undo);
    entries_.erase(entry);
    return undo;
}

static Task<DeedOutcome> all(QList<History::Again> deeds) {
    DeedOutcome outcome;
    for (const History::Again &deed : std::as_const(deeds))
        outcome = co_await deed();
    co_return outcome;
}

Task<Result<History::Entry>> History::takeBack(int number, Extent extent) {
    const auto first = find(number);
    if (first == entries_.end())
        co_return failure(Error::Code::notFound, {});
    QList<int> numbers{number};
    for (const Entry &entry : entries_)
        if (extent != Extent::one && entry.undo && entry.cause == first->cause &&
            entry.number < number &&
            !(extent == Extent::forGood && entry.effect == Effect::removed))
            numbers += entry.number;
    const qsizetype count = numbers.size();
    for (auto before = find(first->corrects); extent >= Extent::thing && before != entries_.end();
         before = find(before->corrects))
        numbers += before->number;

    Entry undone{.kind = Kind::deed,
                 .effect = first->effect == Effect::made ? Effect::removed : Effect::made,
                 .isUndone = true};
    QStringList told, before;
    QList<Again> deeds;
    for (qsizetype i = 0; i < numbers.size(); ++i) {
        const auto entry = find(numbers[i]);
        if (entry == entries_.end() || !entry->undo)
            continue;
        told.prepend(entry->about);
        if (!entry->before.isEmpty() && (extent < Extent::thing || !entry->corrects))
            before.prepend(entry->before);
        const Again again = entry->again;
        const WayBack undo = takeUndo(numbers[i]);
        if (const Result<> done = co_await undo(); !done) { // all or nothing
            co_await all(deeds);
            co_return std::unexpected(done.error());
        }
        if (again && i < count) // what was corrected has its later values
            deeds.prepend(again);
    }
    undone.about = told.join(' ');
    undone.before = before.join("; ");
    undone.again = [deeds] { return all(deeds); };
    if (!deeds.isEmpty())
        add(undone);
    co_return undone;
}

History::Again History::takeAgain(int number) {
    const auto entry = find(number);
    if (entry == entries_.end() || !entry->isUndone)
        return {};
    const Again again = std::move(entry->again);
    entries_.erase(entry);
    return again;
}

} // namespace vebo
