/*
 * Checks when PresenceMonitor takes the user for away and which reason it gives for letting the
 * microphone sleep. These are two separate signals: away comes after about 90 seconds without
 * input, sleep after a number of minutes that can be set. A fake Presence supplies the lock, the
 * display and the idle time, and the monitor reads them as the clock moves or when the lock
 * changes.
 */
#include "voice/presence_monitor.h"

#include <gtest/gtest.h>

#include "platform/fake/fake_presence.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

struct PresenceMonitorTest : testing::Test {
    PresenceMonitorTest() {
        QObject::connect(&monitor, &PresenceMonitor::awayChanged,
                         [this](bool isAway) { events += isAway ? "away" : "back"; });
        QObject::connect(&monitor, &PresenceMonitor::reasonChanged,
                         [this](const std::optional<MicSleepReason> &reason) {
                             // The names must stand in the order of the kinds of MicSleepReason,
                             // whose number is the index.
                             events += reason ? names[int(reason->kind)] : "awake";
                             if (reason && reason->minutes)
                                 events.last() += QString(" %1").arg(reason->minutes);
                         });
        monitor.start();
    }

    void setLocked(bool locked) {
        presence.locked = locked;
        Q_EMIT presence.lockChanged();
    }
    /// Time passes without a sign of the user.
    QStringList eventsAfter(milliseconds time) {
        // The idle time grows before the clock moves, so the looks during the advance already see
        // the whole of it.
        presence.idle += time;
        clock.advance(time);
        return takeEvents();
    }
    QStringList takeEvents() { return std::exchange(events, {}); }

    const QStringList names{"asleep", "locked", "dark"};
    ManualClock clock;
    FakePresence &presence = *new FakePresence;
    PresenceMonitor monitor{clock, std::unique_ptr<Presence>(&presence)};
    QStringList events;
};

TEST_F(PresenceMonitorTest, FollowsTheLockAndTheDisplay) {
    presence.dark = true;
    EXPECT_EQ(eventsAfter(2s), (QStringList{"away", "dark"}));
    setLocked(true);
    // The lock takes the place of the dark display as the reason, and a second “away” isn't told.
    // That is why the display may light up unnoticed afterwards.
    EXPECT_EQ(takeEvents(), QStringList{"locked"});
    presence.dark = false;
    EXPECT_EQ(eventsAfter(2s), QStringList());
    setLocked(false);
    EXPECT_EQ(takeEvents(), (QStringList{"back", "awake"}));
}

TEST_F(PresenceMonitorTest, MissesTheUserAfterSomeMinutes) {
    EXPECT_EQ(eventsAfter(88s), QStringList());
    EXPECT_EQ(eventsAfter(2s), QStringList{"away"});
    // 88 s, 2 s and 4 min make five and a half minutes, past the limit of 5.
    EXPECT_EQ(eventsAfter(4min), QStringList{"asleep 5"});
    monitor.setAwayMinutes(10);
    EXPECT_EQ(takeEvents(), QStringList{"awake"});
    // Zero turns this sleep off, but the user still counts as away until there is input again.
    monitor.setAwayMinutes(0);
    EXPECT_EQ(eventsAfter(1h), QStringList());
    presence.idle = 0ms;
    EXPECT_EQ(eventsAfter(2s), QStringList{"back"});
}

TEST_F(PresenceMonitorTest, AVoiceIsASignOfTheUser) {
    EXPECT_EQ(eventsAfter(5min), (QStringList{"away", "asleep 5"}));
    monitor.noteVoice();
    EXPECT_EQ(takeEvents(), (QStringList{"back", "awake"}));
    // The fake's idle time is now over six minutes, yet the count starts from the voice, and 80 s
    // are too few for “away”.
    EXPECT_EQ(eventsAfter(80s), QStringList());
}

TEST_F(PresenceMonitorTest, RingingLiftsTheSleepOfWhoIsAwayButNotALock) {
    eventsAfter(5min);
    monitor.setRinging(true);
    EXPECT_EQ(eventsAfter(6min), QStringList("awake"));
    setLocked(true);
    setLocked(false);
    monitor.setRinging(false);
    // The 5 is the limit that was set, not the 11 minutes that have passed. “back” is missing
    // because ringing ends the sleep but doesn't bring the user back.
    EXPECT_EQ(takeEvents(), QStringList({"locked", "awake", "asleep 5"}));
}

} // namespace
