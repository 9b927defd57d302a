#pragma once

#include "assistant/speech_desk.h"
#include "model/values/route_hints.h"

namespace vebo {

/// Requests that need a language model. There is none yet, and the user is told what is missing.
class BrainTurns {
public:
    explicit BrainTurns(SpeechDesk &speech)
        : speech_(speech) {}

    Task<> think(QString text, RouteHints hints);

private:
    SpeechDesk &speech_;
};

} // namespace vebo
