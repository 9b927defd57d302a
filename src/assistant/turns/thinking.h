#pragma once

#include "model/app_model.h"

namespace vebo {

/// The notch shows that a brain works for as long as this exists, or until the answer begins.
class Thinking {
public:
    explicit Thinking(AppModel &model)
        : model_(model) {
        model_.setIsThinking(true);
    }
    Thinking(const Thinking &) = delete;
    Thinking &operator=(const Thinking &) = delete;
    ~Thinking() { model_.setIsThinking(false); }

private:
    AppModel &model_;
};

} // namespace vebo
