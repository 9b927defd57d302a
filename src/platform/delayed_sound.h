#pragma once

#include <deque>
#include <optional>

#include "base/clock.h"
#include "platform/audio_buffer.h"

namespace vebo {

/// Pieces of sound, each with its time, that wait until a recogniser has got to them.
class DelayedSound {
public:
    struct Piece {
        AudioBuffer sound;
        milliseconds time;
    };

    const std::deque<Piece> &pieces() const { return pieces_; }

    void push(const AudioBuffer &sound, milliseconds time) {
        pieces_.push_back({sound, time});
        samples_ += sound.size();
    }

    /// The oldest piece, unless it reaches into the `backlog` at the end.
    std::optional<Piece> takeBefore(milliseconds backlog) {
        if (pieces_.empty() || soundLength(samples_ - pieces_.front().sound.size()) < backlog)
            return std::nullopt;
        const Piece piece = pieces_.front();
        pieces_.pop_front();
        samples_ -= piece.sound.size();
        return piece;
    }

    void keepLast(milliseconds length) {
        while (takeBefore(length)) {
        }
    }

private:
    std::deque<Piece> pieces_;
    qsizetype samples_ = 0;
};

} // namespace vebo
