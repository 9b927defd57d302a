#include "skills/memory/memory_skill.h"

#include "base/text.h"
#include "base/vebo_files.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/writing.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"

namespace vebo {

namespace {

QString path() {
    return VeboFiles::path("facts.json");
}

FactMemory load() {
    const auto file = VeboFiles::load(path());
    if (!file)
        return {};
    auto memory = FactMemory::fromJson(file->object());
    if (!memory)
        VeboFiles::setAside(path());
    return std::move(memory).value_or(FactMemory());
}

} // namespace

MemorySkill::MemorySkill(SkillIO &io, Clock &clock)
    : io_(io)
    , clock_(clock)
    , memory_(load()) {}

void MemorySkill::start() {
    io_.model().everyday().setFacts(memory_.facts());
}

QString MemorySkill::rendered() const {
    constexpr qsizetype limit = 1200;
    return memory_.render(userLanguage(), limit);
}

void MemorySkill::note(const FactMemory &before, const History::Changeable &changeable) {
    const auto undo = [this, before] {
        memory_ = before;
        forgot(); // what is known no longer
        return ready(Result<>());
    };
    io_.history().add({History::Kind::deed, localized("quel che so di te", "what I know of you"),
                       undo, changeable});
}

DeedOutcome MemorySkill::perform(const deed::Remember &wish, Wording wording) {
    return remember(wish.fact, memory_, wording);
}

/// `without` is what Vebo knows but for the fact that this one corrects.
DeedOutcome MemorySkill::remember(const QString &text, FactMemory without, Wording wording) {
    const FactMemory before = std::exchange(memory_, without);
    const auto fact = memory_.remember(text, clock_.now());
    if (!fact) {
        memory_ = before;
        return DeedOutcome::failed("no fact");
    }
    const auto correct = [this, without](const DeedValue &other) {
        return ready(remember(std::get<QString>(other), without, Wording::brains));
    };
    note(before, {{fact->text}, correct});
    if (update())
        confirm(wording == Wording::users
                    ? localized("Ok, me lo ricordo.", "Okay, I'll remember that.")
                    : localized("Mi ricordo: %1.", "I'll remember: %1.").arg(fact->text));
    return {"remembered: " + fact->text};
}

std::optional<QString> MemorySkill::doubtful(const deed::Forget &wish) const {
    const auto fact = memory_.findDoubtful(wish.fact);
    return fact ? std::optional(fact->text) : std::nullopt;
}

DeedOutcome MemorySkill::perform(const deed::Forget &wish) {
    const FactMemory before = memory_;
    if (isOneOf(TextNormalizer::normalize(wish.fact), V::allFacts)) {
        memory_.clear();
        note(before);
        if (forgot())
            confirm(localized("Ho dimenticato tutto.", "I forgot everything."));
        return {"forgot everything"};
    }
    const auto fact = memory_.forget(wish.fact);
    if (!fact) {
        confirm(localized("Non trovo niente del genere nella mia memoria.",
                          "I don't remember anything like that."));
        return DeedOutcome::failed("not found", DeedOutcome::Kind::notFound);
    }
    const auto forgetOther = [this, before](const DeedValue &other) {
        memory_ = before;
        return ready(perform(deed::Forget{std::get<Which>(other).name}));
    };
    note(before, {{Which()}, forgetOther});
    if (forgot())
        confirm(localized("Ok, ho dimenticato: %1.", "Okay, forgotten: %1.").arg(fact->text));
    return {"forgot: " + fact->text};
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
    if (VeboFiles::save(QJsonDocument(memory_.toJson()), path()))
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
