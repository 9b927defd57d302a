#pragma once

#include <optional>

#include "platform/recording.h"

namespace vebo {

/// Finds the answer in all that is heard after a question: over other people's talk and music it is
/// what stands out for a moment.
class AnswerSound {
public:
    void hear(const AudioBuffer &sound);
    /// Something has stood out, and for a while nothing does.
    bool isOver() const;
    /// What it was, and nothing when all was alike. All that was heard so far is forgotten.
    Recording take();

private:
    struct Part {
        qsizetype first = 0, last = 0;
    };
    std::optional<Part> standingOut() const;

    Recording heard_;
    QList<float> levels_; ///< of its pieces
};

} // namespace vebo
