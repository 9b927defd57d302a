#pragma once

#include "base/text.h"
#include "model/skill_io.h"

namespace vebo {

/// Tells what came of a git command.
class GitVoice {
public:
    explicit GitVoice(SkillIO &io)
        : io_(io) {}

    DeedOutcome say(const QString &line, const QString &outcome) const {
        io_.speak(line, SpeechKind::answer);
        return {outcome};
    }
    /// What is done for good: "undo that" says so, and takes back nothing older. `more` is told
    /// too.
    void done(const QString &deed, const QString &more, const QString &symbol) const {
        io_.history().add({History::Kind::deed, deed});
        io_.confirm(deed + more, symbol, Announce::yes);
    }
    DeedOutcome fail(const QString &reason) const {
        io_.fail(localized("Git ha dato un errore: ", "Git failed: ") + reason);
        return DeedOutcome::failed(reason);
    }
    /// What isn't git's fault is said without naming it.
    DeedOutcome fail(const Error &error) const {
        const bool isGits = DeedOutcome::kindOf(error.code) == DeedOutcome::Kind::failed;
        return isGits ? fail(error.message) : io_.failed(error.message, error.code);
    }
    /// The user has ended the command.
    DeedOutcome stopped(const QString &line) const {
        io_.speak(line, SpeechKind::answer);
        return {"stopped by the user", {}, DeedOutcome::Kind::refused};
    }

private:
    SkillIO &io_;
};

} // namespace vebo
