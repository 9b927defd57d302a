#pragma once

#include "assistant/voice/turn_state.h"
#include "model/app_model.h"
#include "model/state/voice_state.h"

namespace vebo {

/// The notch shows that a brain works for as long as one of these exists whose answer hasn't begun.
class Thinking {
public:
    Thinking(AppModel &model, TurnState &turn)
        : model_(model)
        , turn_(turn) {
        ++turn_.thinkers;
        model_.voice().setIsThinking(true);
    }
    Thinking(const Thinking &) = delete;
    Thinking &operator=(const Thinking &) = delete;
    ~Thinking() { end(); }

    /// The answer begins.
    void end() {
        if (!std::exchange(hasEnded_, true))
            model_.voice().setIsThinking(--turn_.thinkers > 0);
    }

private:
    AppModel &model_;
    TurnState &turn_;
    bool hasEnded_ = false;
};

} // namespace vebo
