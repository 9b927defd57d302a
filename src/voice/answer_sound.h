#pragma once

#include <optional>

#include "platform/recording.h"

namespace vebo {

/// Finds the answer in all that is heard after a question: over other people's talk and music it is
/// what stands out for a moment.
class AnswerSound {
public:
    /// Also before the question, so that it knows how loud the room is. Nothing of what Vebo says.
    void hear(const AudioBuffer &sound);
    /// What is heard from now on may be the answer.
    void expect() { begin_ = heard_.pieces.size(); }
    /// Something has stood out, and for a while nothing does.
    bool isOver() const;
    /// What it was, and nothing when all was alike. The next answer comes later.
    Recording take();

    /// A call was heard just before the last `backlog`, and no pause around it: who means it makes
    /// one.
    bool hasCallInTalk(std::chrono::milliseconds backlog) const;

private:
    struct Part {
        qsizetype first = 0, last = 0;
    };
    std::optional<Part> standingOut() const;

    Recording heard_;
    QList<float> levels_; ///< of its pieces
    qsizetype begin_ = 0;
};

} // namespace vebo
