#include "skills/text/text_tasks.h"

#include "base/text.h"
#include "skills/text/front_text.h"
#include "skills/text/result_text.h"
#include "skills/text/text_prompts.h"

namespace vebo {

TextTasks::TextTasks(SkillIO &io, FrontText &front, Brain &brain, ResultText &result)
    : io_(io)
    , front_(front)
    , brain_(brain)
    , result_(result) {
    result_.rewrite = [this](const QString &wish) { return changeLatest(wish); };
}

template <typename T>
bool TextTasks::isThere(const Result<T> &result) {
    if (!result)
        io_.fail(result.error().message);
    return result.has_value();
}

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
    const QString about =
        shown->isPart ? localized("Dalla parte visibile: ", "From the visible part: ") : QString();
    result_.tell(about + answer->text);
}

Task<> TextTasks::draftReply(std::optional<QString> instruction) {
    const auto shown = co_await front_.windowText();
    if (!isThere(shown))
        co_return;
    const auto answer = co_await brain_.ask(TextPrompts::draftReply(instruction, shown->text));
    if (isThere(answer))
        result_.show(answer->text, shown->window);
}

Task<> TextTasks::changeLatest(QString instruction) {
    io_.history().add({History::Kind::request, instruction});
    if (const auto marked = co_await front_.selection(); marked && result_.isOther(*marked))
        co_return co_await selectionTask({SelectionTask::Kind::rewrite, instruction});
    const auto answer = co_await brain_.ask(
        TextPrompts::selection({SelectionTask::Kind::rewrite, instruction}, result_.latest()));
    if (isThere(answer))
        co_await result_.change(answer->text);
}

} // namespace vebo
