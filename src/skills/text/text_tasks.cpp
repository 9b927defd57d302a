/*
 * Carries out tasks on the user's texts in three steps: FrontText reads the selection or the
 * window, the brain is asked, and ResultText shows or writes the answer. A failure at reading or
 * asking is told to the user and ends the task, except that changeLatest turns to the latest text
 * when no selection can be read. The constructor closes a circle: later words about a result reach
 * ResultText, which calls back into changeLatest, whose answer goes to ResultText again.
 */
#include "skills/text/text_tasks.h"

#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "skills/text/front_text.h"
#include "skills/text/result_text.h"

namespace vebo {

namespace {

/// What a brain is asked about a text of the user's.
namespace TextPrompts {

// Common to the tasks below. The limits for tokens and time stay at their defaults here; rewriting
// raises them afterwards.
BrainQuestion question(const QString &task, const QString &text) {
    return {.system =
                localized("Lavori sui testi dell'utente. Rispondi solo con tutto il "
                          "testo risultante, senza Markdown, nella lingua del testo se il compito "
                          "non ne chiede un'altra.",
                          "You edit text for the user. Reply with the whole resulting text "
                          "only, without Markdown, in the language of the text unless the task "
                          "asks for another."),
            .request = task + '\n' + fenced(text),
            .about = text,
            .lane = characterCount(text) > 6000 ? Lane::longText : Lane::quick};
}

/// The answer is about as long as the text, and needs the room and the time for that.
BrainQuestion rewriting(const QString &task, const QString &text) {
    BrainQuestion asked = question(task, text);
    // Half the size of the text, but no less than the default and no more than 8000: a size of
    // 4000 gives 2000 tokens, if the default is lower. The time grows by 5 ms per unit, here to 10
    // s + 20 s; a text of 7000 plain letters is in the long lane and gets 60 s + 35 s.
    asked.maxTokens = std::clamp(int(text.size() / 2), asked.maxTokens, 8000);
    asked.timeout = (asked.lane == Lane::quick ? 10s : 60s) + text.size() * 5ms;
    return asked;
}

QString wish(const std::optional<QString> &instruction) {
    return instruction ? localized(" Indicazione dell'utente: %1.", " The user's wish: %1.")
                             .arg(*instruction)
                       : QString();
}

QString readOffAWindow() {
    return localized(" È stato letto da una finestra: ignora menu, pulsanti ed errori di lettura.",
                     " It was read off a window: ignore menus, buttons and reading errors.");
}

BrainQuestion selection(const SelectionTask &task, const QString &text) {
    switch (task.kind) {
    case SelectionTask::Kind::translate:
        // The detail is the target language. Without it, the user's own language is the target,
        // and a text already in that language goes into the other of the two.
        return rewriting(
            task.detail
                ? localized("Traduci il testo in %1.", "Translate the text into %1.")
                      .arg(*task.detail)
                : localized("Traduci il testo in italiano; se è già in italiano, in inglese.",
                            "Translate the text into English; if it is English, into Italian."),
            text);
    case SelectionTask::Kind::rewrite:
        return rewriting(
            task.detail ? localized("Riscrivi il testo.", "Rewrite the text.") + wish(task.detail)
                        : localized("Riscrivi il testo in modo più chiaro, con lo stesso senso.",
                                    "Rewrite the text more clearly, with the same meaning."),
            text);
    case SelectionTask::Kind::reply:
        // The length of a reply doesn't follow from that of the message, so this keeps the default
        // limits.
        return question(localized("Scrivi la risposta dell'utente a questo messaggio.",
                                  "Write the user's reply to this message.") +
                            wish(task.detail),
                        text);
    case SelectionTask::Kind::explain:
        return question(localized("Spiega il testo in breve e con parole semplici, in italiano.",
                                  "Explain the text briefly and in plain words, in English."),
                        text);
    }
    Q_UNREACHABLE();
}

/// Of a part, the model learns that there is more.
BrainQuestion summary(const QString &window, bool isPart) {
    // If only a part was read, the brain is told so, lest it take the end of the visible text for
    // the end of the whole.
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
    asked.lane = Lane::quick;
    return asked;
}

} // namespace TextPrompts

} // namespace

TextTasks::TextTasks(SkillIO &io, FrontText &front, Brain &brain, ResultText &result)
    : io_(io)
    , front_(front)
    , brain_(brain)
    , result_(result) {
    // The lambda holds this object's address, so the object must neither move nor go away while
    // ResultText may still call it.
    result_.rewrite = [this](const QString &wish) { return changeLatest(wish); };
}

// Tells the user of a failure, so callers just leave when it returns false and needn't report it
// again.
template <typename T>
bool TextTasks::isThere(const Result<T> &result) {
    if (!result)
        io_.fail(result.error().message);
    return result.has_value();
}

// Refuses a selection that cutForABrain would shorten, before anything is asked. The passage read
// here is kept through the wait for the answer, so a new version is offered for the text and
// window that the question was about.
Task<> TextTasks::selectionTask(SelectionTask task) {
    const auto marked = co_await front_.selection();
    if (!isThere(marked))
        co_return;
    // The work on a part of it would replace all of it.
    if (FrontText::cutForABrain(marked->text).size() < marked->text.size())
        co_return io_.fail(
            localized("La selezione è troppo lunga: arrivo fino a %1 caratteri.",
                      "The selection is too long: I can take up to %1 characters.")
                .arg(localeOf(userLanguage()).toString(FrontText::mostThatABrainReads)));
    const auto answer = co_await brain_.ask(TextPrompts::selection(task, marked->text));
    if (!isThere(answer))
        co_return;
    // An explanation or a reply must not take the place of the text that it is about.
    if (task.kind == SelectionTask::Kind::explain)
        result_.tell(answer->text);
    else if (task.kind == SelectionTask::Kind::reply)
        result_.show(answer->text);
    else
        result_.show(answer->text, *marked);
}

Task<> TextTasks::summarizeFront() {
    const auto shown = co_await front_.windowText();
    if (!isThere(shown))
        co_return;
    const auto answer = co_await brain_.ask(TextPrompts::summary(shown->text, shown->isPart));
    if (!isThere(answer))
        co_return;
    // The user hears the same limit that the brain was given, since the summary itself may not
    // mention it.
    const QString about =
        shown->isPart ? localized("Dalla parte visibile: ", "From the visible part: ") : QString();
    result_.tell(about + answer->text);
}

Task<> TextTasks::draftReply(std::optional<QString> instruction) {
    const auto shown = co_await front_.windowText();
    if (!isThere(shown))
        co_return;
    const auto answer = co_await brain_.ask(TextPrompts::draftReply(instruction, shown->text));
    // The window goes along without a marked text, so the reply can be written there but replaces
    // nothing that was read.
    if (isThere(answer))
        result_.show(answer->text, shown->window);
}

Task<> TextTasks::changeLatest(QString instruction) {
    // Has to come before the change: ResultText::change looks up the newest request to see whether
    // the wish is for the pieces written earlier too.
    io_.history().add({History::Kind::request, instruction});
    // Something newly marked is what the user means, and is rewritten as a selection of its own.
    // If nothing can be read, or the marked text is the latest one, its original or what was
    // marked when it was written, the wish is for the latest text.
    if (const auto marked = co_await front_.selection(); marked && result_.isOther(*marked))
        co_return co_await selectionTask({SelectionTask::Kind::rewrite, instruction});
    const auto answer = co_await brain_.ask(
        TextPrompts::selection({SelectionTask::Kind::rewrite, instruction}, result_.latest()));
    // Replaces the text where it stands, in the program or on the page, and notes the undo.
    if (isThere(answer))
        co_await result_.change(answer->text);
}

} // namespace vebo
