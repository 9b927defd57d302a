/*
 * Sets, changes, finds, rings and cancels timers and alarms, and checks the sentences spoken about
 * them. A request goes to the skill as a deed, the skill puts the running timers into the model in
 * the order in which they ring and saves them to a file, and the tests read the model, the speech
 * and the notices. Time comes from a manual clock that can be advanced, slept through or set, so
 * hours pass at once. Requests and deeds also go into the history, which follow-up words and undo
 * depend on. Expected days and hours count from Thursday at noon unless a test sets the clock
 * itself.
 */
#include "skills/timers/timer_skill.h"

#include <QFile>

#include "base/vebo_files.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_presence.h"
#include "skills/notices.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;
using TimerDeed =
    std::variant<deed::Timer, deed::Alarm, deed::ChangeTimer, deed::CancelTimer, deed::TimerStatus>;

namespace {

QString file() {
    return VeboFiles::path("timers.json");
}

class Timers : public ::testing::Test {
protected:
    Timers() {
        // The file goes before the skill starts, because starting loads what an earlier test
        // saved.
        QFile::remove(file());
        Settings::shared().setLocaleID("en-US");
        start();
    }

    /// Vebo starts, again.
    void start() {
        // Emplacing destroys a running skill before it builds the next one, so two never share the
        // file. The callback counts the rings instead of making a sound.
        skill.emplace(io, pet, notices, *desktop.volume, [this] { ++rings; });
        skill->start();
    }
    /// What is said about a request.
    QString say(const TimerDeed &request) {
        // What was said earlier is dropped, so the result holds the answer to this request alone.
        io.spoken.clear();
        io.history().add({History::Kind::request, "set it"});
        if (std::holds_alternative<deed::TimerStatus>(request))
            return skill->status().answer.value();
        std::visit(
            [this]<typename Case>(const Case &deed) {
                // The visitor is compiled for each kind of deed, and the one without fields, the
                // status, has no overload to perform. It was answered above.
                if constexpr (!std::is_empty_v<Case>)
                    skill->perform(deed, Announce::yes);
            },
            request);
        // What is shown must be what is said, for each request that passes through here.
        EXPECT_EQ(io.toast(), io.spoken.join('|'));
        return io.spoken.join('|');
    }
    QStringList labels() {
        QStringList all;
        for (const VeboTimer &timer : io.model().everyday().timers())
            all += timer.label.value_or("-");
        return all;
    }

    /// Says what goes on from something.
    void follow(const QString &words) {
        // Words that don't go on from anything give no task, and then nothing is run. Tests use
        // this to show that a sentence changed nothing.
        if (auto meant = io.history().goOn(words))
            runTask(*std::move(meant));
    }

    /// What stays on the closed notch.
    QStringList shownNotices() {
        QStringList all;
        for (const Toast &notice : io.model().notch().notices())
            all += notice.text;
        return all;
    }

    ManualClock clock; // Thursday, at noon
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    FakePresence presence;
    Notices notices{io, presence};
    PetSignals pet;
    int rings = 0;
    // An optional, so that a test can end the skill, let time pass without it and start it again.
    // It comes last because it refers to members above.
    std::optional<TimerSkill> skill;
};

TEST_F(Timers, SaysWhatItDoes) {
    // The cases form one story and share their timers, so their order counts. 5430 seconds are 1
    // hour, 30 minutes and 30 seconds when set, but the status rounds them to 1 hour and 31
    // minutes. At noon 7:05 has passed and means tomorrow, while 17:05 is today. The last case
    // cancels what is left, so the second language starts from nothing.
    struct {
        TimerDeed request;
        const char *italian, *english;
    } const cases[] = {
        {deed::TimerStatus{}, "Nessun timer attivo.", "No timers running."},
        {deed::CancelTimer{}, "Nessun timer attivo.", "No timers running."},
        {deed::Timer{60}, "Timer di 1 minuto avviato.", "Timer set for 1 minute."},
        {deed::TimerStatus{}, "Manca 1 minuto.", "1 minute left."},
        {deed::Timer{5430, "pasta"},
         "Timer di 1 ora, 30 minuti e 30 secondi avviato: pasta; anche uno tra 1 minuto.",
         "Timer set for 1 hour, 30 minutes and 30 seconds: pasta; also one in 1 minute."},
        {deed::Alarm{17, 5}, "Sveglia alle 17:05.", "Alarm set for 17:05."},
        {deed::Alarm{7, 5, "corsa"},
         "Sveglia domani alle 7:05 di mattina: corsa; anche oggi alle 17:05.",
         "Alarm set for tomorrow at 7:05 in the morning: corsa; also today at 17:05."},
        {deed::CancelTimer{true, "corsa"},
         "Annullato: la sveglia «corsa» di domani alle 7:05; resta oggi alle 17:05.",
         "Cancelled: the alarm “corsa” for tomorrow at 7:05; still set: today at 17:05."},
        {deed::CancelTimer{true}, "Annullato: la sveglia di oggi alle 17:05.",
         "Cancelled: the alarm for today at 17:05."},
        {deed::TimerStatus{}, "Manca 1 minuto. Mancano 1 ora e 31 minuti: pasta.",
         "1 minute left. 1 hour and 31 minutes left: pasta."},
        {deed::CancelTimer{}, "Annullato: il timer di 1 minuto e il timer «pasta».",
         "Cancelled: the timer for 1 minute and the timer “pasta”."},
        {deed::Alarm{7, 5, {}, "ogni giorno"},
         "Sveglia domani alle 7:05 di mattina. Non si ripete.",
         "Alarm set for tomorrow at 7:05 in the morning. It doesn't repeat."},
        {deed::CancelTimer{}, "Annullato: la sveglia di domani alle 7:05.",
         "Cancelled: the alarm for tomorrow at 7:05."},
    };
    for (const bool italian : {true, false}) {
        Settings::shared().setLocaleID(italian ? "it-IT" : "en-US");
        for (const auto &[request, inItalian, inEnglish] : cases) {
            const QString expected = QString::fromUtf8(italian ? inItalian : inEnglish);
            EXPECT_EQ(say(request), expected);
        }
    }
}

TEST_F(Timers, CanBeChangedWhileTheyRun) {
    say(deed::Timer{1200, "tea"});
    say(deed::Timer{600, "pasta"});
    clock.advance(5min);
    const QString others = "; also pasta in 5 minutes.";
    // Tea has 15 of its 20 minutes left. With the flag true the seconds are added to that: 15 less
    // 5 is 10. With false they are the whole length, counted from the start: 30 less the 5 gone is
    // 25.
    EXPECT_EQ(say(deed::ChangeTimer{-300, true, "the tea timer"}), "10 minutes left: tea" + others);
    EXPECT_EQ(say(deed::ChangeTimer{1800, false, "tea"}), "25 minutes left: tea" + others);
    EXPECT_EQ(say(deed::ChangeTimer{60, true}), "26 minutes left: tea" + others) << "spoken of";
    // Five minutes have gone, more than the new length of two, so the two minutes count from now.
    // That puts pasta before tea in the list.
    say(deed::ChangeTimer{120, false, "pasta"});
    EXPECT_EQ(labels(), QStringList({"pasta", "tea"}));
    // Two minutes less five would lie in the past, so one second is left. The undo brings back the
    // two minutes.
    EXPECT_EQ(say(deed::ChangeTimer{-300, true, "pasta"}),
              "Timer set for 1 second: pasta; also tea in 26 minutes.");
    EXPECT_TRUE(runTask(io.history().takeUndo(io.history().last(History::Kind::deed))()));
    EXPECT_EQ(say(deed::TimerStatus{}), "2 minutes left: pasta. 26 minutes left: tea.");
}

TEST_F(Timers, LeaveSayingItToTheBrainThatAsked) {
    skill->perform(deed::Timer{240}, Announce::no);
    // Setting the timer was not announced, as the caller speaks. The status likewise returns its
    // words without saying them.
    EXPECT_EQ(skill->status(), (DeedOutcome{"4 minutes left.", "4 minutes left."}));
    EXPECT_TRUE(io.spoken.isEmpty());
}

TEST_F(Timers, RingUntilSilenced) {
    QList<PetEventKind> events;
    QObject::connect(&pet, &PetSignals::sent, [&](const PetEvent &event) { events += event.kind; });
    skill->perform(deed::Timer{600, "pasta"}, Announce::no);
    clock.advance(599s);
    EXPECT_EQ(rings, 0);
    clock.advance(1s);
    EXPECT_EQ(shownNotices(), QStringList("Time's up: pasta."));
    EXPECT_EQ(io.spoken, QStringList("Time's up: pasta."));
    EXPECT_EQ(events, QList{PetEventKind::timer});
    EXPECT_TRUE(io.model().everyday().timers().isEmpty());
    // It rings at once and then every three seconds: at 0, 3 and 6, which makes three.
    clock.advance(6s);
    EXPECT_EQ(rings, 3);
    EXPECT_TRUE(io.model().everyday().alarmRinging());

    EXPECT_TRUE(skill->silence());
    EXPECT_FALSE(io.model().everyday().alarmRinging());
    EXPECT_EQ(shownNotices(), QStringList());
    // The result tells whether there was something to silence. Asked a second time, there is
    // nothing.
    EXPECT_FALSE(skill->silence());
    clock.advance(1min);
    EXPECT_EQ(rings, 3);
}

TEST_F(Timers, RingForTenMinutesAndOnlyWhenNobodyTalks) {
    skill->perform(deed::Timer{1}, Announce::no);
    io.model().voice().setIsListening(true);
    clock.advance(1min);
    EXPECT_EQ(rings, 0);
    io.model().voice().setIsListening(false);
    io.model().stealth().setIsOn(true);
    clock.advance(1min);
    EXPECT_EQ(rings, 0);
    io.model().stealth().setIsOn(false);
    clock.advance(1h);
    // Ringing ends by itself ten minutes after the timer is up. The minute of listening and the
    // minute of stealth count towards that although no ring is heard, so 8 minutes at 20 rings
    // each remain. The tolerance of 2 covers the edges.
    EXPECT_NEAR(rings, 8 * 20, 2);
    EXPECT_FALSE(io.model().everyday().alarmRinging());
}

TEST_F(Timers, AreSilencedByATapOnTheNotch) {
    skill->perform(deed::Timer{1, "pasta"}, Announce::no);
    skill->perform(deed::Timer{2, "rice"}, Announce::no);
    clock.advance(30s);
    // The second timer joins the notice of the first instead of replacing it, and one tap then
    // silences both.
    EXPECT_EQ(shownNotices(), QStringList("Time's up: pasta. Time's up: rice."));
    io.model().notch().tapNotch();
    EXPECT_FALSE(io.model().everyday().alarmRinging());
    EXPECT_EQ(shownNotices(), QStringList());
    EXPECT_EQ(io.toast(), "Time's up: pasta. Time's up: rice.") << "whoever tapped it away unread";
}

TEST_F(Timers, LeaveAWordWhenNobodyHeardThem) {
    skill->perform(deed::Timer{60, "pasta"}, Announce::no);
    io.model().voice().setUserAway(true);
    presence.idle = 1h;
    clock.advance(30min);
    EXPECT_FALSE(io.model().everyday().alarmRinging());
    // When the ten minutes are over unheard, the notice changes from "Time's up" to the time at
    // which it was: noon and 60 seconds is 12:01.
    EXPECT_EQ(shownNotices(), QStringList("The timer was up at 12:01: pasta."));
    io.spoken.clear();
    io.model().voice().setUserAway(false);
    // Both signs of absence end here, the voice state and the idle time. The message is then
    // spoken again, and the notice goes a little later.
    presence.idle = 0ms;
    clock.advance(1s);
    EXPECT_EQ(io.spoken, QStringList("The timer was up at 12:01: pasta."));
    clock.advance(10s);
    EXPECT_EQ(shownNotices(), QStringList()) << "seen by now";
}

TEST_F(Timers, SwitchTheSoundOnForAlarms) {
    desktop.isMuted = true;
    // The sound is off, so the reply to a timer says so. That warning is why the timer may later
    // stay mute.
    EXPECT_EQ(say(deed::Timer{60}), "Timer set for 1 minute. The sound is off.");
    clock.advance(1min);
    EXPECT_TRUE(desktop.isMuted) << "a timer's user has been told";
    skill->silence();

    skill->perform(deed::Alarm{12, 10}, Announce::no);
    clock.advance(9min);
    // An alarm switches the sound on when it rings, and silencing it puts the mute back.
    EXPECT_FALSE(desktop.isMuted);
    skill->silence();
    EXPECT_TRUE(desktop.isMuted);

    skill->perform(deed::Alarm{12, 20}, Announce::no);
    clock.advance(10min);
    // The user mutes while the alarm is ringing. The next rings must not undo that, so it is
    // checked again a minute later.
    desktop.isMuted = true; // by the user
    clock.advance(1min);
    EXPECT_TRUE(desktop.isMuted);
    skill->silence();

    io.model().stealth().setIsOn(true);
    skill->perform(deed::Alarm{12, 30}, Announce::no);
    // In stealth an alarm leaves the sound off even though its time has come.
    clock.advance(10min);
    EXPECT_TRUE(desktop.isMuted);
}

TEST_F(Timers, WakeAloudAfterSoManyHours) {
    desktop.isMuted = true;
    // Eight hours after noon is 20:00. Being meant to wake makes it an alarm in its wording, and
    // it switches the sound on although it was given as a number of seconds.
    EXPECT_EQ(say(deed::Timer{.seconds = 8 * 3600, .isToWake = true}), "Alarm set for 20:00.");
    io.spoken.clear();
    clock.advance(8h);
    EXPECT_FALSE(desktop.isMuted);
    EXPECT_EQ(io.spoken, QStringList("Time's up: it's 20:00."));
}

TEST_F(Timers, RingAgainForWhoeverSleepsOn) {
    const auto goOn = [this](const char *words) {
        follow(words);
        return io.spoken.last();
    };
    desktop.isMuted = true;
    skill->perform(deed::Alarm{12, 10, "gym"}, Announce::no);
    clock.advance(10min);
    // Enters the alarm's sentence into the history as the last thing said, so that "snooze" has
    // something to go on from.
    io.history().addSpeech(io.spoken.last(), std::nullopt);
    EXPECT_EQ(goOn("snooze"), "Okay, again in 5 minutes.");
    EXPECT_FALSE(io.model().everyday().alarmRinging());
    // The snoozed alarm rings at 12:15, and its sentence names that time, not the 12:10 it was set
    // for.
    clock.advance(5min);
    EXPECT_EQ(io.spoken.last(), "Time's up: it's 12:15: gym.");
    EXPECT_FALSE(desktop.isMuted) << "it is still an alarm";
    skill->silence();
    EXPECT_EQ(goOn("ten more minutes"), "Okay, again in 10 minutes.")
        << "also when it has just rung";
    EXPECT_EQ(labels(), QStringList("gym"));

    say(deed::Timer{600, "pasta"});
    clock.advance(4min);
    // Pasta was set for 10 minutes and 4 have passed, so 6 are left and 5 more make 11. The
    // running timer wins over the alarm that was snoozed before it.
    EXPECT_EQ(goOn("five more minutes"), "11 minutes left: pasta.") << "which runs";
    EXPECT_FALSE(io.history().goOn("why"));
}

TEST_F(Timers, TheSameAlarmTwiceIsOne) {
    // The second alarm at 17:05 has no name and falls together with the first, which keeps "gym".
    // A different name at the same time makes an alarm of its own.
    for (const auto &label : {std::optional<QString>("gym"), std::optional<QString>()})
        EXPECT_EQ(say(deed::Alarm{17, 5, label}), "Alarm set for 17:05: gym.");
    EXPECT_EQ(labels(), QStringList("gym"));
    say(deed::Alarm{17, 5, "train"});
    EXPECT_EQ(labels(), (QStringList{"gym", "train"}));
}

TEST_F(Timers, AskAtNightWhichDayTomorrowIs) {
    // Twenty minutes after midnight, "tomorrow" may mean the morning ahead or the day after. The
    // nearer one is set at once, so an alarm exists even if no answer comes, and the answer may
    // then move it to Friday.
    const QDateTime thursday = QDateTime::fromString("2026-03-05T07:00:00", Qt::ISODate);
    struct {
        const char *text;
        Intent answer = intent::None();
        QDateTime rings;
    } const cases[] = {
        {"friday", intent::None(), thursday.addDays(1)},
        {"yes", intent::Approve(), thursday.addDays(1)},
        {"no", intent::Deny(), thursday},
        {"today", intent::None(), thursday},
    };
    for (const auto &[text, answer, rings] : cases) {
        clock.set(QDateTime::fromString("2026-03-05T00:20:00", Qt::ISODate));
        skill->perform(deed::Alarm{7, 0, {}, "tomorrow"}, Announce::no);
        EXPECT_EQ(io.spoken.last(),
                  "Alarm set for today, Thursday, at 7:00. Or did you mean Friday?");
        EXPECT_EQ(io.model().everyday().timers().first().fireDate, thursday);
        io.matter->take({.text = text, .answer = answer, .place = UserWords::Place::last});
        // An answer moves the alarm that is there. If it added another, both mornings would ring.
        EXPECT_EQ(io.model().everyday().timers().size(), 1);
        EXPECT_EQ(io.model().everyday().timers().first().fireDate, rings) << text;
        // Leaves no alarm behind for the next case.
        skill->perform(deed::CancelTimer{}, Announce::no);
    }
}

TEST_F(Timers, CancelOnlyWhatIsMeant) {
    for (const char *label : {"pasta", "call Marco", "laundry"})
        skill->perform(deed::Timer{600, label}, Announce::no);
    skill->perform(deed::Alarm{7, 0, "gym"}, Announce::no);
    // A name that fits nothing cancels nothing, although three timers are running. The reply lists
    // what there is to choose from.
    EXPECT_EQ(say(deed::CancelTimer{false, "the cake"}),
              "I can't find that one. 10 minutes left: pasta. 10 minutes left: call Marco. "
              "10 minutes left: laundry. Alarm set for tomorrow at 7:00 in the morning: gym.");
    // Part of a name is enough and capitals don't matter: "marco" finds "call Marco".
    say(deed::CancelTimer{{}, "marco"});
    EXPECT_EQ(labels(), (QStringList{"pasta", "laundry", "gym"}));
    skill->cancel(io.model().everyday().timers()[0].id);
    EXPECT_EQ(labels(), (QStringList{"laundry", "gym"}));

    clock.advance(10min);
    EXPECT_TRUE(io.model().everyday().alarmRinging());
    // Without a name the ringing timer is meant, so the gym alarm stays set.
    EXPECT_EQ(say(deed::CancelTimer{}), "Cancelled: the timer “laundry”.") << "the one that rings";
    EXPECT_FALSE(io.model().everyday().alarmRinging());
    EXPECT_EQ(labels(), QStringList("gym"));
}

TEST_F(Timers, AreFoundByTheCallAndThenByTheWordsOfItsRequest) {
    say(deed::Alarm{6, 45, "school", "tomorrow"});
    say(deed::Alarm{10, 0, "brunch", "sunday"});
    say(deed::Timer{600, "eggs"});
    say(deed::Timer{1200, "bread"});
    // Turns a find into names: the labels of the timers whose identifiers were found, in the order
    // of the model's list. When nothing was settled, the last spoken sentence comes back, which is
    // how the question about two alarms is checked.
    const auto find = [this](const auto &call, const char *said) {
        const auto meant = skill->find(call, said);
        QStringList names;
        for (const VeboTimer &one : io.model().everyday().timers())
            if (meant && meant->found.identifiers.contains(QString::number(one.id)))
                names += *one.label;
        return meant ? names.join(' ') : io.spoken.last();
    };
    const deed::CancelTimer cancel;
    const deed::ChangeTimer more{600, true};
    const deed::ChangeAlarm at715{{7, 15}};
    // A name or date in the call decides first, so brunch on March 8 is found although the words
    // speak of tomorrow. Without one, the words decide by label, day, order or exception. With two
    // alarms and no hint the user is asked. In the last case the date is the new day and not a
    // description of the alarm, so school is found and not Sunday's brunch.
    const std::tuple<std::variant<deed::CancelTimer, deed::ChangeTimer, deed::ChangeAlarm>,
                     const char *, const char *>
        cases[] = {
            {deed::CancelTimer{{}, "eggs"}, "the bread is ready", "eggs"},
            {deed::CancelTimer{{}, "2026-03-08"}, "am I free tomorrow", "brunch"},
            {cancel, "the eggs are ready", "eggs"},
            {cancel, "don't wake me on sunday", "brunch"},
            {cancel, "lose the first timer", "eggs"},
            {cancel, "lose the timer", "bread"}, // which was set last
            {cancel, "lose both", "eggs bread"},
            {cancel, "lose all timers except the eggs", "bread"},
            {cancel, "lose everything but the bread timer", "eggs"},
            {cancel, "lose the timers except the eggs", "bread"},
            {cancel, "I'm late, but lose the eggs timer", "eggs"},
            {cancel, "lose every alarm but the one on sunday", "school"},
            {cancel, "lose the timers and the alarms", "eggs bread school brunch"},
            {cancel, "lose the alarm",
             "Which one shall I cancel: school tomorrow at 6:45; or brunch Sunday, March 8 at "
             "10:00?"},
            {more, "the eggs are still soft", "eggs"},
            {more, "the alarm can ring later tomorrow", "school"},
            {at715, "half an hour later will do", "school"},
            {at715, "a quarter past seven on sunday", "brunch"},
            {deed::ChangeAlarm{{7, 15}, "2026-03-08", "school"}, "and on sunday", "school"},
        };
    for (const auto &[wish, said, found] : cases) {
        const auto findIt = [&, words = said](const auto &call) { return find(call, words); };
        EXPECT_EQ(std::visit(findIt, wish), found) << said;
    }
}

TEST_F(Timers, WhatWasFoundIsMeantWhateverComesNext) {
    say(deed::Timer{600, "eggs"});
    // The found deed keeps the timer's identity rather than its name. It still means the first
    // eggs after their length has changed and a second timer of that name was set. Performed
    // again, it reports that the timer is gone and leaves the namesake alone.
    const auto eggs = skill->find(deed::CancelTimer{{}, "eggs"}, {});
    say(deed::ChangeTimer{1200, false, "eggs"});
    say(deed::Timer{300, "eggs"});
    EXPECT_EQ(say(*eggs), "Cancelled: the timer “eggs”; still set: eggs in 5 minutes.");
    EXPECT_EQ(say(*eggs), "It's gone already.");
    EXPECT_EQ(labels(), QStringList("eggs"));
}

TEST_F(Timers, AnAlarmIsMovedFromItsOwnHour) {
    say(deed::Alarm{7, 0});
    // The seconds are added to the hour the alarm is set for and not to the present time: 7:00 and
    // half an hour is 7:30, and an hour less is 6:30.
    EXPECT_EQ(say(deed::ChangeTimer{1800, true}), "Alarm set for tomorrow at 7:30 in the morning.");
    EXPECT_EQ(say(deed::ChangeTimer{-3600, true}),
              "Alarm set for tomorrow at 6:30 in the morning.");
}

TEST_F(Timers, MoreTimeIsForWhatHasJustRung) {
    say(deed::Timer{600, "pasta"});
    say(deed::Timer{3600, "cake"});
    const deed::ChangeTimer more{300, true};
    clock.advance(10min);
    // Pasta has just rung, so it gets the five minutes, although cake is still running. Cake has
    // 50 of its 60 minutes left.
    EXPECT_EQ(say(more), "Okay, again in 5 minutes; also cake in 50 minutes.");
    EXPECT_EQ(labels(), QStringList({"pasta", "cake"}));
    clock.advance(10min);
    skill->silence();
    // Cake has run for 20 minutes: 40 left and 5 more are 45. It is now the timer last spoken of,
    // so three minutes later the unnamed request is for it too: 42 and 5 are 47.
    EXPECT_EQ(say(deed::ChangeTimer{300, true, "cake"}), "45 minutes left: cake.");
    clock.advance(3min);
    EXPECT_EQ(say(more), "47 minutes left: cake.") << "nobody means the pasta any more";
}

TEST_F(Timers, AlarmsAreForTheNextTimeTheClockShowsIt) {
    // A time that has passed by half a minute means the next day, and one that is a second away
    // still means today. 2:30 is skipped on the night the clocks go forward, so that alarm rings
    // at 3:30. The last case crosses into a new year.
    struct {
        const char *now;
        int hour, minute;
        const char *rings;
    } const cases[] = {
        {"2026-03-05T06:59:59", 7, 0, "2026-03-05T07:00:00"},
        {"2026-03-05T07:00:30", 7, 0, "2026-03-06T07:00:00"},
        {"2026-03-28T23:00:00", 2, 30, "2026-03-29T03:30:00"}, // summer time begins at 2:00
        {"2026-12-31T23:00:00", 0, 15, "2027-01-01T00:15:00"},
    };
    // Fixes the time zone by its rules, so that the night of the change is the same on each
    // machine. It has to be set before the dates are read as local time.
    qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
    for (const auto &[now, hour, minute, rings] : cases) {
        clock.set(QDateTime::fromString(now, Qt::ISODate));
        skill->perform(deed::Alarm{hour, minute}, Announce::no);
        // The expected times ascend from case to case, so the last in the list is the alarm just
        // set.
        EXPECT_EQ(io.model().everyday().timers().last().fireDate,
                  QDateTime::fromString(rings, Qt::ISODate));
    }
}

TEST_F(Timers, RingOnTheNextOfTheDaysThatAreNamed) {
    // At noon on Thursday, "thursday" at 9 has passed and means a week later, while "every day" at
    // 14 still means today. For several days the first that fits counts: "weekdays" at 9 is
    // Friday, and the weekend begins on Saturday.
    struct {
        const char *day;
        int hour;
        const char *rings;
    } const cases[] = {
        {"tomorrow", 14, "2026-03-06T14:00:00"},
        {"thursday", 9, "2026-03-12T09:00:00"},
        {"every day", 14, "2026-03-05T14:00:00"},
        {"ogni lunedi", 7, "2026-03-09T07:00:00"},
        {"weekdays", 9, "2026-03-06T09:00:00"},
        {"nei fine settimana", 9, "2026-03-07T09:00:00"},
        {"monday to wednesday", 9, "2026-03-09T09:00:00"},
    };
    for (const auto &[day, hour, rings] : cases) {
        skill->perform(deed::Alarm{hour, 0, {}, day}, Announce::no);
        // The list is ordered by time, so the newest alarm is found by its highest identifier.
        EXPECT_EQ(std::ranges::max(io.model().everyday().timers(), {}, &VeboTimer::id).fireDate,
                  QDateTime::fromString(rings, Qt::ISODate))
            << day;
    }
}

TEST_F(Timers, TellWhichHourTheyTake) {
    // A 3 asked for at 14:39 could have meant the afternoon, so the reply adds the day and "in the
    // morning". In the evening a 7 needs no such words, though it too is on the next day.
    struct {
        const char *now;
        int hour;
        const char *said;
    } const cases[] = {
        {"2026-03-05T14:39:00", 3, "Alarm set for tomorrow at 3:00 in the morning."},
        {"2026-03-05T14:39:00", 15, "Alarm set for 15:00."},
        {"2026-03-05T22:00:00", 7, "Alarm set for 7:00."},
    };
    for (const auto &[now, hour, said] : cases) {
        clock.set(QDateTime::fromString(now, Qt::ISODate));
        EXPECT_EQ(say(deed::Alarm{hour, 0}), said);
        // With another alarm still set, the next reply would go on with "also".
        skill->perform(deed::CancelTimer{}, Announce::no);
    }
}

TEST_F(Timers, AreDueAlthoughTheComputerSlept) {
    skill->perform(deed::Timer{600}, Announce::no);
    skill->perform(deed::Alarm{12, 20}, Announce::no);
    clock.advance(1min);
    // Both times pass during the sleep: the timer was due at 12:10, the alarm at 12:20, and it is
    // 12:26 when the computer wakes. The alarm's sentence tells that it comes late.
    clock.sleep(25min);
    clock.advance(5s);
    EXPECT_EQ(io.spoken, (QStringList{"Time's up.", "That was your alarm for 12:20."}));
}

TEST_F(Timers, RunOnWhenSomebodySetsTheClock) {
    skill->perform(deed::Timer{600, "tea"}, Announce::no);
    skill->perform(deed::Alarm{12, 20, "lunch"}, Announce::no);
    // A timer measures the time that passes, an alarm the time the clock shows. Set back to 11:00,
    // tea still ends after its 600 seconds, while lunch waits.
    clock.set(clock.now().addSecs(-3600));
    clock.advance(599s);
    EXPECT_EQ(labels(), (QStringList{"tea", "lunch"}));
    clock.advance(1s);
    EXPECT_EQ(labels(), QStringList("lunch"));
    // It is 11:10 by the clock, and an hour and ten minutes more make 12:20, when lunch is due.
    clock.set(clock.now().addSecs(3600 + 600));
    clock.advance(5s);
    EXPECT_TRUE(labels().isEmpty());
}

TEST_F(Timers, SurviveARestart) {
    skill->perform(deed::Timer{600, "tea"}, Announce::no);
    skill->perform(deed::Alarm{12, 10}, Announce::no);
    skill->perform(deed::Alarm{18, 0, "train"}, Announce::no);
    const auto before = io.model().everyday().timers();
    skill.reset();
    // The skill is gone while the time passes, so what is there afterwards comes from the file.
    // The timers must come back with the same ends and not start anew.
    clock.sleep(5min);
    start();
    EXPECT_EQ(io.model().everyday().timers(), before);

    skill.reset();
    clock.sleep(10min);
    start();
    // Fifteen minutes have passed in all, so tea and the alarm for 12:10 came due while nothing
    // was running. They are reported at the start, and the train stays set.
    EXPECT_EQ(io.spoken, (QStringList{"Time's up: tea.", "That was your alarm for 12:10."}));
    EXPECT_EQ(labels(), QStringList("train"));
    start();
    EXPECT_EQ(labels(), QStringList("train")) << "what has rung must not ring again";
}

TEST_F(Timers, StartWithAFileThatMakesNoSense) {
    skill->perform(deed::Timer{600}, Announce::no);
    QFile saved(file());
    ASSERT_TRUE(saved.open(QFile::ReadOnly));
    const QByteArray whole = saved.readAll();
    // The first is a real file cut in half, as after a write that broke off. The others are empty,
    // or valid JSON of the wrong shape: a list, a number where the timers belong, and entries that
    // are no timers.
    const QByteArray files[] = {whole.first(whole.size() / 2), "", "[]", R"({"timers": 3})",
                                R"({"timers": [7, {"id": 1, "kind": "egg", "fireDate": "soon"}]})"};
    for (const QByteArray &content : files) {
        // The skill is ended before the file is overwritten, and the file is closed before the
        // next start, which has to read the broken content.
        skill.reset();
        QFile broken(file());
        ASSERT_TRUE(broken.open(QFile::WriteOnly));
        broken.write(content);
        broken.close();
        start();
        EXPECT_TRUE(skill->isEmpty()) << content.constData();
        // After each broken file the skill must still be able to set and save a timer.
        EXPECT_EQ(say(deed::Timer{60}), "Timer set for 1 minute.");
    }
    EXPECT_TRUE(QFile::exists(file() + ".bad5")) << "each was set aside";
}

TEST_F(Timers, AreCancelledByWhatPeopleCallThem) {
    say(deed::Timer{300, "tea"});
    say(deed::Timer{600, "pasta"});
    say(deed::Alarm{19, 0, "run"});
    // A timer goes by its length too, and an alarm by its hour in other notations: "7 pm" finds
    // 19:00.
    say(deed::CancelTimer{{}, "5 minute"});
    EXPECT_EQ(labels(), QStringList({"pasta", "run"}));
    say(deed::CancelTimer{{}, "7 pm"});
    EXPECT_EQ(labels(), QStringList("pasta"));
    say(deed::Alarm{19, 0, "drops"});
    say(deed::Alarm{22, 0, "drops"});
    EXPECT_EQ(say(deed::CancelTimer{{}, "drops 22:00"}),
              "Cancelled: the alarm “drops” for today at 22:00; still set: drops today at 19:00.");
    say(deed::CancelTimer{{}, "drops"});
    for (const auto &[minutes, label] : {std::pair(5, "tea"), {10, "tea"}, {20, "green tea"}})
        say(deed::Timer{minutes * 60, label});
    // The name and the length have to fit together, so the tea of 10 minutes stays. "green tea"
    // then takes the exact name and leaves the plain "tea".
    say(deed::CancelTimer{{}, "tea 5 minutes"});
    EXPECT_EQ(labels(), QStringList({"pasta", "tea", "green tea"}));
    say(deed::CancelTimer{{}, "green tea"});
    EXPECT_EQ(labels(), QStringList({"pasta", "tea"}));

    for (const char *label : {"tea", "rice", "cake"})
        say(deed::Timer{300, label});
    // A name that begins with "but" is an exception: the other timers go and the rice stays. In
    // "but the first" that is the rice as well, since it comes before the tea.
    say(deed::CancelTimer{false, "but the rice"});
    EXPECT_EQ(labels(), QStringList("rice"));
    say(deed::Timer{300, "tea"});
    say(deed::CancelTimer{{}, "but the first"});
    EXPECT_EQ(labels(), QStringList("rice"));

    for (const char *label : {"all", "tutti", "both timers", "rice, tea", "5 minutes and tea"}) {
        say(deed::CancelTimer{});
        say(deed::Timer{300, "rice"});
        say(deed::Timer{600, "tea"});
        say(deed::Timer{900, "cake"});
        say(deed::CancelTimer{{}, label});
        // The labels with "tea" name two of the three timers, so the cake is left. The others mean
        // all of them.
        const bool areAll = !QString(label).contains("tea");
        EXPECT_EQ(labels(), areAll ? QStringList() : QStringList("cake")) << label;
    }

    say(deed::CancelTimer{});
    say(deed::Timer{300, "tea"});
    say(deed::Timer{300, "save the bread"});
    // Here "save" belongs to the timer's own name. Read as an exception it would cancel the tea
    // and keep the bread.
    say(deed::CancelTimer{false, "save the bread"});
    EXPECT_EQ(labels(), QStringList("tea"));

    say(deed::CancelTimer{});
    say(deed::Timer{900, "tea"});
    say(deed::Timer{4500, "cake"});
    // 4500 seconds are 75 minutes. The "and" within a length must not split it into two names, as
    // it does in "5 minutes and tea".
    say(deed::CancelTimer{{}, "1 hour and 15 minutes"});
    EXPECT_EQ(labels(), QStringList("tea"));

    say(deed::CancelTimer{});
    say(deed::Timer{300});
    // A wrong length contradicts the only timer there is, so it stays. A name it merely lacks
    // doesn't, and it is cancelled.
    EXPECT_EQ(say(deed::CancelTimer{false, "7 minutes"}), "I can't find that one. 5 minutes left.");
    EXPECT_EQ(say(deed::CancelTimer{false, "tea"}), "Cancelled: the timer for 5 minutes.")
        << "the only one";
}

TEST_F(Timers, AreCorrectedAndComeBackAsTheyWere) {
    const auto ring = [this] {
        QStringList all;
        for (const VeboTimer &timer : io.model().everyday().timers())
            all += timer.fireDate.toString("ddd HH:mm");
        return all.join(", ");
    };
    skill->perform(deed::Alarm{7, 0}, Announce::yes);
    // Each correction starts from the result of the one before. At noon on Thursday 6 pm is still
    // today, while half past six in the morning is Friday. "A quarter of an hour earlier" turns
    // 7:30 into 7:15. The last sentence contains an hour but corrects nothing, so the alarm stays.
    const std::pair<const char *, const char *> cases[] = {
        {"no, at 8", "Fri 08:00"},
        {"no, 6 pm", "Thu 18:00"},
        {"anzi alle 6 e mezza di mattina", "Fri 06:30"},
        {"make it Saturday", "Sat 06:30"},
        {"move it by an hour", "Sat 07:30"},
        {"un quarto d'ora prima", "Sat 07:15"},
        {"at 8 I have a meeting", "Sat 07:15"},
    };
    for (const auto &[words, alarm] : cases) {
        follow(words);
        EXPECT_EQ(ring(), alarm) << words;
    }
    // Undoes the newest deed in the history. A correction counts as a deed of its own, so this
    // goes back one step and doesn't remove the alarm.
    const auto takeBack = [this] {
        const int last = io.history().last(History::Kind::deed);
        EXPECT_TRUE(runTask(io.history().takeUndo(last)()));
    };
    takeBack();
    EXPECT_EQ(ring(), "Sat 07:30");

    skill->perform(deed::Timer{600}, Announce::yes);
    // Alarms don't count as running: the list names the timer alone, and cancelling what runs
    // leaves Saturday's alarm.
    EXPECT_EQ(skill->running(), QStringList("the timer for 10 minutes"));
    skill->cancelRunning();
    EXPECT_EQ(ring(), "Sat 07:30");
    takeBack();
    EXPECT_EQ(ring(), "Thu 12:10, Sat 07:30");

    skill->perform(deed::CancelTimer{true}, Announce::no);
    skill->perform(deed::Alarm{8, 0}, Announce::no);
    skill->perform(deed::Alarm{8, 0, "medicine"}, Announce::no);
    say(deed::Alarm{9, 0});
    follow("no, at 8");
    // Moved to 8:00, the nameless alarm merges with the nameless one there, and "medicine" stays
    // separate. The undo has to part the two again, so four entries return.
    EXPECT_EQ(ring(), "Thu 12:10, Fri 08:00, Fri 08:00") << "the nameless ones are one";
    takeBack();
    EXPECT_EQ(ring(), "Thu 12:10, Fri 08:00, Fri 08:00, Fri 09:00");

    say(deed::Timer{300, "eggs"});
    // Too unclear to be taken for a new name, so nothing changes, whereas "call it dinner" says it
    // plainly.
    follow("no, the rice");
    EXPECT_EQ(labels().first(), "eggs") << "a brain finds out what that means";
    follow("call it dinner");
    EXPECT_EQ(labels().first(), "dinner");
    EXPECT_EQ(skill->status("how many alarms do I have").text.count("Alarm"), 3);
    EXPECT_EQ(skill->status("quanti timer ho").text.count("Alarm"), 0);
    // Kept from before the timer rings, because the undo is to be tried afterwards. It then has to
    // fail, or a timer that is over would come back as "eggs".
    const int renamed = io.history().last(History::Kind::deed);
    clock.advance(5min);
    EXPECT_FALSE(runTask(io.history().takeUndo(renamed)())) << "it has rung";
    EXPECT_FALSE(labels().contains("eggs"));
}

TEST_F(Timers, TellFirstWhatElseRingsOnThatDay) {
    for (const char *day : {"friday", "saturday", "sunday", "monday"})
        say(deed::Alarm{6, 0, {}, day});
    // The other alarm on the same Monday comes first although it rings last of the four. The
    // soonest follows, and the remaining two are just counted.
    EXPECT_TRUE(say(deed::Alarm{8, 30, {}, "monday"})
                    .contains("; also Monday, March 9 at 6:00, tomorrow at 6:00 and 2 more"));
}

TEST_F(Timers, AreCalledByTheirMinute) {
    clock.advance(17s);
    say(deed::Alarm{7, 0});
    say(deed::Timer{.seconds = 600, .isToWake = true}); // at 12:10:17
    // The alarm is due at 12:10:17, yet a time is compared by hour and minute, so "12:10" finds
    // it.
    say(deed::CancelTimer{true, "12:10"});
    EXPECT_EQ(say(deed::TimerStatus{}), "Alarm set for tomorrow at 7:00 in the morning.");
}

TEST_F(Timers, AlarmsAreCancelledByTheirDay) {
    const QDate today = clock.now().date();
    const QString inThreeDays = today.addDays(3).toString(Qt::ISODate);
    // Cancels the alarms and sets the same three anew, so that a case doesn't depend on what the
    // one before it cancelled.
    const auto setAll = [&] {
        skill->perform(deed::CancelTimer{true}, Announce::no);
        say(deed::Alarm{7, 0, "early", "tomorrow"});
        say(deed::Alarm{9, 0, "late", "tomorrow"});
        say(deed::Alarm{7, 0, "then", inThreeDays});
    };
    // A day and an hour must both fit: nothing rings at 9:00 in three days, so all three stay. An
    // hour alone fits on any day, and "7:00" takes both "early" and "then".
    const std::pair<QString, QStringList> cases[] = {
        {"tomorrow", {"then"}},
        {"tomorrow 07:00", {"late", "then"}},
        {inThreeDays + " 7:00", {"early", "late"}},
        {inThreeDays + " 9:00", {"early", "late", "then"}},
        {"7:00", {"late"}},
    };
    for (const auto &[name, left] : cases) {
        setAll();
        say(deed::CancelTimer{{}, name});
        EXPECT_EQ(labels(), left) << qPrintable(name);
    }
}

} // namespace
