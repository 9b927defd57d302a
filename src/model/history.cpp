/*
 * Keeps a bounded list of requests, deeds, texts and speech, newest first, and works out which of
 * them a later remark is about. An entry's number orders it in time, while its request number
 * groups what was done for the same words. Words come in through goOn, which may lead to correct,
 * or through meant, whose result names an entry and an extent as takeBack needs them. What
 * takeBack has undone can be added as an entry that doAgain runs. Coroutines here look entries up
 * again by number after waiting, or work on copies, since the list may change meanwhile.
 */
#include "model/history.h"

#include <algorithm>

#include "base/purpose.h"
#include "base/text.h"
#include "language/words_of_text.h"

namespace vebo {

using namespace std::chrono_literals;

int History::add(Entry entry) {
    constexpr size_t most = 100;
    using enum Kind;
    // Numbers start at 1, which leaves 0 to mean "no entry" in lastDone, last and corrects.
    entry.number = ++added_;
    // The purpose has to change before it is read below, so that a request's own number is also
    // its request number. The first request gets number 1 and request 1, and a deed done for it
    // gets number 2 and request 1.
    if (entry.kind == request || entry.kind == question)
        Purpose::change(added_);
    // News comes by itself, so it forms a group of its own even while a request runs. So does
    // whatever is added when no purpose is set.
    const bool isOfRequest = entry.kind != news && Purpose::now() > 0;
    entry.request = isOfRequest ? Purpose::now() : added_;
    entry.at = clock_.uptime();
    // News has its whole exchange at once, with nothing said by the user. A request gets its
    // exchange later, from complete.
    if (entry.kind == news)
        entry.exchange = {
            {}, entry.about, clock_.now(), "news told", Exchange::isText(entry.about)};
    entries_.push_front(std::move(entry));
    // The oldest entry is at the back. A request can drop out while deeds done for it are still
    // listed, so a lookup by request number may find nothing.
    if (entries_.size() > most)
        entries_.pop_back();
    return added_;
}

void History::addSpeech(const QString &line, std::optional<int> answered) {
    // The exchange stores the new value and gives the old one, so this compares with the line said
    // before. Two lines in a row that answer request 7 are joined; 7 and then 8 are not, nor are
    // two lines that answer nothing. A joined entry keeps its number and time.
    const bool goesOn = std::exchange(answered_, answered) == answered && answered;
    const auto last = std::ranges::find(entries_, Kind::speech, &Entry::kind);
    if (goesOn && last != entries_.end())
        last->about += ' ' + line;
    else
        add({Kind::speech, line});
}

// Restarts the age of the newest speech, so that an age limit given to newest counts from the
// hearing and not from when the line was added.
void History::noteHeard() {
    const auto last = std::ranges::find(entries_, Kind::speech, &Entry::kind);
    if (last != entries_.end())
        last->at = clock_.uptime();
}

void History::complete(int number, const Exchange &exchange) {
    const auto request = find(number);
    // The request may have dropped off the list, or forgetExchanges was called while it still ran.
    // What came of it is then not kept.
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

void History::noteNothingDone() {
    // A request's entry has the request number as its own, so the running purpose finds it. The
    // mark is read in meant, by way of hasChangedNothing.
    if (const auto request = find(Purpose::now()); request != entries_.end())
        request->effect = Effect::none;
}

int History::lastDone() const {
    const auto last = std::ranges::find_if(entries_, [](const Entry &entry) {
        // When no purpose is set, the newest deed or text of any request matches.
        return (entry.request == Purpose::now() || !Purpose::now()) &&
               (entry.kind == Kind::deed || entry.kind == Kind::text);
    });
    return last == entries_.end() ? 0 : last->number;
}

void History::describeLast(Effect effect, std::chrono::seconds shift, Again again) {
    const auto last = find(lastDone());
    if (last == entries_.end() || last->kind != Kind::deed)
        return;
    // Only the default is replaced: an effect that was set to something other than changed stays.
    if (last->effect == Effect::changed) // else its skill knows better
        last->effect = effect;
    // The shift is recorded with the first changeable value, and goOn hands this correction to
    // correctionIn along with the next words.
    if (shift != 0s && !last->changeable.values.isEmpty())
        last->correction = {last->changeable.values.first(), shift};
    if (!last->again)
        last->again = std::move(again);
}

const History::Entry *History::newest(std::initializer_list<Kind> kinds, milliseconds age) const {
    const auto found = std::ranges::find_if(
        entries_, [&](const Entry &entry) { return std::ranges::count(kinds, entry.kind) > 0; });
    // The limit is exclusive: an entry exactly as old as the age no longer counts.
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
    // Without a given deed, the newest one counts if it is under ten minutes old. If there is
    // none, the list stays empty.
    if (!deed)
        deed = newest({Kind::deed}, aWhile);
    QStringList deeds;
    for (const Entry &entry : entries_)
        if (deed && entry.kind == deed->kind && entry.request == deed->request)
            deeds += told(entry);
    return deeds;
}

int History::questionsSince(Kind kind) const {
    // The number is worked out once, in the capture. It is 0 when there is no entry of that kind,
    // and then all listed questions count.
    return int(std::ranges::count_if(entries_, [&, last = last(kind)](const Entry &entry) {
        return entry.kind == Kind::question && entry.number > last;
    }));
}

QList<Exchange> History::exchanges() const {
    constexpr qsizetype most = 5;
    QList<Exchange> exchanges;
    // The walk begins with the newest, so the limit keeps the latest five, and prepending puts the
    // oldest of those first.
    for (const Entry &entry : entries_)
        if (entry.exchange && clock_.uptime() - entry.at < aWhile && exchanges.size() < most)
            exchanges.prepend(*entry.exchange);
    return exchanges;
}

void History::forgetExchanges() {
    // Clearing the entries isn't enough, as a request that still runs would get its exchange
    // afterwards. With this mark, complete turns away numbers up to here.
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
    // A job counts however long ago it was added, other things only for ten minutes.
    const bool isRecent = thing != entries_.end() &&
                          (thing->kind == Kind::job || clock_.uptime() - thing->at < aWhile);
    return isRecent ? &*thing : nullptr;
}

std::optional<Task<>> History::goOn(const QString &words) {
    const Entry *const newest = newestThing();
    if (!newest)
        return std::nullopt;
    const auto canChange = [&](const Entry &entry) {
        return entry.request == newest->request && entry.changeable.change;
    };
    // A value is corrected only where exactly one entry of the request can change. After two
    // reminders for the same words it would be unclear which is meant, so just their own goOn is
    // asked.
    const bool isOne = std::ranges::count_if(entries_, canChange) == 1;
    for (const Entry &entry : entries_) {
        if (entry.request != newest->request)
            continue;
        // An entry's own understanding comes before a correction of its values, and the first
        // entry that makes sense of the words ends the search.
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

// The entry is taken by value because the one in the list may go while the change is awaited.
Task<> History::correct(Entry before, Correction wanted, QString words) {
    // The request is added first, so that the deed done by the change belongs to it and lastDone
    // finds that one. If nothing was done for it, lastDone gives 0 and there is nothing to link.
    const int request = add({Kind::request, words});
    const DeedOutcome outcome = co_await before.changeable.change(wanted.value);
    complete(request, {words, outcome.text, clock_.now(), "correction"});
    const auto last = find(lastDone());
    if (last == entries_.end())
        co_return;
    last->again = [before, wanted] { return before.changeable.change(wanted.value); };
    // A thing that was made and then corrected still counts as made, so meant can still have it
    // removed for good.
    if (before.effect != Effect::none) // else only this has changed it
        last->effect = before.effect;
    last->correction = wanted;
    // Links the deeds into a chain, which takeBack follows to remove the thing with its earlier
    // versions.
    last->corrects = before.number;
}

namespace {

using Entry = History::Entry;

// A deed stands even without an undo. It is then found as the thing meant, and takeBack refuses by
// its name instead of an older deed being taken back in its place.
bool stands(const Entry &entry) {
    return !entry.isUndone && entry.effect != History::Effect::none &&
           (entry.undo || entry.kind == History::Kind::deed);
}

bool hasChangedNothing(const Entry &entry) {
    return entry.effect == History::Effect::none;
}

bool wasThereAlready(const Entry &entry) {
    return entry.kind == History::Kind::deed && hasChangedNothing(entry);
}

/// Also by taking something back
bool hasChangedSomething(const Entry &entry) {
    return stands(entry) || entry.isUndone;
}

/// And not to have something as it was before
bool isOtherWish(const Entry &entry) {
    return (entry.kind == History::Kind::request || entry.kind == History::Kind::question) &&
           !wantedBack(Request(entry.about).words());
}

/// Also that a thing was removed, which can be undone like any deed.
bool isDone(const Entry &entry) {
    return stands(entry) || entry.isRemoval;
}

bool isUndone(const Entry &entry) {
    return entry.isUndone;
}

/// Or isn't as it was
bool isGone(const Entry &entry) {
    // Taking back turns the effect round, so an undone entry with the effect made is a removed
    // thing that has returned, and isn't gone.
    return entry.isUndone ? entry.effect != History::Effect::made
                          : entry.undo && entry.effect == History::Effect::removed;
}

} // namespace

/// Of the newest request that has one
const Entry *History::newestOf(bool (*isSuch)(const Entry &)) const {
    const Entry *newest = nullptr;
    for (const Entry &entry : entries_)
        if (isSuch(entry) && (!newest || entry.request > newest->request))
            newest = &entry;
    return newest;
}

/// | Words                           | What they mean                                            |
/// |---------------------------------|-----------------------------------------------------------|
/// | "undo that"                     | all that was done for the newest request which did        |
/// |                                 | something is taken back; said again, the one before it.   |
/// |                                 | After "already there" or "I can't find it" the user is    |
/// |                                 | asked about that                                          |
/// | "cancel / forget / delete that" | the thing goes; "undo that" brings it back                |
/// | "bring it back", "redo it"      | what was taken back last is done again; where there is    |
/// |                                 | nothing of the kind, nothing goes. "Redo it" may also be  |
/// |                                 | for what was wanted since, and the user is asked          |
History::Meant History::meant(BackWish wish) const {
    constexpr auto justNow = 15s;
    const Entry *const thing = newestOf(stands), *const told = newest({Kind::told});
    const auto isOvertaken = [this](const Entry *one, bool (*bySuch)(const Entry &)) {
        const Entry *const other = newestOf(bySuch);
        return one && other && other->request > one->request;
    };
    const bool isNewest = thing && newestThing() && newestThing()->request == thing->request;
    const bool isNew = isNewest && clock_.uptime() - thing->at < justNow;
    const bool isMade = thing && thing->effect == Effect::made;
    const bool isChanged = thing && thing->undo && thing->effect == Effect::changed;
    // The words may be for something found or already there that came up after the thing. Cancel
    // and remove then mean nothing here.
    const bool mayBeOther =
        (thing && told && told->request > thing->request) || isOvertaken(thing, wasThereAlready);
    // Suppose request 4 made something and request 6 was noted as having changed nothing. As 6 is
    // greater than 4, going back to request 4 is doubtful.
    const bool isOlder = isOvertaken(newestOf(hasChangedSomething), hasChangedNothing);
    const Entry *const done = newestOf(isDone);
    switch (wish) {
    case BackWish::undo:
        // Removals count as done here, so "undo that" after a removal reaches the entry which
        // doAgain can run to bring the thing back.
        return {done, Extent::request, done && isOlder};
    case BackWish::cancel:
        if (!thing || mayBeOther)
            return {};
        // What was made goes for good; anything else is put back as it was before the request.
        return {thing, isMade ? Extent::forGood : Extent::request, isOlder};
    case BackWish::remove:
        if (!isMade || mayBeOther)
            return {};
        return {thing, Extent::forGood, isOlder};
    case BackWish::redo:
        return {newestOf(isUndone), Extent::request, isOvertaken(newestOf(isUndone), isOtherWish)};
    case BackWish::restore: // "put it back" is also for what has changed just before
        // A change only counts while it belongs to the newest thing; otherwise the newest thing
        // that is gone is meant.
        return {isNewest && isChanged ? thing : newestOf(isGone), Extent::request};
    case BackWish::waveOff:
        return {isNew ? thing : nullptr, Extent::thing};
    case BackWish::stop:
        return {isNew && isMade && thing->kind != Kind::job ? thing : nullptr, Extent::thing};
    case BackWish::keep:
        return {isNewest && isGone(*thing) ? thing : nullptr, Extent::request};
    }
    Q_UNREACHABLE();
}

const Entry *History::endedSince(const Entry &done) const {
    const Entry *const job = newest({Kind::job}, aWhile);
    // If request 3 ordered the job, request 5 led to deed 6 and the job was added as 7, it
    // qualifies: 7 is after 6, and 3 is before 5.
    const bool isOther = job && job->number > done.number && job->request < done.request;
    return isOther && stands(*job) ? job : nullptr;
}

const Entry *History::named(const QString &name, bool isGone) const {
    const QString telling =
        WordsOfText({}).addedBy(name).join(' '); // "Claude", of "what Claude did"
    const Entry *meant = nullptr;
    double best = 0;
    for (const Entry &entry : entries_) {
        // The parameter hides the function of the same name, hence the qualified call.
        if (clock_.uptime() - entry.at >= aWhile || !(isGone ? vebo::isGone(entry) : isDone(entry)))
            continue;
        QString known = entry.about + ' ';
        if (entry.kind == Kind::text)
            known += "text paragraph sentence letter testo frase paragrafo lettera ";
        // If no words remain after the filtering, the name is compared as it was given.
        const QString called = telling.isEmpty() ? name : telling;
        const Entry *const request =
            this->entry(entry.request); // "the translation", "the reminder"
        // Words of the request count a little less than the entry's own: a full match that needs
        // them scores 0.9 and loses to a full match of the entry at 1.
        const double share =
            std::max(WordsOfText(known).shareOf(called),
                     request ? 0.9 * WordsOfText(known + request->about).shareOf(called) : 0);
        // At least half must match, and on a tie the newer entry stays.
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
    // The undo has to be moved out first, since erasing destroys the entry.
    const WayBack undo = std::move(entry->undo);
    entries_.erase(entry);
    return undo;
}

/// The first that fails is the last.
static Task<DeedOutcome> all(QList<History::Again> deeds) {
    // The list is a parameter by value, so the deeds live as long as the coroutine that awaits
    // them.
    DeedOutcome outcome;
    for (const History::Again &deed : std::as_const(deeds)) {
        outcome = co_await deed();
        if (outcome.kind != DeedOutcome::Kind::done)
            break;
    }
    co_return outcome;
}

/// The newest first
QList<int> History::partsOf(const Entry &first, Extent extent) const {
    QList<int> parts;
    // The given entry is included in any case, others only if they still stand. With forGood, what
    // was removed for the same request isn't brought back. The order means that later deeds are
    // undone before earlier ones.
    for (const Entry &entry : entries_)
        if (entry.number == first.number ||
            (extent != Extent::one && stands(entry) && entry.request == first.request &&
             !(extent == Extent::forGood && entry.effect == Effect::removed)))
            parts += entry.number;
    return parts;
}

Task<Result<History::Entry>> History::takeBack(int number, Extent extent) {
    const Entry *const first = entry(number);
    if (!first)
        co_return failure(Error::Code::notFound, {});
    QList<int> parts = partsOf(*first, extent);
    // All parts are checked before the first is undone, so a refusal leaves everything as it was.
    for (const int part : std::as_const(parts))
        if (const Entry *const deed = entry(part); !deed->undo)
            co_return failure(Error::Code::refused,
                              localized("Da qui non lo posso annullare: «%1»",
                                        "I can't take that back from here: “%1”")
                                  .arg(deed->about));
    // Remembers where the parts of the request end, before the corrected versions are appended.
    const qsizetype count = parts.size();
    // Relies on the order of Extent, where thing and forGood come last. The chain ends at 0 or at
    // a deed that is no longer listed.
    for (const Entry *before = entry(first->corrects); extent >= Extent::thing && before;
         before = entry(before->corrects))
        parts += before->number;

    // Built before the first wait, because it reads from first, which may not outlive that.
    Entry undone{.kind = first->kind == Kind::text ? Kind::text : Kind::deed,
                 .goOn = first->kind == Kind::text ? first->goOn : GoOn(),
                 .effect = first->effect == Effect::made      ? Effect::removed
                           : first->effect == Effect::removed ? Effect::made
                                                              : Effect::changed,
                 .isUndone = true,
                 .isRemoval = extent == Extent::forGood};
    QStringList told, before;
    QList<Again> deeds;
    for (qsizetype i = 0; i < parts.size(); ++i) {
        const Entry *const found = entry(parts[i]);
        // An entry may have gone during an earlier wait, and a corrected version may have no undo.
        if (!found || !found->undo)
            continue;
        const Entry part = *found; // which may go meanwhile
        // On a failure, what was already undone is done again under the purpose of its request, so
        // that it belongs there as before.
        if (const Result<> done = co_await part.undo(); !done) {
            const Purpose itsRequest(part.request);
            co_await all(deeds);
            co_return std::unexpected(done.error());
        }
        takeUndo(part.number);
        // The parts run from the newest to the oldest, so prepending gives the order in which they
        // were done.
        told.prepend(part.about);
        // When the whole thing goes, only the deed that began the chain tells what was before; the
        // later ones would tell of values in between.
        if (!part.before.isEmpty() && (extent < Extent::thing || !part.corrects))
            before.prepend(part.before);
        if (part.again && i < count) // what was corrected has its later values
            deeds.prepend(part.again);
    }
    undone.about = told.join(' ');
    undone.before = before.join("; ");
    undone.again = [deeds] { return all(deeds); };
    // With nothing to repeat, no entry is added, as doAgain would have nothing to run.
    if (!deeds.isEmpty())
        add(undone);
    co_return undone;
}

Task<DeedOutcome> History::doAgain(int number) {
    const auto undone = find(number);
    if (undone == entries_.end() || !undone->isUndone)
        co_return DeedOutcome::failed("that was done again meanwhile");
    // Copied, because the entry may go while the deed runs. It is taken out only after success,
    // and by number, so a failed attempt can be repeated.
    const Again again = undone->again;
    const DeedOutcome outcome = co_await again();
    if (outcome.kind == DeedOutcome::Kind::done)
        takeUndo(number);
    co_return outcome;
}

} // namespace vebo
