#include "model/skill_io.h"

#include "base/characters.h"
#include "base/fenced_text.h"
#include "model/notch/notch.h"

namespace vebo {

void SkillIO::tellResult(std::function<QString()> text, std::function<void()> heard, OpenMatter *) {
    speak(text(), SpeechKind::jobResult);
    heard();
}

void SkillIO::speakAnswer(const QStringList &sentences) {
    for (const QString &sentence : sentences)
        speak(sentence, SpeechKind::answer);
}

void SkillIO::confirm(const QString &text, const QString &symbol, Announce announce) {
    model().notch().showToast({.text = text, .symbol = symbol}, 3s);
    if (announce == Announce::yes)
        speak(text, SpeechKind::answer);
}

DeedOutcome SkillIO::report(const Toast &toast, Announce announce) {
    model().notch().showToast(toast, 1800ms);
    if (announce == Announce::yes)
        speak(toast.text, SpeechKind::localConfirmation);
    return {toast.text};
}

void SkillIO::fail(const QString &text) {
    earcon("Basso");
    model().notch().showError(text, "exclamationmark.triangle.fill", 3s);
    speak(text, SpeechKind::answer);
}

DeedOutcome SkillIO::done(const QString &text, const QString &symbol, Announce announce) {
    confirm(text, symbol, announce);
    return {text};
}

DeedOutcome SkillIO::failed(const QString &text, Error::Code code) {
    fail(text);
    return DeedOutcome::failed(text, DeedOutcome::kindOf(code));
}

DeedOutcome SkillIO::missing(const QString &text, const QStringList &known) {
    constexpr qsizetype longest = 1000;
    DeedOutcome outcome = failed(text, Error::Code::notFound);
    if (!known.isEmpty())
        outcome.text += localized(" C'è questo. ", " There is this. ") +
                        fenced(shortened(known.join('\n'), longest));
    return outcome;
}

} // namespace vebo
