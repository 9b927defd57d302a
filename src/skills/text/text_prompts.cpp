/*
 * Puts together the questions that a brain is asked about a text: to translate, rewrite, answer,
 * explain or summarize it. The functions keep no state. Each one words a task in the user's
 * language and hands it to question, which adds the standing instructions and picks the lane;
 * translating and rewriting pass through rewriting, which also sizes the answer.
 */
#include "skills/text/text_prompts.h"

#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/text.h"

namespace vebo::TextPrompts {

namespace {

BrainQuestion question(const QString &task, const QString &text) {
    // The text is fenced to set it apart from the task above it. Up to 6000 characters go to the
    // quick lane, from 6001 on to the one for long texts.
    return {.system = localized("Lavori sui testi dell'utente. Rispondi solo con il testo "
                                "risultante, senza Markdown, nella lingua del testo se il compito "
                                "non ne chiede un'altra.",
                                "You edit text for the user. Reply with the resulting text only, "
                                "without Markdown, in the language of the text unless the task "
                                "asks for another."),
            .request = task + '\n' + fenced(text),
            .about = text,
            .lane = characterCount(text) > 6000 ? Lane::longText : Lane::quick};
}

/// The answer is about as long as the text, and needs the room and the time for that.
BrainQuestion rewriting(const QString &task, const QString &text) {
    BrainQuestion asked = question(task, text);
    // A text of size 3000 asks for 1500 tokens, unless the default is higher, and gets 10 s + 15 s
    // in the quick lane. At 20,000 the tokens stop at 8000, and the long lane gives 60 s + 100 s.
    // The default must not exceed 8000, as std::clamp needs its lower bound below the upper one.
    asked.maxTokens = std::clamp(int(text.size() / 2), asked.maxTokens, 8000);
    asked.timeout = (asked.lane == Lane::quick ? 10s : 60s) + text.size() * 5ms;
    return asked;
}

// Begins with a space because it is appended to a finished sentence; without an instruction it
// adds nothing.
QString wish(const std::optional<QString> &instruction) {
    return instruction ? localized(" Indicazione dell'utente: %1.", " The user's wish: %1.")
                             .arg(*instruction)
                       : QString();
}

QString readOffAWindow() {
    return localized(" È stato letto da una finestra: ignora menu, pulsanti ed errori di lettura.",
                     " It was read off a window: ignore menus, buttons and reading errors.");
}

} // namespace

BrainQuestion selection(const SelectionTask &task, const QString &text) {
    switch (task.kind) {
    case SelectionTask::Kind::translate:
        return rewriting(
            task.detail
                ? localized("Traduci il testo in %1.", "Translate the text into %1.")
                      .arg(*task.detail)
                : localized("Traduci il testo in italiano; se è già in italiano, in inglese.",
                            "Translate the text into English; if it is English, into Italian."),
            text);
    // With a wish, the call for more clarity and the same meaning is left out, since the wish may
    // ask for something else.
    case SelectionTask::Kind::rewrite:
        return rewriting(
            task.detail ? localized("Riscrivi il testo.", "Rewrite the text.") + wish(task.detail)
                        : localized("Riscrivi il testo in modo più chiaro, con lo stesso senso.",
                                    "Rewrite the text more clearly, with the same meaning."),
            text);
    case SelectionTask::Kind::reply:
        return question(localized("Scrivi la risposta dell'utente a questo messaggio.",
                                  "Write the user's reply to this message.") +
                            wish(task.detail),
                        text);
    // The task names the language, because the standing instructions would otherwise keep that of
    // the text.
    case SelectionTask::Kind::explain:
        return question(localized("Spiega il testo in breve e con parole semplici, in italiano.",
                                  "Explain the text briefly and in plain words, in English."),
                        text);
    }
    // Reaching this is undefined behaviour, so a new kind needs its own case above.
    Q_UNREACHABLE();
}

BrainQuestion summary(const QString &window, bool isPart) {
    return question(localized("Riassumi il testo in poche frasi, in italiano.",
                              "Summarize the text in a few sentences, in English.") +
                        readOffAWindow() +
                        (isPart ? localized(" È solo la parte visibile: il resto non si conosce.",
                                            " It is only the visible part: the rest isn't known.")
                                : QString()),
                    window);
}

BrainQuestion draftReply(const std::optional<QString> &instruction, const QString &window) {
    BrainQuestion asked = question(
        localized("Scrivi la risposta dell'utente all'ultimo messaggio della conversazione nel "
                  "testo.",
                  "Write the user's reply to the last message of the conversation in the text.") +
            readOffAWindow() + wish(instruction),
        window);
    // Overrides the choice by length: even a window with more than 6000 characters is asked about
    // in the quick lane.
    asked.lane = Lane::quick;
    return asked;
}

} // namespace vebo::TextPrompts
