#pragma once

#include <expected>

#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
#include "model/skill_io.h"
#include "skills/memory/fact_memory.h"

namespace vebo {

/// What the user asked to remember: kept over a restart, shown, and told to the brains.
class MemorySkill {
public:
    explicit MemorySkill(SkillIO &io);

    std::function<void()> onChange; ///< of the facts
    /// Nobody else may go on talking of what was forgotten.
    std::function<void()> onForget;

    /// Shows what was remembered before.
    void start();

    /// Says so, with the fact when it isn't in the user's words.
    enum class Wording { users, brains, others };
    DeedOutcome perform(const deed::Remember &wish, Wording wording = Wording::users);
    /// Whether there is such a fact
    bool knows(const deed::Forget &wish) const;
    /// Which facts are meant. Or that there is none, which the user has been told.
    std::expected<deed::Forget, DeedOutcome> find(deed::Forget wish, const QString &said) const;
    /// Says what was forgotten.
    DeedOutcome perform(const deed::Forget &wish);
    /// The same for what was said to each other; facts stay.
    void forgetConversation();
    void remove(const QUuid &id);
    void removeAll();

    /// The facts as a part of a brain's prompt, or an empty text: see FactMemory::toldFor.
    QString rendered(const QString &request = {}, bool mayBeMisled = false) const;
    QStringList texts() const;
    /// The town of "I live in Leeds", or an empty text
    QString home() const;
    /// Those that have one of these words, and were told by the user or read in others' texts
    enum class By { user, others };
    QStringList about(const QString &words, By whom) const;

private:
    void confirm(const QString &text);
    DeedOutcome remember(const QString &text, FactMemory before, Wording wording);
    void note(const FactMemory &before, const QString &about);
    bool forgot(); ///< like the next
    /// Shows the facts, tells the brains and saves; false when the user was told that it can't.
    bool update();

    SkillIO &io_;
    FactMemory memory_;
};

} // namespace vebo
