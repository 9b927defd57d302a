/*
 * Checks how ChordMonitor turns changes of the modifier keys into the press, release or
 * cancellation of Control+Alt. The tests emit the signals of a KeyWatch by hand and move the
 * clock, and the signals of the monitor end up in one list, which shows their order too.
 */
#include "voice/chord_monitor.h"

#include <gmock/gmock.h>

#include "testing/manual_clock.h"

using namespace vebo;

namespace {

constexpr Qt::KeyboardModifiers chord = Qt::ControlModifier | Qt::AltModifier;

struct ChordMonitorTest : testing::Test {
    ChordMonitorTest() {
        // The inner function copies the pointer to the name, because the parameter is gone by the
        // time a signal arrives.
        const auto log = [this](const char *event) { return [=, this] { events += event; }; };
        QObject::connect(&monitor, &ChordMonitor::pressed, log("pressed"));
        QObject::connect(&monitor, &ChordMonitor::released, log("released"));
        QObject::connect(&monitor, &ChordMonitor::cancelled, log("cancelled"));
        QObject::connect(&monitor, &ChordMonitor::escapePressed, log("escape"));
    }

    void hold(Qt::KeyboardModifiers keys, milliseconds time = 0ms) {
        Q_EMIT watch.modifiersChanged(keys);
        clock.advance(time);
    }
    QStringList takeEvents() { return std::exchange(events, {}); }

    ManualClock clock;
    // The monitor owns the watch; this reference is for emitting its signals. It has to come
    // before the monitor, whose initializer uses it.
    KeyWatch &watch = *new KeyWatch;
    ChordMonitor monitor{clock, std::unique_ptr<KeyWatch>(&watch)};
    QStringList events;
};

TEST_F(ChordMonitorTest, IsPressedOnceHeldForAQuarterOfASecond) {
    hold(Qt::ControlModifier, 1s);
    hold(chord, 200ms);
    hold({}, 1s);
    EXPECT_EQ(takeEvents(), QStringList());

    for (int i = 0; i < 2; ++i) {
        hold(chord, 150ms);
        // The same modifiers reported again must not restart the count: 150 + 100 ms make the full
        // 250.
        hold(chord, 100ms); // Caps Lock, or the other Control key
        EXPECT_TRUE(monitor.isHeld());
        EXPECT_EQ(takeEvents(), QStringList{"pressed"});
        hold(Qt::AltModifier, 1s);
        EXPECT_FALSE(monitor.isHeld());
        EXPECT_EQ(takeEvents(), QStringList{"released"});
    }
}

TEST_F(ChordMonitorTest, OtherModifiersMakeAnotherChord) {
    hold(chord | Qt::ShiftModifier, 1s);
    EXPECT_EQ(takeEvents(), QStringList());
    // Letting go of Shift leaves the plain chord, which counts as a new hold. Adding Meta then
    // ends it as a release.
    hold(chord, 1s);
    hold(chord | Qt::MetaModifier, 1s);
    EXPECT_EQ(takeEvents(), (QStringList{"pressed", "released"}));
}

TEST_F(ChordMonitorTest, AnotherKeyMakesItAShortcut) {
    hold(chord, 200ms);
    Q_EMIT watch.keyPressed(false);
    clock.advance(1s);
    EXPECT_EQ(takeEvents(), QStringList());
    // The chord stays spoiled for as long as it is held; letting go makes the next hold count
    // again.
    hold({});
    hold(chord, 1s);
    // Here the chord was already pressed, so its end is told as cancelled and not as released.
    Q_EMIT watch.keyPressed(true);
    hold({}, 1s);
    EXPECT_EQ(takeEvents(), (QStringList{"pressed", "escape", "cancelled"}));
}

} // namespace
