#include "assistant/requests/follow_up.h"

#include "assistant/questions/open_matters.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/clock.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"
#include "platform/input_watch.h"
#include "voice/voice_controller.h"

namespace vebo {

FollowUp::FollowUp(Clock &clock, AppModel &model, TurnState &turn, OpenMatters &matters,
                   Announcer &announcer, VoiceController &voice, InputWatch &input)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , matters_(matters)
    , announcer_(announcer)
    , voice_(voice)
    , input_(input) {}

void FollowUp::listenAfter(SpeechKind kind) {
    if (kind != SpeechKind::clarification)
        return;
    if (announcer_.speaksAloud() || !voice_.canListen())
        listen();
    else
        reading_.start(listenOnceRead());
}

/// "Listening…" takes the place of a written question.
Task<> FollowUp::listenOnceRead() {
    do
        co_await clock_.pause(1s);
    while (matters_.isQuestionComing());
    co_await clock_.pause(2s);
    listen();
}

bool FollowUp::isToAnswer() const {
    return matters_.hasQuestion() && !model_.stealth().isOn() && !model_.notch().takesTyping() &&
           !voice_.isListening();
}

void FollowUp::listen() {
    if (!isToAnswer())
        return;
    if (voice_.canListen())
        return voice_.listenForAnswer();
    letType();
}

void FollowUp::listenOn() {
    if (!voice_.listenOn())
        letType();
}

Task<> FollowUp::openPage() {
    constexpr milliseconds rest = 1s;
    constexpr milliseconds lately = 20s;
    milliseconds lastKey = clock_.uptime();
    bool isElsewhere = turn_.typedElsewhereAt && lastKey - *turn_.typedElsewhereAt < lately;
    // Keys that come from another computer are posted.
    const auto watching = input_.watch(InputWatch::Posted::yes, [&](UserInput input) {
        if (input.kind != UserInput::Kind::key)
            return;
        lastKey = clock_.uptime();
        isElsewhere = true;
    });
    while (clock_.uptime() - lastKey < rest)
        co_await clock_.pause(100ms);
    if (!isToAnswer())
        co_return;
    if (isElsewhere)
        model_.notch().setLeavesKeyboard(true);
    model_.notch().setReplyPrompt(turn_.lastSpoken);
    model_.notch().open(NotchPage::reply);
}

} // namespace vebo
