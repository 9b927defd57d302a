/*
 * Shows a toast for three seconds and speaks its text as an answer: a confirmation only when
 * announced, a failure always and after a warning sound.
 */
#include "skills/skill_io.h"

namespace vebo {

void SkillIO::confirm(const QString &text, const QString &symbol, bool announce) {
    model().showToast({.text = text, .symbol = symbol}, 3s);
    if (announce)
        speak(text, SpeechKind::answer);
}

void SkillIO::fail(const QString &text) {
    earcon("Basso");
    model().showToast({.text = text, .symbol = "exclamationmark.triangle.fill", .isError = true},
                      3s);
    speak(text, SpeechKind::answer);
}

} // namespace vebo
