#pragma once

#include "assistant/brain_turns.h"
#include "screen/guide/screen_guide.h"
#include "skills/timers/timer_skill.h"
#include "voice/voice_controller.h"

namespace vebo {

/// The ways to silence Vebo, each with its own reach.
class StopControl {
public:
    StopControl(AppModel &model, TurnState &turn, BrainTurns &turns, SpeechDesk &speech,
                Speaker &speaker, VoiceController &voice, ScreenGuide &guide, TimerSkill &timers,
                AgentDesk &agents);

    /// Escape: the conversation ends here. Coding jobs and timers go on.
    void stopEverything();
    /// The reply page's buttons.
    void skipReply();
    void stopConversation();

    /// "Stop": the nearest thing that is going on.
    void cancel();
    /// "Stop all jobs"
    void cancelAll();
    /// "I wasn't talking to you"
    void dismiss();
    void setMuted(bool muted);

private:
    void leaveReplyPage();
    void stopGuide();

    AppModel &model_;
    TurnState &turn_;
    BrainTurns &turns_;
    SpeechDesk &speech_;
    Speaker &speaker_;
    VoiceController &voice_;
    ScreenGuide &guide_;
    TimerSkill &timers_;
    AgentDesk &agents_;
};

} // namespace vebo
