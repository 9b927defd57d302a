#include "assistant/questions/open_matters.h"

#include <algorithm>

#include "base/one_of.h"

namespace vebo {

using Reception = OpenMatter::Reception;

bool OpenMatters::isQuestion(const Entry &entry) {
    return !entry.matter->waitsOn() && entry.matter->isOpen();
}

/// Who has asked Vebo for something may turn to another thing that it does itself. An agent's
/// request comes uncalled for, and is answered or not.
bool OpenMatters::isTalk(const UserWords &words, const Began &began) {
    if (!words.areUnaddressed ||
        isOneOf<intent::Cancel, intent::CancelAll, intent::Dismiss>(words.intent))
        return false;
    const bool isInTalkWithUser = began.meant.matter && !began.meant.matter->waitsOn();
    return !isInTalkWithUser || isOneOf<intent::None, intent::Ask, intent::SmallTalk>(words.intent);
}

OpenMatters::Entry &OpenMatters::entry(OpenMatter &matter) {
    auto found = std::ranges::find(entries_, &matter, &Entry::matter);
    return found != entries_.end() ? *found : entries_.emplace_back(&matter);
}

OpenMatters::Entry &OpenMatters::bringToFront(OpenMatter &matter) {
    const auto place = &entry(matter) - entries_.data();
    std::rotate(entries_.begin(), entries_.begin() + place, entries_.begin() + place + 1);
    return entries_.front();
}

void OpenMatters::announce(OpenMatter &matter) {
    if (!matter.waitsOn())
        withdraw(matter); // it may ask something else than before
    Entry &coming = bringToFront(matter);
    coming.isComing = true;
    coming.putAt.reset();
    for (const Entry &other : std::vector(entries_))
        if (other.matter != &matter) // also when it has yet to ask something
            other.matter->giveWay();
}

void OpenMatters::put(OpenMatter &matter, bool isSeen) {
    // What has been heard is seen a little later: then something else may have come in between.
    Entry &known = entry(matter);
    const bool wasSeen = std::exchange(known.isSeen, isSeen);
    if (known.putAt && !known.isComing && !wasSeen && last(WordsFrom::microphone).matter != &matter)
        return;
    note(matter, WordsFrom::microphone);
    if (isSeen)
        note(matter, WordsFrom::keyboard);
    else if (last(WordsFrom::keyboard).matter != &matter)
        last(WordsFrom::keyboard) = {.at = clock_.uptime()};
}

void OpenMatters::note(OpenMatter &matter, WordsFrom source) {
    Entry &noted = bringToFront(matter);
    noted.isComing = false;
    noted.putAt = noted.putAt.value_or(clock_.uptime());
    if (Put &before = last(source); before.matter != &matter)
        before = {&matter, noted.subject, clock_.uptime()};
}

void OpenMatters::withdraw(OpenMatter &matter) {
    Entry &withdrawn = entry(matter);
    withdrawn = {.matter = &matter, .subject = withdrawn.subject + 1};
    for (Put &put : last_)
        if (put.matter == &matter)
            put = {.at = clock_.uptime()};
}

void OpenMatters::putOther() {
    last_.fill({.at = clock_.uptime()});
}

void OpenMatters::fellSilent() {
    for (Entry &entry : entries_)
        entry.isComing = false;
}

void OpenMatters::begin(WordsFrom source, milliseconds uptime, bool wereListenedFor) {
    const Put &put = last(source);
    began_[size_t(source)] = {put.at <= uptime ? put : Put(), uptime, wereListenedFor};
}

QString OpenMatters::askOnPage() {
    const auto coming = std::ranges::find_if(
        entries_, [](const Entry &entry) { return !entry.putAt && isQuestion(entry); });
    const bool isAsking = coming != entries_.end();
    if (isAsking)
        put(*coming->matter);
    auto &typed = began_[size_t(WordsFrom::keyboard)];
    const bool goesOn =
        !isAsking && typed && (!typed->meant.matter || typed->meant.matter->isOpen());
    if (!goesOn)
        begin(WordsFrom::keyboard, clock_.uptime());
    const OpenMatter *const asked = typed->meant.matter;
    const QString question = asked && asked->isOpen() ? asked->question() : QString();
    typed->wereListenedFor = !question.isEmpty();
    return question;
}

bool OpenMatters::isOnPage(const OpenMatter &matter) const {
    const auto &typed = began_[size_t(WordsFrom::keyboard)];
    return typed && typed->meant.matter == &matter;
}

void OpenMatters::askAgain() {
    const auto latest = std::ranges::find_if(entries_, [](const Entry &entry) {
        return isQuestion(entry) && !entry.matter->question().isEmpty();
    });
    if (latest != entries_.end())
        announce(*latest->matter);
}

OpenMatters::Began OpenMatters::takeBeginning(WordsFrom source) {
    if (!began_[size_t(source)])
        begin(source, clock_.uptime());
    return *std::exchange(began_[size_t(source)], std::nullopt);
}

UserWords::Place OpenMatters::placeOf(const Entry &entry, const Began &began) {
    using enum UserWords::Place;
    if (began.meant.matter == entry.matter && began.meant.subject == entry.subject)
        return last;
    return entry.putAt && *entry.putAt <= began.at ? earlier : notPut;
}

bool OpenMatters::take(UserWords words, WordsFrom source) {
    const Began began = takeBeginning(source);
    Reception reception = Reception::notMine;
    const OpenMatter *taker = nullptr;
    for (const Entry &entry : std::vector(entries_)) { // which changes when one of them asks back
        if (!entry.matter->isOpen())
            continue;
        words.place = placeOf(entry, began);
        words.wereListenedFor = words.areForThis() && began.wereListenedFor;
        if (entry.isComing && words.isBareAnswer() && !words.areForThis()) {
            announce(*entry.matter); // the user is about to hear what it would have been for
            return true;
        }
        reception = entry.matter->take(words);
        if (reception != Reception::notMine) {
            taker = entry.matter;
            break;
        }
    }
    if (!taker && isTalk(words, began)) {
        onTalk();
        return true;
    }
    // "Stop" ends what is nearest, and that may be something else.
    if (reception != Reception::askedBack &&
        !isOneOf<intent::Cancel, intent::CancelAll>(words.intent))
        for (const Entry &entry : std::vector(entries_))
            if (entry.matter != taker && isQuestion(entry) && entry.putAt &&
                *entry.putAt <= began.at)
                entry.matter->leave();
    if (!taker)
        putOther();
    return taker;
}

OpenMatter *OpenMatters::takeSilence() {
    const Began began = takeBeginning(WordsFrom::microphone);
    OpenMatter *const matter = began.wereListenedFor ? began.meant.matter : nullptr;
    return matter && matter->isOpen() && !matter->waitsOn() ? matter : nullptr;
}

bool OpenMatters::isAnyOpen() const {
    return std::ranges::any_of(
        entries_, [](const Entry &entry) { return entry.putAt && entry.matter->isOpen(); });
}

bool OpenMatters::hasQuestion() const {
    return std::ranges::any_of(entries_, isQuestion);
}

bool OpenMatters::isQuestionComing() const {
    return std::ranges::any_of(
        entries_, [](const Entry &entry) { return entry.isComing && isQuestion(entry); });
}

bool OpenMatters::endQuestion() {
    const bool had = hasQuestion();
    for (const Entry &entry : std::vector(entries_))
        if (isQuestion(entry))
            entry.matter->end();
    return had;
}

} // namespace vebo
