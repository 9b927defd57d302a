#pragma once

#include "model/actions/memory_request.h"
#include "model/actions/tool_outcome.h"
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
    ToolOutcome handle(const MemoryRequest &request, Announce announce);
    void remove(const QUuid &id);
    void removeAll();

    /// The facts as a part of the brains' prompt, or an empty text.
    QString rendered() const;

private:
    ToolOutcome perform(const RememberFact &request, Announce announce);
    ToolOutcome perform(const ForgetFact &request, Announce announce);
    void confirm(const QString &text, Announce announce);
    /// Shows the facts, tells the brains and saves; false when the user was told that it can't.
    bool update();

    SkillIO &io_;
    Clock &clock_;
    FactMemory memory_;
};

} // namespace vebo
