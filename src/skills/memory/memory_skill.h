#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
#include "model/skill_io.h"
#include "skills/memory/fact_memory.h"

namespace vebo {

/// What the user asked to remember: kept over a restart, shown, and told to the brains.
class MemorySkill {
public:
    MemorySkill(SkillIO &io, Clock &clock);

    /// Gets the facts as a part of the brains' prompt, whenever they change.
    std::function<void(const QString &)> onChange;

    /// Shows what was remembered before.
    void start();

    /// With `announce` the confirmation is spoken as well as shown.
    DeedOutcome perform(const deed::Remember &wish, Announce announce);
    DeedOutcome perform(const deed::Forget &wish, Announce announce);
    void remove(const QUuid &id);
    void removeAll();

    /// The facts as a part of the brains' prompt, or an empty text.
    QString rendered() const;

private:
    void confirm(const QString &text, Announce announce);
    /// Shows the facts, tells the brains and saves; false when the user was told that it can't.
    bool update();

    SkillIO &io_;
    Clock &clock_;
    FactMemory memory_;
};

} // namespace vebo
