#pragma once

namespace vebo {

/// Which models drive: the free ones at first, paid ones while things go wrong.
class DriverLadder {
public:
    enum class Rung { free, paid };
    enum class Event {
        success,    ///< an action changed the screen
        miss,       ///< it failed, or changed nothing
        repeated,   ///< the model asked for the same as before
        unreadable, ///< its reply made no sense, also when it was asked again
    };
    enum class Move { stay, up, down };

    Move record(Event event) {
        if (event == Event::success) {
            misses_ = 0;
            if (rung_ == Rung::free || ++streak_ < 4)
                return Move::stay;
            rung_ = Rung::free;
            streak_ = 0;
            return Move::down;
        }
        streak_ = 0;
        if (event == Event::miss && ++misses_ < 2)
            return Move::stay;
        misses_ = 0;
        if (rung_ == Rung::paid) {
            ++strikes_;
            return Move::stay;
        }
        rung_ = Rung::paid;
        return Move::up;
    }

    Rung rung() const { return rung_; }
    /// How often things went wrong when there was no higher rung.
    int strikes() const { return strikes_; }

private:
    Rung rung_ = Rung::free;
    int misses_ = 0; ///< in a row
    int streak_ = 0; ///< of successes on the paid rung
    int strikes_ = 0;
};

} // namespace vebo
