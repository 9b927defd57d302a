/*
 * Checks when the morning briefing comes and what it tells. The tests move a fake clock and a fake
 * lock screen, then read Vebo's words with heard() and the text given to a brain with asked(). The
 * fixture's constructor sets the weather address and the settings before it restarts the
 * assistant, and adds events to the calendar of the restarted one. Those events lie around Friday,
 * March 6, 2026, so the day a test picks decides which of them belong in the briefing.
 */
#include <gmock/gmock.h>

#include "assistant/tests/online_fixture.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"

using namespace vebo;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

struct BriefingTest : OnlineTest {
    // One answer serves both the search for the city and the forecast. The 11.6 degrees are
    // expected as "12 degrees" below.
    QByteArray weather = R"({
        "results": [{"name": "Rome", "latitude": 41.9, "longitude": 12.5}],
        "current": {"temperature_2m": 11.6, "weather_code": 0},
        "daily": {"time": ["2026-03-06"], "weather_code": [0], "temperature_2m_min": [8],
                  "temperature_2m_max": [15]}})";
    // Reads the member at each request, so a test can change the weather after the server has
    // started.
    HttpServer weatherServer{[this](const QByteArray &, QTcpSocket &connection) {
        connection.write("HTTP/1.1 200 OK\r\nContent-Length: " +
                         QByteArray::number(weather.size()) + "\r\n\r\n" + weather);
    }};

    BriefingTest() {
        qputenv("VEBO_WEATHER", weatherServer.url({}).toEncoded());
        // Settings outlive a test, and a briefing remembered from an earlier one would count
        // against this one.
        Settings::shared().setLastBriefing({});
        Settings::shared().setWeatherCity("Rome");
        restart();
        EXPECT_TRUE(waitUntil([&] { return assistant->services().brains.upper.isAvailable(); }));
        CalendarService &calendar = assistant->services().calendar.service();
        EXPECT_TRUE(runTask(calendar.add({.title = "dentist", .start = on(6, 15, 0)})));
        EXPECT_TRUE(runTask(calendar.add({.title = "concert", .start = on(7, 21, 0)})));
        EXPECT_TRUE(
            runTask(calendar.add({.title = "rent", .isReminder = true, .start = on(4, 9, 0)})));
        EXPECT_TRUE(
            runTask(calendar.add({.title = "milk", .isReminder = true, .start = on(6, 18, 0)})));
        EXPECT_TRUE(
            runTask(calendar.add({.title = "taxes", .isReminder = true, .start = on(20, 9, 0)})));
    }
    ~BriefingTest() override {
        qunsetenv("VEBO_WEATHER");
        Settings::shared().setWeatherCity({});
        Settings::shared().setMorningBriefing(true);
    }

    static QDateTime on(int day, int hour, int minute) { return {{2026, 3, day}, {hour, minute}}; }

    // Setting the field tells nobody, so the signal is sent by hand.
    void setLocked(bool isLocked) {
        presence->locked = isLocked;
        Q_EMIT presence->lockChanged();
    }
    // Locks first, so that the clock moves behind a locked screen and the unlocking falls exactly
    // on the given time.
    void unlock(const QDateTime &time) {
        setLocked(true);
        clock.set(time);
        setLocked(false);
    }
    bool briefsAt(const QDateTime &time) {
        unlock(time);
        return !heard().isEmpty();
    }
};

// The morning runs from 5:00 up to but not including 12:00. At 5:01 the day has had its briefing,
// and the noon without one on the 7th does not spoil the 8th.
TEST_F(BriefingTest, ComesAtTheFirstUnlockOfAMorning) {
    EXPECT_FALSE(briefsAt(on(6, 4, 59)));
    EXPECT_TRUE(briefsAt(on(6, 5, 0)));
    EXPECT_FALSE(briefsAt(on(6, 5, 1)));
    EXPECT_FALSE(briefsAt(on(7, 12, 0)));
    EXPECT_TRUE(briefsAt(on(8, 11, 59)));

    unlock(on(9, 8, 0));
    unlock(on(9, 8, 0));
    EXPECT_EQ(heard(), "All good. Perché no?") << "once";
}

TEST_F(BriefingTest, WaitsForTheAnswerToAQuestion) {
    loseLoggingBrain();
    clock.set(on(6, 8, 0));
    assistant->handleUtterance("why is the sky blue");
    // A briefing is due from here on, but the question is still open, so the brain must not have
    // been told of the dentist yet.
    setLocked(true);
    setLocked(false);
    EXPECT_TRUE(heard().startsWith("All good."));
    EXPECT_THAT(asked(), Not(HasSubstr("dentist")));
    EXPECT_TRUE(waitUntil([&] {
        clock.advance(500ms);
        return !heard().isEmpty();
    }));
    EXPECT_THAT(asked(), HasSubstr("dentist"));
}

TEST_F(BriefingTest, ComesOnWakingButNeverToALockedScreen) {
    clock.set(on(6, 8, 0));
    Q_EMIT presence->woke();
    clock.advance(5s);
    EXPECT_NE(heard(), "");

    clock.sleep(24h);
    Q_EMIT presence->woke();
    // Locks within the five seconds after which the first waking was followed by a briefing.
    setLocked(true);
    clock.advance(5s);
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(model.everyday().briefedToday());
    setLocked(false);
    setLocked(true);
    EXPECT_EQ(heard(), "");
    setLocked(false);
    EXPECT_NE(heard(), "") << "it waited for the user to come back";
}

TEST_F(BriefingTest, DoesNotComeByItselfInStealthModeOrWhenSwitchedOff) {
    model.stealth().setIsOn(true);
    unlock(on(6, 8, 0));
    model.stealth().setIsOn(false);
    Settings::shared().setMorningBriefing(false);
    // Covers both unlocks, as nothing was read out of heard() after the first.
    EXPECT_FALSE(briefsAt(on(6, 8, 1)));
    EXPECT_FALSE(model.everyday().briefedToday());
    EXPECT_NE(answerTo("good morning"), "");
}

TEST_F(BriefingTest, TellsABrainOfTodayAndIsOfferedAgainTomorrow) {
    clock.set(on(6, 8, 0));
    answerTo("briefing");
    EXPECT_THAT(asked(),
                AllOf(HasSubstr("dentist"), HasSubstr("12 degrees"), HasSubstr("milk"),
                      Not(HasSubstr("rent")), Not(HasSubstr("concert")), Not(HasSubstr("taxes"))));
    clock.set(on(6, 23, 58));
    answerTo("briefing");
    EXPECT_TRUE(model.everyday().briefedToday());
    // Exactly midnight: 23:58 and two minutes is the 7th, which has had no briefing.
    clock.advance(2min);
    EXPECT_FALSE(model.everyday().briefedToday());
}

TEST_F(BriefingTest, WithoutABrainThatKeepsNoLogSaysPlainlyWhatItCouldFindOut) {
    losePrivateBrain();
    // Holds neither a city nor a forecast, so the text has no sentence about the weather.
    weather = "{}";
    unlock(on(6, 8, 0));
    EXPECT_EQ(heard(),
              "Good morning. Today is Friday, March 6. You have one event today: dentist "
              "at 15:00. You have one reminder: milk, today at 18:00. There is also one other "
              "reminder still open.");
    EXPECT_EQ(asked(), "");
}

} // namespace
