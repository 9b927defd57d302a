/*
 * Carries out wishes to remember and forget, and keeps the facts in step with the screen, the
 * listeners and the file. A change is made in memory_ first; for a spoken wish note() then
 * compares it with a copy from before and puts an undo into the history. After that update()
 * shows, announces and saves the facts, with forgot() calling onForget ahead of it where something
 * is to be forgotten. The confirmation waits for the save, since update() itself tells the user
 * when that fails.
 */
#include "skills/memory/memory_skill.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "skills/named_part.h"

namespace vebo {

static QString path() {
    return VeboFiles::path("facts.json");
}

MemorySkill::MemorySkill(SkillIO &io)
    : io_(io)
    , memory_(VeboFiles::loadAs<FactMemory>(path())) {}

void MemorySkill::start() {
    io_.model().everyday().setFacts(memory_.facts());
}

QString MemorySkill::rendered(const QString &request, bool mayBeMisled) const {
    // What doesn't fit is left out by render(), the oldest facts first.
    constexpr qsizetype limit = 1200;
    return memory_.toldFor(request, mayBeMisled).render(userLanguage(), limit);
}

QStringList MemorySkill::texts() const {
    return textsOf(memory_.facts(), &Fact::text);
}

QString MemorySkill::home() const {
    static const QRegularExpression form(
        R"(\A(?:(?:i|we|(?:the )?user|l['’]utente) )?(?:now |ora )?(?:lives?|abit[oa]|abitiamo|viv[oe]|viviamo) )"
        R"((?:in|near|a|ad|vicino a) (?!(?:an?|the|una?)\b)([^,;:(]+?)(?: (?:and|with|since|e|con|da)\b.*|[,;:(].*)?\z)",
        QRegularExpression::CaseInsensitiveOption);
    const QList<Fact> facts = memory_.facts();
    // From the newest, so that after a move the later town counts. What others have written
    // doesn't tell where the user lives.
    for (auto fact = facts.rbegin(); fact != facts.rend(); ++fact)
        if (const auto told = form.match(fact->text); told.hasMatch() && !fact->isOthers)
            return told.captured(1);
    return {};
}

QStringList MemorySkill::about(const QString &words, By whom) const {
    const WordsOfText known(words);
    QStringList texts;
    for (const Fact &fact : memory_.facts())
        if (fact.isOthers.value_or(false) == (whom == By::others) && known.shareOf(fact.text) > 0)
            texts += fact.text;
    return texts;
}

// To be called after memory_ has changed, with a copy from before. If the texts are the same, as
// when a known fact is said again, the history gets an entry without an undo.
void MemorySkill::note(const FactMemory &before, const QString &about) {
    if (textsOf(before.facts(), &Fact::text) == texts()) {
        io_.history().add(
            {.kind = History::Kind::deed, .about = about, .effect = History::Effect::none});
        return;
    }
    // Both states are copied into the undo, so that takeBack() can tell this change from later
    // ones; putting `before` back whole would lose those. The entry also holds `this`, so the
    // skill has to outlive it.
    const auto undo = [this, before, after = memory_] {
        memory_.takeBack(before, after);
        forgot(); // what is known no longer
        return ready(Result<>());
    };
    io_.history().add({History::Kind::deed, about, undo});
}

/// "I'm allergic to nuts, and that I park on level 3" are two: each can be forgotten alone.
static QStringList factsIn(const QString &text) {
    static const QRegularExpression joint(
        R"(,?\s+(?:and that|e che|(?:and|e)(?=\s+(?:i|i['’]m|my|we|our|il mio|la mia|i miei|le mie|ho|sono)\b))\s+)",
        QRegularExpression::CaseInsensitiveOption);
    return text.split(joint, Qt::SkipEmptyParts);
}

DeedOutcome MemorySkill::perform(const deed::Remember &wish, Wording wording) {
    const QStringList facts = factsIn(wish.fact);
    DeedOutcome outcome = DeedOutcome::failed("no fact");
    if (facts.size() > 1 && wording == Wording::users)
        wording = Wording::brains;
    // memory_ is copied anew for each fact, so that each gets an undo of its own. The outcome
    // given back is that of the last one.
    for (const QString &fact : facts)
        outcome = remember(fact, memory_, wording);
    return outcome;
}

/// `before` is what Vebo knew, with the fact that this one corrects.
DeedOutcome MemorySkill::remember(const QString &text, FactMemory before, Wording wording) {
    // Unlike `before`, which the caller chooses, this is the list just ahead of the new fact. It
    // shows below whether one had to go.
    const FactMemory without = memory_;
    const auto fact = memory_.remember(text, io_.clock().now(), wording == Wording::others);
    if (!fact)
        return DeedOutcome::failed("no fact");
    note(before, fact->text);
    QString told = wording == Wording::users
                       ? localized("Ok, me lo ricordo.", "Okay, I'll remember that.")
                       : localized("Mi ricordo: %1.", "I'll remember: %1.").arg(fact->text);
    // The same count with another first fact means that the oldest was pushed out, as when a 41st
    // comes. A fact said again keeps its id and place, so it doesn't look like this. first() can
    // be read on both: memory_ holds the new fact, and the counts are equal.
    const bool isFull = memory_.facts().size() == without.facts().size() &&
                        memory_.facts().first().id != without.facts().first().id;
    if (isFull)
        told += localized(" Per fargli posto ho dimenticato: %1.",
                          " To make room for it I've forgotten: %1.")
                    .arg(without.facts().first().text);
    if (update())
        confirm(told);
    return {"remembered: " + fact->text};
}

static bool isAll(const deed::Forget &wish) {
    return isOneOf(TextNormalizer::normalize(wish.fact), V::allFacts);
}

bool MemorySkill::knows(const deed::Forget &wish) const {
    return isAll(wish) || memory_.find(wish.fact);
}

std::expected<deed::Forget, DeedOutcome> MemorySkill::find(deed::Forget wish,
                                                           const QString & /*said*/) const {
    // Already found: perform() calls find() again and must keep to the facts chosen before.
    if (!wish.found.identifiers.isEmpty())
        return wish;
    if (isAll(wish)) {
        for (const Fact &fact : memory_.facts())
            wish.found.identifiers += fact.id.toString();
        return wish;
    }
    // The wish now names the part of the fact that is meant, and perform() uses this to keep the
    // rest.
    if (const auto fact = memory_.find(wish.fact))
        return deed::Forget{NamedPart::of(fact->text, {wish.fact}).meant, {{fact->id.toString()}}};
    return std::unexpected(io_.missing(
        localized("Non ho in memoria niente del genere. Se me l'hai detto adesso, di' «dimentica "
                  "quello che ho detto».",
                  "I don't remember anything like that. If you've told me just now, say “forget "
                  "what I said”."),
        texts()));
}

DeedOutcome MemorySkill::perform(const deed::Forget &wish) {
    const auto meant = find(wish, {});
    if (!meant)
        return meant.error();
    const auto &[about, found] = *meant;
    const FactMemory before = memory_;
    if (isAll(*meant)) {
        // With no facts stored, "forget everything" can still mean the conversation.
        if (before.facts().isEmpty()) {
            forgetConversation();
            return {.text = "nothing was remembered", .kind = DeedOutcome::Kind::notFound};
        }
        memory_.clear();
        note(before, localized("quel che so di te", "what I know of you"));
        if (forgot())
            confirm(localized("Ho dimenticato tutto.", "I've forgotten everything."));
        return {"forgot everything"};
    }
    // Goes through the copy, since memory_ changes inside the loop.
    for (const Fact &fact : before.facts())
        if (found.identifiers.contains(fact.id.toString())) {
            // What the fact says beyond the forgotten part is remembered again with the old date;
            // if nothing is left, remember() adds nothing. Removing comes first, so that even with
            // 40 facts there is room and no other is pushed out.
            memory_.remove(fact.id);
            memory_.remember(NamedPart::of(fact.text, {about}).rest, fact.date);
        }
    note(before, about);
    if (forgot())
        confirm(localized("Ok, ho dimenticato: %1.", "Okay, forgotten: %1.").arg(about));
    return {"forgot: " + about};
}

void MemorySkill::forgetConversation() {
    if (onForget)
        onForget();
    confirm(localized("Ho dimenticato quello che ci siamo detti.",
                      "I've forgotten what we talked about."));
}

// Unlike perform(), this and removeAll() add nothing to the history and don't confirm.
void MemorySkill::remove(const QUuid &id) {
    memory_.remove(id);
    forgot();
}

void MemorySkill::removeAll() {
    memory_.clear();
    forgot();
}

// onForget runs even if saving fails afterwards: the fact is gone from memory_ either way.
bool MemorySkill::forgot() {
    if (onForget)
        onForget();
    return update();
}

bool MemorySkill::update() {
    // Page and listeners get the facts ahead of saving, so that they match memory_ even when the
    // file can't be written.
    io_.model().everyday().setFacts(memory_.facts());
    if (onChange)
        onChange();
    if (VeboFiles::save(memory_, path()))
        return true;
    io_.fail(localized("Non riesco a salvare la mia memoria: vale solo finché resto acceso.",
                       "I can't save my memory: this only holds until I restart."));
    return false;
}

void MemorySkill::confirm(const QString &text) {
    io_.model().notch().showToast({.text = text, .symbol = "brain.head.profile"}, 2s);
    io_.speak(text, SpeechKind::answer);
}

} // namespace vebo
