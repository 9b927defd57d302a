/*
 * Tells the user aloud how a git command ended and hands back the matching outcome for the caller
 * to pass on. An error of kind `failed` gets a sound, a four second toast and a spoken line that
 * blames git.
 */
#include "agents/jobs/git_voice.h"

#include "base/text.h"
#include "model/notch/notch.h"

namespace vebo {

DeedOutcome GitVoice::say(const QString &line, const QString &outcome) const {
    io_.speak(line, SpeechKind::answer);
    return {outcome};
}

DeedOutcome GitVoice::fail(const QString &reason) const {
    io_.earcon("Basso");
    io_.model().notch().showToast({.text = reason, .symbol = "xmark", .isError = true}, 4s);
    io_.speak(localized("Git ha dato un errore: ", "Git failed: ") + reason, SpeechKind::answer);
    return DeedOutcome::failed(reason);
}

DeedOutcome GitVoice::fail(const Error &error) const {
    const auto kind = DeedOutcome::kindOf(error.code);
    if (kind == DeedOutcome::Kind::failed)
        return fail(error.message);
    // Any other kind skips the sound, the toast and the mention of git, and the outcome keeps that
    // kind.
    io_.speak(error.message, SpeechKind::answer);
    return DeedOutcome::failed(error.message, kind);
}

DeedOutcome GitVoice::stopped(const QString &line) const {
    io_.speak(line, SpeechKind::answer);
    return {"stopped by the user", {}, DeedOutcome::Kind::refused};
}

} // namespace vebo
