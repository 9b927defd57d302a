#include "model/history.h"

#include <algorithm>
#include <set>

#include "base/characters.h"
#include "base/text.h"
#include "language/free_words.h"
#include "language/own_words.h"
#include "language/time_shift.h"
#include "language/words.h"

namespace vebo {

using namespace std::chrono_literals;

bool History::Entry::isRemoval() const {
    return !changeable.values.isEmpty() && std::holds_alternative<Which>(changeable.values.first());
}

int History::add(Entry entry) {
    constexpr size_t most = 100;
    entry.number = ++added_;
    entry.at = clock_.uptime();
    if (entry.kind == Kind::deed || entry.kind == Kind::text)
        undone_.reset();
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
    if (request == entries_.end())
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

const History::Entry *History::newest(std::initializer_list<Kind> kinds, milliseconds age) const {
    const auto found = std::ranges::find_if(
        entries_, [&](const Entry &entry) { return std::ranges::count(kinds, entry.kind) > 0; });
    return found != entries_.end() && clock_.uptime() - found->at < age ? &*found : nullptr;
}

const History::Entry *History::lastOf(int sort, const QString &thing) const {
    const auto found = std::ranges::find_if(entries_, [&](const Entry &entry) {
        const bool isGone = entry.isRemoval() && entry.thing.isEmpty(); // maybe this one
        return entry.undo && (entry.sort == sort || entry.isRemoval()) &&
               clock_.uptime() - entry.at < aWhile &&
               (thing.isEmpty() || isGone || thing.compare(entry.thing, Qt::CaseInsensitive) == 0);
    });
    return found != entries_.end() && !found->isRemoval() ? &*found : nullptr;
}

QString History::lastSpeech() const {
    const Entry *last = newest({Kind::speech});
    return last ? last->about : QString();
}

const History::Entry *History::lastDone(bool isSaidClearly) const {
    constexpr auto justNow = 15s;
    const bool goesOnUndoing = undone_ && clock_.uptime() - undone_->at < 1min;
    const Entry *done = newest({Kind::deed, Kind::job, Kind::text},
                               isSaidClearly || goesOnUndoing ? aWhile : justNow);
    // While a job goes on, it is stopped like all work.
    return done && done->kind == Kind::job && !(isSaidClearly && done->undo) ? nullptr : done;
}

static bool isCalled(const History::Entry &entry, const QString &name) {
    const char *const kind = entry.kind == History::Kind::text
                                 ? " text paragraph sentence letter testo frase paragrafo lettera"
                                 : " ";
    return OwnWords(entry.about + kind + entry.thing).tellOf(name);
}

/// Whether undoing it brings something back. What a job has made would go.
static bool bringsBack(const History::Entry &entry) {
    return !entry.isNew && entry.kind != History::Kind::job;
}

/// Whether what was taken back last is wanted after all.
static bool isWantedAgain(const std::optional<History::Entry> &undone, const BackWish &wish,
                          milliseconds now) {
    return wish.kind > BackWish::remove && undone && !undone->isRemoval() &&
           now - undone->at < History::aWhile &&
           (wish.name.isEmpty() || isCalled(*undone, wish.name));
}

/// Also where it was changed since: who wants it to go means all of it.
bool History::isMadeHere(const Entry &entry) const {
    return entry.isNew ||
           (entry.isCorrection && std::ranges::any_of(entries_, [&](const Entry &other) {
                return other.isNew && other.sort == entry.sort;
            }));
}

const History::Entry *History::meant(const BackWish &wish) const {
    if (isWantedAgain(undone_, wish, clock_.uptime()) || (wish.kind == BackWish::also && !undone_))
        return nullptr;
    if (wish.name.isEmpty()) {
        const Entry *last = lastDone(wish.kind != BackWish::keep); // "keep it" soon follows
        const bool makesSense = !last || wish.kind <= BackWish::undo ||
                                (wish.kind == BackWish::remove ? isMadeHere(*last)
                                 : wish.kind == BackWish::back ? bringsBack(*last)
                                                               : last->isRemoval());
        return makesSense ? last : nullptr;
    }
    const auto mayBeMeant = [&](const Entry &entry) {
        return entry.undo && clock_.uptime() - entry.at < aWhile && isCalled(entry, wish.name) &&
               (wish.kind <= BackWish::remove || bringsBack(entry));
    };
    const auto found = std::ranges::find_if(entries_, mayBeMeant);
    const bool isByNumber = // "the 6 one", which may be that at 6:15
        std::ranges::any_of(wish.name, [](QChar letter) { return letter.isDigit(); });
    const bool isClear = // and no appointment with the dentist beside their number
        std::ranges::none_of(entries_, [&](const Entry &entry) {
            return mayBeMeant(entry) && entry.number != found->number &&
                   (isByNumber || (entry.sort != found->sort && entry.thing != found->thing));
        });
    const bool isMeant = found != entries_.end() && isClear &&
                         (wish.kind != BackWish::remove || isMadeHere(*found)); // else it stays
    return isMeant ? &*found : nullptr;
}

History::Again History::takeAgain(const BackWish &wish) {
    const bool isMeant = isWantedAgain(undone_, wish, clock_.uptime()) ||
                         (isGone_ && undone_ && wish.kind == BackWish::undo && wish.name.isEmpty());
    return isMeant ? std::exchange(undone_, {})->again : Again();
}

History::Entry *History::lastDeed() {
    const auto last = std::ranges::find(entries_, Kind::deed, &Entry::kind);
    return last != entries_.end() ? &*last : nullptr;
}

void History::describeLast(const QString &thing, bool isNew, Again again, int sort) {
    Entry *last = lastDeed();
    if (!last)
        return;
    if (!thing.isEmpty())
        last->thing = thing;
    last->isNew = isNew;
    last->sort = sort;
    last->again = std::move(again);
}

QStringList History::things() const {
    QStringList things;
    for (const Entry &entry : entries_)
        if (!entry.thing.isEmpty() && clock_.uptime() - entry.at < aWhile)
            things += entry.thing;
    return things;
}

QStringList History::lately(std::initializer_list<Kind> kinds) const {
    constexpr qsizetype most = 3;
    QStringList found;
    for (const Entry &entry : entries_)
        if (std::ranges::find(kinds, entry.kind) != kinds.end() &&
            clock_.uptime() - entry.at < aWhile && found.size() < most)
            found += entry.about;
    return found;
}

QStringList History::doneLast() const {
    QStringList deeds;
    for (const Entry &entry : entries_)
        if (clock_.uptime() - entry.at >= aWhile)
            break;
        else if (entry.kind == Kind::deed)
            deeds += entry.about;
        else if ((entry.kind == Kind::request || entry.kind == Kind::question) && !deeds.isEmpty())
            break;
    return deeds;
}

/// "Risponderle"
static bool pointsAtSomebody(const Words &task) {
    return std::ranges::any_of(V::toOthers, [&](V::Phrase verb) {
        return areAlike(task.first(1).normalized(), QString::fromLatin1(verb));
    });
}

QString History::explained(const QString &task) const {
    constexpr qsizetype longest = 80;
    const Request said(task);
    if (!FreeWords::pointBack(said.words()) ||
        pointsAtSomebody(said.words())) // whose name nobody knows for sure
        return task;
    const int asked = std::max(last(Kind::request), last(Kind::question)); // for this task
    const auto tells = [&](const Entry &entry) {
        return entry.number < asked && clock_.uptime() - entry.at < aWhile &&
               (entry.kind == Kind::question || !entry.thing.isEmpty()) &&
               !entry.about.contains(task, Qt::CaseInsensitive) && // the same words again
               !OwnWords(task).addedBy(entry.thing + ' ' + entry.about).isEmpty();
    };
    const auto entry = std::ranges::find_if(entries_, tells);
    if (entry == entries_.end())
        return task;
    const QString &subject = entry->thing.isEmpty() ? entry->about : entry->thing;
    return task + " (" + shortened(subject, longest) + ')';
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

void History::forgetExchanges() {
    for (Entry &entry : entries_)
        entry.exchange.reset();
}

/// Whoever meant another thing wants the first one back, unless that one can't be had.
Task<DeedOutcome> History::replace(int number, Again deed) {
    (void)co_await takeBack(number, Extent::thing);
    const auto first = std::exchange(undone_, {});
    const DeedOutcome outcome = co_await deed();
    if (outcome.kind != DeedOutcome::Kind::done && first && first->again)
        co_await first->again();
    co_return outcome;
}

Task<DeedOutcome> History::change(int number, QList<DeedValue> wanted) {
    const auto before = std::ranges::find(entries_, number, &Entry::number);
    if (before == entries_.end())
        co_return DeedOutcome();
    co_return co_await change(*before, wanted, {});
}

Task<DeedOutcome> History::change(Entry before, QList<DeedValue> wanted, QString words) {
    DeedOutcome outcome;
    for (const DeedValue &value : std::as_const(wanted)) {
        const Again change = [change = before.changeable.change, value] { return change(value); };
        const bool isOther = std::holds_alternative<Which>(value);
        const bool isLast = before.number == last(Kind::deed);
        outcome = isOther ? co_await replace(before.number, change) : co_await change();
        Entry *last = lastDeed();
        if (!last || outcome.kind != DeedOutcome::Kind::done)
            break;
        last->again = change;
        last->isCorrection = !isOther && isLast;
        last->sort = before.sort;
        last->thing = last->thing.isEmpty() ? before.thing : last->thing;
        last->shift = TimeShift::of(words);
        last->former = before.changeable.values;
        before = *last;
    }
    co_return outcome;
}

std::optional<DeedValue> History::wantedOf(const Entry &entry, const QString &words) const {
    const auto anew = entry.shift ? shiftedAnew(words, *entry.shift, entry.former) : std::nullopt;
    return anew ? anew : corrected(words, entry.changeable.values, clock_.now());
}

static Task<> quietly(Task<DeedOutcome> deed) {
    co_await deed;
}

/// Of several things with the words in their names, the one that is called just so: "the trip is on
/// Tuesday" doesn't move the "rucksack for the trip".
static const History::Entry *calledSo(const QList<const History::Entry *> &named,
                                      const QString &words) {
    const auto kinds = [](const History::Entry *entry) { // an alarm has no length, an event has
        QList<size_t> kinds;
        for (const DeedValue &value : entry->changeable.values)
            kinds += value.index();
        return kinds;
    };
    const auto areOne = [&](const QList<const History::Entry *> &entries) {
        return std::ranges::all_of(entries, [&, first = entries.value(0)](const auto *entry) {
            return entry->thing.compare(first->thing, Qt::CaseInsensitive) == 0 &&
                   kinds(entry) == kinds(first);
        });
    };
    QList<const History::Entry *> called = named;
    if (!areOne(named))
        called.removeIf([said = OwnWords(words)](const History::Entry *entry) {
            return !said.hold(entry->thing);
        });
    return called.isEmpty() || !areOne(called) ? nullptr : called.first();
}

/// "Ten less for the bread", "five more minutes"
std::optional<Task<>> History::changeStanding(const QString &words) {
    const QList<Entry> there = standing();
    const auto wantedByName = [&](const Entry &entry) {
        const bool isRecent = entry.number == 0 || clock_.uptime() - entry.at < aWhile;
        return isRecent ? correctedByName(words, entry.thing, entry.changeable.values, clock_.now())
                        : std::nullopt;
    };
    QList<const Entry *> named;
    const auto addNamed = [&](const auto &entries) {
        for (const Entry &entry : entries)
            if (wantedByName(entry))
                named += &entry;
    };
    addNamed(there);
    addNamed(entries_);
    if (const Entry *meant = calledSo(named, words))
        return quietly(change(*meant, {*wantedByName(*meant)}, words));
    if (!named.isEmpty())
        return std::nullopt;
    const auto shift = TimeShift::of(words);
    const Entry *last = newest({Kind::deed}, 1min); // "half an hour more" of the dinner
    const bool isForOther =
        last && shift && corrected(words, last->changeable.values, clock_.now()).has_value();
    for (const Entry &entry : there) {
        const bool isOver = entry.changeable.values.contains(DeedValue(0s));
        const bool isMeant =
            isOver || (shift && !isForOther && shift->what != TimeShift::Of::moment);
        if (const auto wanted =
                isMeant ? corrected(words, entry.changeable.values, clock_.now()) : std::nullopt)
            return quietly(change(entry, {*wanted}, words));
    }
    return std::nullopt;
}

std::optional<Task<>> History::goOn(const QString &words) {
    if (auto change = changeStanding(words))
        return change;
    std::set<Kind> passed;
    for (const Entry &entry : entries_) {
        const bool isRecent = entry.kind == Kind::job || clock_.uptime() - entry.at < aWhile;
        const bool canGoOn = entry.goOn || entry.changeable.change;
        const bool areNext = isRecent && canGoOn && !passed.contains(Kind::question) &&
                             passed.insert(entry.kind).second;
        if (const auto wanted = areNext ? wantedOf(entry, words) : std::nullopt)
            return quietly(change(entry, {*wanted}, words));
        if (auto meant = entry.goOn ? entry.goOn(words, areNext) : std::nullopt)
            return meant;
        if (entry.kind == Kind::question)
            passed.insert(entry.kind);
    }
    return std::nullopt;
}

WayBack History::takeUndo(int number) {
    const auto entry = std::ranges::find(entries_, number, &Entry::number);
    if (entry == entries_.end())
        return {};
    WayBack undo = std::move(entry->undo);
    entry->at = clock_.uptime();
    undone_ = undo ? std::optional(std::move(*entry)) : std::nullopt;
    isGone_ = false;
    if (const auto cause = entries_.erase(entry);
        cause != entries_.end() && cause->kind == Kind::question)
        entries_.erase(cause);
    return undo;
}

/// For the same words; 0 when there is none.
int History::deedBefore(int number) const {
    const auto isOther = [&](const Entry &entry) {
        return entry.number < number && (entry.kind == Kind::request ||
                                         entry.kind == Kind::question || entry.kind == Kind::deed);
    };
    const auto before = std::ranges::find_if(entries_, isOther);
    return before != entries_.end() && before->kind == Kind::deed && before->undo ? before->number
                                                                                  : 0;
}

QString History::toTakeBack(const QString &name) const {
    if (isWantedAgain(undone_, {BackWish::back, name}, clock_.uptime()))
        return localized("Annullato: «%1»", "Undone: “%1”").arg(undone_->about);
    const Entry *last = meant({.name = name});
    QStringList told;
    for (int number = last ? last->number : 0; number > 0;) {
        const auto entry = std::ranges::find(entries_, number, &Entry::number);
        told.prepend(entry->about);
        const bool goesOn = extentOf(name) == Extent::request && !entry->isCorrection;
        number = goesOn ? deedBefore(number) : 0;
    }
    return told.join(' ');
}

static Task<DeedOutcome> all(QList<History::Again> deeds) {
    DeedOutcome outcome;
    for (const History::Again &deed : std::as_const(deeds))
        outcome = co_await deed();
    co_return outcome;
}

Task<Result<>> History::takeBack(int number, Extent extent) {
    Result<> undone = failure(Error::Code::refused, {});
    std::optional<Entry> latest;
    QList<Again> deeds;
    QStringList told;
    while (number > 0) {
        const auto entry = std::ranges::find(entries_, number, &Entry::number);
        const bool isCorrection = entry != entries_.end() && entry->isCorrection;
        const int before = extent == Extent::request && !isCorrection ? deedBefore(number) : 0;
        const WayBack undo = takeUndo(number);
        if (!latest)
            latest = undone_;
        if (undone_ && undone_->again)
            deeds.prepend(undone_->again);
        if (undone_)
            told.prepend(undone_->about);
        if (undo)
            undone = co_await undo();
        if (!undone && deeds.size() > 1) { // all or nothing
            deeds.removeFirst();
            co_await all(deeds);
            co_return undone;
        }
        const bool goesOn = undone && extent == Extent::thing && isCorrection;
        number = goesOn ? last(Kind::deed) : undone ? before : 0;
    }
    if (latest && deeds.size() > 1 && extent == Extent::request)
        latest->again = [deeds] { return all(deeds); };
    if (latest && extent == Extent::request)
        latest->about = told.join(' ');
    undone_ = undone ? latest : std::nullopt;
    isGone_ = extent == Extent::thing;
    co_return undone;
}

} // namespace vebo
