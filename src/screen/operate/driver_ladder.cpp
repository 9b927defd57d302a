/*
 * Climbs to the paid models after two misses in a row or one worse event, and returns after four
 * successes there in a row.
 */
#include "screen/operate/driver_ladder.h"

namespace vebo {

DriverLadder::Move DriverLadder::record(Event event) {
    if (event == Event::success) {
        misses_ = 0;
        if (rung_ == Rung::free || ++streak_ < 4)
            return Move::stay;
        rung_ = Rung::free;
        streak_ = 0;
        return Move::down;
    }
    // One miss is enough to break the streak.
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

} // namespace vebo
