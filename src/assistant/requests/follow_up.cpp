/*
 * Gives the user a way to answer after a line that asks for clarification: by voice if Vebo can
 * listen, else on the reply page. Both ways wait first, for the question to be read or for the
 * keyboard to rest, and check `isToAnswer` again afterwards, since the question may be settled by
 * then.
 */
#include "assistant/requests/follow_up.h"

#include "assistant/services.h"
#include "language/sentences/word_groups.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"

namespace vebo {

void FollowUp::listenAfter(SpeechKind kind) {
    if (kind != SpeechKind::clarification)
        return;
    // A question spoken aloud needs no time for reading, and without listening nothing would cover
    // the written one.
    if (services_.announcer.speaksAloud() || !services_.voice.canListen())
        listen();
    else
        reading_.start(listenOnceRead());
}

/// "Listening…" takes the place of a written question.
Task<> FollowUp::listenOnceRead() {
    // The first pause comes before the first check, so at least three seconds pass: one here and
    // two below.
    do
        co_await services_.clock.pause(1s);
    while (services_.matters.isQuestionComing());
    co_await services_.clock.pause(2s);
    listen();
}

bool FollowUp::isToAnswer() const {
    return services_.matters.hasQuestion() && !services_.model.stealth().isOn() &&
           !services_.voice.isListening();
}

/// Also beside the page to type on, where nothing is typed yet.
void FollowUp::listen() {
    const Notch &notch = services_.model.notch();
    const bool isTyping =
        notch.takesTyping() && !(notch.isOn(NotchPage::reply) && notch.replyDraft().isEmpty());
    if (!isToAnswer() || isTyping)
        return;
    if (services_.voice.canListen())
        services_.voice.listenForAnswer(sentences::waysToAnswer({}));
    else
        letType();
}

void FollowUp::listenOn() {
    if (services_.voice.listenOn())
        return;
    services_.approvals.hearNoAnswer();
    letType();
}

Task<> FollowUp::openPage() {
    constexpr milliseconds rest = 1s;
    constexpr milliseconds lately = 20s;
    // Starts at the present moment, so a full second passes even if no key is pressed. Each key
    // starts that second anew.
    milliseconds lastKey = services_.clock.uptime();
    bool isElsewhere =
        services_.turn.typedElsewhereAt && lastKey - *services_.turn.typedElsewhereAt < lately;
    // Keys that come from another computer are posted.
    const auto watching =
        services_.desktop.inputWatch->watch(InputWatch::Posted::yes, [&](UserInput input) {
            if (input.kind != UserInput::Kind::key)
                return;
            lastKey = services_.clock.uptime();
            isElsewhere = true;
        });
    while (services_.clock.uptime() - lastKey < rest)
        co_await services_.clock.pause(100ms);
    // The question may have been answered, or another page may be taking the typing, since the
    // wait began.
    if (!isToAnswer() || services_.model.notch().takesTyping())
        co_return;
    // Has to be set before the page opens, or it would take the keyboard from the other program.
    if (isElsewhere)
        services_.model.notch().setLeavesKeyboard(true);
    services_.matters.askAgain();
    services_.model.notch().open(NotchPage::reply);
}

} // namespace vebo
