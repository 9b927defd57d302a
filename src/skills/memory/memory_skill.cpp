#include "skills/memory/memory_skill.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"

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

QString MemorySkill::rendered() const {
    constexpr qsizetype limit = 1200;
    return memory_.render(userLanguage(), limit);
}

QStringList MemorySkill::texts() const {
    return textsOf(memory_.facts(), &Fact::text);
}

void MemorySkill::note(const FactMemory &before, const QString &about,
                       const History::Changeable &changeable) {
    const auto undo = [this, before, after = memory_] {
        memory_.takeBack(before, after);
        forgot(); // what is known no longer
        return ready(Result<>());
    };
    io_.history().add({History::Kind::deed, about, undo, changeable});
}

/// "I'm allergic to nuts, and that I park on level 3" are two: each can be forgotten alone.
static QStringList factsIn(const QString &text) {
    static const QRegularExpression joint(
        R"(,?\s+(?:and that|e che|(?:and|e)(?=\s+(?:i|i['’]m|my|we|our|il mio|la mia|i miei|le mie|ho|sono)\b))\s+)",
        QRegularExpression::CaseInsensitiveOption);
    return text.split(joint, Qt::SkipEmptyParts);
}

DeedOutcome MemorySkill::perform(const deed::Remember &wish, Wording wording) {
    const FactMemory before = memory_;
    if (const auto old = wish.instead ? memory_.find(*wish.instead) : std::nullopt) {
        memory_.remove(old->id);
        return remember(wish.fact, before, Wording::brains);
    }
    const QStringList facts = factsIn(wish.fact);
    DeedOutcome outcome = DeedOutcome::failed("no fact");
    for (const QString &fact : facts)
        outcome = remember(fact, memory_, facts.size() > 1 ? Wording::brains : wording);
    return outcome;
}

/// `before` is what Vebo knew, with the fact that this one corrects.
DeedOutcome MemorySkill::remember(const QString &text, FactMemory before, Wording wording) {
    const FactMemory without = memory_;
    const auto fact = memory_.remember(text, io_.clock().now());
    if (!fact)
        return DeedOutcome::failed("no fact");
    const auto correct = [this, without, after = memory_](const DeedValue &other) {
        const FactMemory now = memory_;
        memory_.takeBack(without, after);
        return ready(remember(std::get<QString>(other), now, Wording::brains));
    };
    note(before, fact->text, {{FreeText{.text = fact->text, .isName = false}}, correct});
    QString told = wording == Wording::users
                       ? localized("Ok, me lo ricordo.", "Okay, I'll remember that.")
                       : localized("Mi ricordo: %1.", "I'll remember: %1.").arg(fact->text);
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

bool MemorySkill::knows(const deed::Forget &wish) const {
    return isOneOf(TextNormalizer::normalize(wish.fact), V::allFacts) || memory_.find(wish.fact) ||
           memory_.findDoubtful(wish.fact);
}

deed::Forget MemorySkill::meantBy(const deed::Forget &wish) const {
    constexpr qsizetype longest = 200;
    if (isOneOf(TextNormalizer::normalize(wish.fact), V::allFacts) && !memory_.facts().isEmpty())
        return {localized("tutto quello che so di te: ", "everything I know about you: ") +
                shortened(texts().join("; "), longest, localized("… e altro", "… and more"))};
    const auto fact = memory_.find(wish.fact);
    return fact ? deed::Forget{NamedPart::of(fact->text, {wish.fact}).meant} : wish;
}

std::optional<QString> MemorySkill::doubtful(const deed::Forget &wish) const {
    const auto fact = memory_.findDoubtful(wish.fact);
    return fact ? std::optional(fact->text) : std::nullopt;
}

std::optional<deed::Remember> MemorySkill::changeBy(const deed::Forget &old,
                                                    const deed::Remember &next) const {
    const auto fact = memory_.find(old.fact);
    return fact && OwnWords(fact->text).tellMostOf(next.fact)
               ? std::optional(deed::Remember{next.fact, fact->text})
               : std::nullopt;
}

DeedOutcome MemorySkill::perform(const deed::Forget &wish) {
    if (isOneOf(TextNormalizer::normalize(wish.fact), V::allFacts)) {
        const FactMemory before = std::exchange(memory_, {});
        note(before, localized("quel che so di te", "what I know of you"), {{Which()}, {}});
        if (forgot())
            confirm(localized("Ho dimenticato tutto.", "I forgot everything."));
        return {"forgot everything"};
    }
    if (const auto fact = memory_.find(wish.fact))
        return forget(*fact, NamedPart::of(fact->text, {wish.fact}));
    if (onForget) // it may have been said a moment ago
        onForget();
    confirm(localized("Non trovo niente del genere nella mia memoria, e ho dimenticato quello che "
                      "ci siamo detti.",
                      "I don't remember anything like that, and I've forgotten what we talked "
                      "about."));
    return {"forgot the conversation"};
}

void MemorySkill::forgetConversation() {
    if (onForget)
        onForget();
    confirm(localized("Ho dimenticato quello che ci siamo detti.",
                      "I've forgotten what we talked about."));
}

DeedOutcome MemorySkill::forget(const Fact &fact, const NamedPart &part) {
    const FactMemory before = memory_;
    memory_.remove(fact.id);
    memory_.remember(part.rest, fact.date);
    note(before, part.meant,
         History::Changeable::another(
             memory_.facts(), [](const Fact &other) { return Which::Other{other.text}; },
             [this](const Fact &other) { return ready(forget(other, {other.text})); }));
    if (forgot())
        confirm(localized("Ok, ho dimenticato: %1.", "Okay, forgotten: %1.").arg(part.meant));
    return {"forgot: " + part.meant};
}

void MemorySkill::remove(const QUuid &id) {
    memory_.remove(id);
    forgot();
}

void MemorySkill::removeAll() {
    memory_.clear();
    forgot();
}

bool MemorySkill::forgot() {
    if (onForget)
        onForget();
    return update();
}

bool MemorySkill::update() {
    io_.model().everyday().setFacts(memory_.facts());
    if (onChange)
        onChange(rendered());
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
