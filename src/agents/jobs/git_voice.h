#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/skill_io.h"

namespace vebo {

/// Tells what came of a git command.
class GitVoice {
public:
    explicit GitVoice(SkillIO &io)
        : io_(io) {}

    DeedOutcome say(const QString &line, const QString &outcome) const;
    DeedOutcome fail(const QString &reason) const;
    DeedOutcome stillWorking(const QString &agent) const;

private:
    SkillIO &io_;
};

} // namespace vebo
