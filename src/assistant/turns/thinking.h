#pragma once

#include "model/app_model.h"
#include "model/state/voice_state.h"

namespace vebo {

/// The notch shows that a brain works for as long as this exists, or until the answer begins.
class Thinking {
public:
    explicit Thinking(AppModel &model)
        : model_(model) {
        model_.voice().setIsThinking(true);
    }
    Thinking(const Thinking &) = delete;
    Thinking &operator=(const Thinking &) = delete;
    ~Thinking() { model_.voice().setIsThinking(false); }

private:
    AppModel &model_;
};

} // namespace vebo
