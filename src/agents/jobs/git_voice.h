#pragma once

#include "base/text.h"
#include "model/deeds/deed_outcome.h"
#include "model/notch/notch.h"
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
    DeedOutcome fail(const QString &reason) const {
        io_.earcon("Basso");
        io_.model().notch().showToast({.text = reason, .symbol = "xmark", .isError = true}, 4s);
        io_.speak(localized("Git ha dato un errore: ", "Git failed: ") + reason,
                  SpeechKind::answer);
        return DeedOutcome::failed(reason);
    }
    /// What isn't git's fault is said without naming it.
    DeedOutcome fail(const Error &error) const {
        const auto kind = DeedOutcome::kindOf(error.code);
        if (kind == DeedOutcome::Kind::failed)
            return fail(error.message);
        io_.speak(error.message, SpeechKind::answer);
        return DeedOutcome::failed(error.message, kind);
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
