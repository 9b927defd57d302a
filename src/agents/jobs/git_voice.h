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
    /// What isn't git's fault is said without naming it.
    DeedOutcome fail(const Error &error) const;
    /// The user has ended the command.
    DeedOutcome stopped(const QString &line) const;

private:
    SkillIO &io_;
};

} // namespace vebo
