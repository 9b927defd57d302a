/*
 * Runs the calendar skill against a calendar file, a fake desktop and a manual clock, and compares
 * what is said or listed, mostly word for word. The fixture's ask() performs a request and returns
 * its words, find() first settles which entry is meant and then performs that, and agenda() gives
 * the sentence for the user. Calling start() again builds a new skill over the same file, notices
 * and history, which shows what outlasts a restart. Results depend on the clock: at noon on March
 * 5 a bare "3:00" is 15:00, and the 6th is "tomorrow".
 */
#include "skills/calendar/calendar_skill.h"

#include <QFile>

#include "base/vebo_files.h"
#include "language/intent_parser.h"
#include "model/settings.h"
#include "model/state/voice_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_calendars.h"
#include "platform/fake/fake_presence.h"
#include "skills/notices.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class CalendarRequests : public ::testing::Test {
protected:
    CalendarRequests() {
        // The file and the settings are shared by the tests, so what an earlier one left, an entry
        // or the Italian locale, would change the sentences here.
        QFile::remove(path);
        Settings::shared().setLocaleID("en-US");
        start();
    }

    /// Vebo starts, again.
    void start() {
        // emplace destroys the running skill before it builds the next, so nothing that only the
        // old one remembered is carried over.
        skill.emplace(io, notices, desktops);
        skill->start();
    }
    /// What a brain gets to read, or what the user is told about a request.
    template <typename Request>
    QString ask(const Request &request) {
        io.spoken.clear();
        // The two listing requests return their text for a brain; the others are performed aloud,
        // and what was spoken is the result. Several lines are joined with a bar, so an unexpected
        // second line fails the comparison.
        if constexpr (std::is_same_v<Request, deed::Agenda>)
            return runTask(skill->agenda(request)).text;
        else if constexpr (std::is_same_v<Request, deed::Reminders>)
            return runTask(skill->reminders(request)).text;
        else
            runTask(skill->perform(request, Announce::yes));
        return io.spoken.join('|');
    }
    /// What is found for a call and the words behind it, and then done to that.
    template <typename Wish>
    QString find(const Wish &wish, const QString &said) {
        io.spoken.clear();
        const auto found = runTask(skill->find(wish, said));
        // A request that was found comes back completed and is performed as it stands. Otherwise
        // the result is what the skill said instead, such as the question which one is meant.
        return found ? ask(*found) : io.spoken.join('|');
    }
    QString agenda(const char *day) {
        io.spoken.clear();
        const DeedOutcome outcome = runTask(skill->agenda({day}));
        // The same call as in ask(), but this takes the sentence meant for the user rather than
        // the list in `text`, and falls back on what was spoken where the outcome has no answer.
        return outcome.answer.value_or(io.spoken.join('|'));
    }
    QByteArray read() {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    // Replaces the whole file. A failed ASSERT_TRUE leaves only this helper, not the test that
    // called it, and needs a function that returns void.
    void write(const QByteArray &text) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(text);
    }

    const QString path = VeboFiles::path("calendar.ics");
    ManualClock clock; // Thursday, March 5, at noon
    // The order of these members matters: each is built from those above it, and the skill, which
    // uses them all, is destroyed first.
    FakeSkillIO io{clock};
    FakePresence presence;
    Notices notices{io, presence};
    FakeCalendars desktops;
    std::optional<CalendarSkill> skill;
};

// Entries are added, read back from the file by a new skill and then told in both languages. What
// day is asked for may be in either language, whatever the locale.
TEST_F(CalendarRequests, AreKeptAndToldInBothLanguages) {
    EXPECT_EQ(agenda("domani"), "Nothing on your calendar tomorrow.");
    // Comma, semicolon, backslash and line break have to be escaped in an iCalendar text, so this
    // title comes back unchanged only if writing and reading agree.
    const QString title = "Marco, Anna; \"a\\b\"\nè";
    EXPECT_EQ(ask(deed::AddEvent{title, "2026-03-06 15:00", 30}),
              "Added: " + title + ", tomorrow at 15:00.");
    EXPECT_EQ(ask(deed::AddEvent{"dentista", "2026-03-06 09:00"}),
              "Added: dentista, tomorrow at 9:00.");
    EXPECT_EQ(ask(deed::AddEvent{"festa", "2026-03-07 23:30"}),
              "Added: festa, Saturday, March 7 at 23:30.");
    // From here on the answers come from what was saved, not from what the first skill had in
    // memory.
    start();
    struct {
        const char *day;
        QString english, italian;
    } const cases[] = {
        {"today", "Nothing on your calendar today.", "Oggi non hai impegni."},
        {"domani", "You have 2 events tomorrow: dentista at 9:00, " + title + " at 15:00.",
         "Domani hai 2 impegni: alle 9:00 dentista, alle 15:00 " + title + '.'},
        {"domani pomeriggio",
         "You have one event tomorrow in the afternoon: " + title + " at 15:00.",
         "Domani nel pomeriggio hai un impegno: alle 15:00 " + title + '.'},
        {"sabato", "You have one event on Saturday, March 7: festa at 23:30.",
         "Sabato 7 marzo hai un impegno: alle 23:30 festa."},
        {"stasera", "Nothing on your calendar tonight.", "Stasera non hai impegni."},
        {"domenica", "Nothing on your calendar on Sunday, March 8.",
         "Domenica 8 marzo non hai impegni."},
        {"prossima settimana", "Nothing on your calendar those days.",
         "Non hai impegni in quei giorni."},
        {"mai", "I didn't get the date.", "Non ho capito la data."},
    };
    for (const auto &[day, english, italian] : cases) {
        Settings::shared().setLocaleID("en-US");
        EXPECT_EQ(agenda(day), english);
        Settings::shared().setLocaleID("it-IT");
        EXPECT_EQ(agenda(day), italian);
    }
    Settings::shared().setLocaleID("en-US");
    // An event added without a length lasts an hour, so dentista ends at 10:00 and festa runs over
    // midnight to 0:30. The one given 30 minutes ends at 15:30.
    EXPECT_EQ(ask(deed::Agenda{"tomorrow", 99}),
              "- tomorrow 9:00–10:00 dentista\n- tomorrow 15:00–15:30 " + title +
                  "\n- Saturday, March 7 23:30–0:30 festa");
    // A date that can't be read adds nothing, rather than an entry on some guessed day.
    EXPECT_EQ(ask(deed::AddEvent{"never", "mai"}), "I didn't get the date.");
    EXPECT_FALSE(read().contains("never"));
}

TEST_F(CalendarRequests, RemindTheUserOnce) {
    EXPECT_EQ(ask(deed::AddReminder{"call Marco", "2026-03-05 18:00"}),
              "Added: call Marco, today at 18:00.");
    ask(deed::AddReminder{"train", "2026-03-05 20:00"});
    EXPECT_EQ(ask(deed::AddReminder{"milk"}), "Added: milk, with no time set.");
    // Reminders are listed by time, and those without one come last. Asking for a day leaves the
    // latter out.
    EXPECT_EQ(ask(deed::Reminders()), "- today 18:00 call Marco\n- today 20:00 train\n- milk");
    EXPECT_EQ(ask(deed::Reminders{"today"}), "- today 18:00 call Marco\n- today 20:00 train");
    EXPECT_EQ(ask(deed::Reminders{"tomorrow"}), "You have no reminders tomorrow.");
    io.spoken.clear();
    // One second short of 18:00 nothing may be said yet; the next second brings the reminder.
    clock.advance(6h - 1s);
    EXPECT_TRUE(io.spoken.isEmpty());
    clock.advance(1s);
    EXPECT_EQ(io.spoken, QStringList("Reminder: call Marco."));
    clock.advance(10s); // until it has been seen
    // No skill runs while 20:00 goes by. The new one starts at 21:00:10 and tells of the train
    // then; the start after that repeats neither reminder, as both have been on show long enough.
    skill.reset();
    clock.sleep(3h);
    start();
    clock.advance(10s);
    start();
    EXPECT_EQ(io.spoken, (QStringList{"Reminder: call Marco.", "Reminder: train."}));

    // A part of the name is enough, in small letters too. Once done, the reminder is no longer
    // found by it, and that holds after a restart.
    EXPECT_EQ(ask(deed::CompleteReminder{"marco"}), "Done: call Marco, today at 18:00.");
    EXPECT_EQ(ask(deed::CompleteReminder{"marco"}), "I can't find the reminder “marco”.");
    start();
    EXPECT_EQ(ask(deed::Reminders()), "- today 20:00 train\n- milk");
}

TEST_F(CalendarRequests, RemindAtTheHourThatIsSaid) {
    // An hour that is over moves on to the next time it can mean: 3:00 becomes 15:00 and 11:30
    // becomes 23:30. With "am" there is no such choice, so 9:00 goes to tomorrow. A day without an
    // hour gets 9:00.
    const std::pair<const char *, const char *> cases[] = {
        {"18:00", "today at 18:00."},     {"3:00", "today at 15:00."}, // said at noon
        {"9:00 am", "tomorrow at 9:00."}, {"11:30", "today at 23:30."},
        {"friday", "tomorrow at 9:00."},  {"tomorrow 15:00", "tomorrow at 15:00."},
    };
    for (const auto &[due, told] : cases) {
        // The title is the same in each case, so the last one's reminder has to go first.
        QFile::remove(path);
        EXPECT_EQ(ask(deed::AddReminder{"call Marco", due}), QString("Added: call Marco, ") + told);
    }
    // Repetition isn't kept for a reminder, and the answer says so. 8:00 is over at noon, hence
    // tomorrow.
    EXPECT_EQ(ask(deed::AddReminder{"pills", "every day 8:00"}),
              "Added only once: pills, tomorrow at 8:00 in the morning.");
}

// A full hour early in the morning is moved to the afternoon, 5:00 to 17:00, even in a complete
// date. 5:40 is kept as written, and so is 11:00.
TEST_F(CalendarRequests, TakeABareHourAsItIsMeantOfSuchAThing) {
    const struct {
        const char *title, *start, *told;
    } cases[] = {
        {"Marco", "2026-03-07 5:00", "at 17:00."},
        {"Marco", "2026-03-07 5:40", "at 5:40 in the morning."}, // as in a timetable
        {"Dentist", "2026-03-07 11:00", "at 11:00."},
    };
    for (const auto &[title, start, told] : cases) {
        QFile::remove(path);
        EXPECT_EQ(ask(deed::AddEvent{title, start}),
                  QString("Added: %1, Saturday, March 7 %2").arg(title, told));
    }
}

// All five fall due at 18:00 while no skill runs, and the next starts at 20:00. Three are named
// and the others counted: 5 - 3 = 2 more.
TEST_F(CalendarRequests, TellInOneSentenceWhatCameDueMeanwhile) {
    for (const char *title : {"milk", "call Marco", "pills", "rent", "plants"})
        ask(deed::AddReminder{title, "18:00"});
    skill.reset();
    io.spoken.clear();
    clock.sleep(8h);
    start();
    EXPECT_EQ(io.spoken, QStringList("5 reminders: milk, call Marco, pills, and 2 more."));
    clock.advance(10s); // until it has been seen
    start();
    EXPECT_EQ(io.spoken.size(), 1);
}

TEST_F(CalendarRequests, ComeAnHourLaterWhereSummerTimeSkipsTheirs) {
    // This zone puts the clock forward from 2:00 to 3:00 on the last Sunday of March, in 2026 the
    // 29th, so 2:30 doesn't exist that night. Both kinds of entry move to 3:30.
    qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
    EXPECT_EQ(ask(deed::AddEvent{"train", "2026-03-29 02:30"}),
              "Added: train, Sunday, March 29 at 3:30 in the morning.");
    EXPECT_EQ(ask(deed::AddReminder{"pills", "2026-03-29 02:30"}),
              "Added: pills, Sunday, March 29 at 3:30 in the morning.");
}

// A file from elsewhere may hold properties and components that the skill doesn't know, folded
// lines and bytes that aren't UTF-8. A change to one entry must leave all of that byte for byte.
TEST_F(CalendarRequests, LeaveTheRestOfTheFileAsItIs) {
    qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
    // The closing line is left off, so that the check below can compare everything up to the place
    // where a new entry goes.
    const QByteArray before =
        "BEGIN:VCALENDAR\nVERSION:2.0\nNEW-THING;X=1:kept\n"
        "BEGIN:VEVENT\nUID:1\nSUMMARY:gym\nDTSTART:20260105T170000Z\n"
        "DURATION:PT1H\nRRULE:FREQ=WEEKLY\nEXDATE:20260316T170000Z\nEND:VEVENT\n"
        "BEGIN:VEVENT\nUID:2\nSUMMARY:holiday\nDTSTART;VALUE=DATE:20260309\n"
        "DTEND;VALUE=DATE:20260312\nEND:VEVENT\n"
        "BEGIN:VEVENT\nUID:3\nSUMMARY:off\nDTSTART:20260309T100000\n"
        "STATUS:CANCELLED\nEND:VEVENT\n"
        "BEGIN:VTODO\nUID:a-very-\n long-id\nSTATUS:NEEDS-ACTION\nSUMMARY:tax\n"
        "BEGIN:VALARM\nTRIGGER:PT0S\nEND:VALARM\nEND:VTODO\n"
        "BEGIN:VNEW\nSUMMARY:kept \xE8\nEND:VNEW\n";
    write(before + "END:VCALENDAR\n");
    start();
    // 17:00 UTC is 18:00 here in winter. The cancelled entry of that day isn't told.
    EXPECT_EQ(agenda("2026-03-09"), "You have 2 events on Monday, March 9: holiday, gym at 18:00.");
    EXPECT_EQ(agenda("2026-03-10"), "You have one event on Tuesday, March 10: holiday.");
    // DTEND is the first day that is no longer part of it: the holiday covers the 9th to the 11th.
    EXPECT_EQ(agenda("2026-03-12"), "Nothing on your calendar on Thursday, March 12.");
    // A Monday like the others, but EXDATE takes the gym out of it.
    EXPECT_EQ(agenda("2026-03-16"), "Nothing on your calendar on Monday, March 16.");
    // Summer time began the day before, so the same 17:00 UTC is now 19:00.
    EXPECT_EQ(agenda("2026-03-30"), "You have one event on Monday, March 30: gym at 19:00.");

    ask(deed::AddEvent{"new", "2026-03-06 09:00"});
    EXPECT_EQ(ask(deed::CompleteReminder{"tax"}), "Done: tax.");
    // Only the status line of the reminder has changed: the old one is gone and the new one stands
    // first in its entry, with the line end that iCalendar asks for. The new event comes after all
    // that was there.
    EXPECT_TRUE(
        read().startsWith(QByteArray(before)
                              .replace("STATUS:NEEDS-ACTION\n", "")
                              .replace("BEGIN:VTODO\n", "BEGIN:VTODO\nSTATUS:COMPLETED\r\n")));
    EXPECT_EQ(ask(deed::Reminders()), "You have no reminders.");
}

TEST_F(CalendarRequests, FollowWhatOtherProgramsWrite) {
    // Gives two events with one UID: a gym on Fridays, and a second entry that replaces the one of
    // March 6 by what `other` says. The loop below adds the first BEGIN and the last END.
    const auto weekly = [](const QByteArray &other) {
        return "UID:1\nSUMMARY:gym\nDTSTART:20260227T170000\nRRULE:FREQ=WEEKLY\nEND:VEVENT\n"
               "BEGIN:VEVENT\nUID:1\nSUMMARY:gym\nRECURRENCE-ID:20260306T170000\n" +
               other;
    };
    const auto since2020 = [](const QByteArray &rule) {
        return "SUMMARY:odd\nDTSTART:20200101T100000\nRRULE:" + rule;
    };
    const QString lunch = "- tomorrow 13:00–14:00 lunch";
    // From January 1, 2020 to March 6, 2026 it is 2256 days, so the 2257th daily event is
    // tomorrow's and a COUNT of 2256 ends today. The rules for February 30 never come true, and
    // the search for their next time has to end nevertheless.
    const std::pair<QByteArray, QString> cases[] = {
        {weekly("DTSTART:20260306T190000"), lunch + "\n- tomorrow 19:00–19:00 gym"},
        {weekly("DTSTART:20260307T170000"), lunch},
        {weekly("DTSTART:20260306T170000\nSTATUS:CANCELLED"), lunch},
        {since2020("FREQ=DAILY;COUNT=2257"), "- tomorrow 10:00–10:00 odd\n" + lunch},
        {since2020("FREQ=DAILY;COUNT=2256"), lunch},
        {since2020("FREQ=DAILY;UNTIL=20260305"), lunch},
        {since2020("FREQ=MINUTELY;BYMONTH=2;BYMONTHDAY=30"), lunch},
        {since2020("FREQ=SECONDLY;COUNT=5;BYMONTH=2;BYMONTHDAY=30"), lunch},
    };
    for (const auto &[event, listed] : cases) {
        write("BEGIN:VCALENDAR\nBEGIN:VEVENT\n" + event + "\nEND:VEVENT\nEND:VCALENDAR\n");
        ask(deed::AddEvent{"lunch", "2026-03-06 13:00"});
        // Adding lunch rewrites the file, and the foreign rule must survive that unchanged, even
        // one that yields nothing.
        EXPECT_TRUE(read().contains(event));
        EXPECT_EQ(ask(deed::Agenda{"tomorrow"}), listed) << event.constData();
    }
}

TEST_F(CalendarRequests, ChangeWhatTheUserNames) {
    write("BEGIN:VCALENDAR\nBEGIN:VEVENT\nUID:1\nSUMMARY:gym\nDTSTART:20260306T170000\nEND:VEVENT\n"
          "END:VCALENDAR\n");
    EXPECT_EQ(ask(deed::AddEvent{"dentist", "2026-03-06T09:00:00", 30}),
              "Added: dentist, tomorrow at 9:00.");
    EXPECT_EQ(ask(deed::AddEvent{"party", "2026-03-07"}), "Added: party, Saturday, March 7.");
    EXPECT_EQ(ask(deed::AddReminder{"milk", "in 20 minutes"}), "Added: milk, today at 12:20.");
    // "Five" without more is taken as 17:00. Below, "the dentist" finds the same event despite the
    // article, and 45 minutes from 11:00 set its end to 11:45.
    EXPECT_EQ(ask(deed::ChangeEntry{EntryKind::event, "dentist", "tomorrow at five"}),
              "Moved: dentist, tomorrow at 17:00.");
    EXPECT_EQ(ask(deed::ChangeEntry{.kind = EntryKind::event,
                                    .name = "the dentist",
                                    .change = "2026-03-06 11:00",
                                    .minutes = 45}),
              "Moved: dentist, tomorrow at 11:00 until 11:45.");
    EXPECT_EQ(ask(deed::Agenda{"tomorrow"}),
              "- tomorrow 11:00–11:45 dentist\n- tomorrow 17:00–17:00 gym");
    // A shift moves start and end together: 30 minutes on gives 11:30–12:15, and 30 back restores
    // 11:00–11:45, so the length is kept.
    deed::ChangeEntry shift{EntryKind::event, "dentist", ""};
    for (const auto &[later, hours] : {std::pair(30, "11:30–12:15"), {-30, "11:00–11:45"}}) {
        shift.minutesLater = later;
        ask(shift);
        EXPECT_TRUE(ask(deed::Agenda{"tomorrow"}).contains(hours)) << later;
    }
    // Only the day is named, so the reminder keeps its 12:20.
    EXPECT_EQ(ask(deed::ChangeEntry{EntryKind::reminder, "milk", "tomorrow"}),
              "Moved: milk, tomorrow at 12:20.");
    ask(deed::AddReminder{"bread"});
    // The reminder has no time, and an end alone doesn't give it one.
    EXPECT_EQ(ask(deed::ChangeEntry{
                  .kind = EntryKind::event, .name = "bread", .change = "", .until = "13:00"}),
              "I didn't get the date.");
    ask(deed::CompleteReminder{"bread"});
    // An event for a whole day stays one when it is moved, so no hour is told.
    EXPECT_EQ(ask(deed::ChangeEntry{EntryKind::event, "party", "2026-03-08"}),
              "Moved: party, Sunday, March 8.");
    // The day given for the gym is wrong. Nothing is moved then; the answer names the one that
    // exists, which the removal further down still finds at 17:00.
    EXPECT_EQ(ask(deed::ChangeEntry{EntryKind::event, "gym", "18:00", "2026-03-07"}),
              "There's no “gym” for Saturday, March 7, but there is: gym, tomorrow at 17:00.");
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "dentist"}),
              "Removed: dentist, tomorrow at 11:00.");
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "swim"}),
              "I can't find “swim” on your calendar.");
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "gym"}), "Removed: gym, tomorrow at 17:00.");
    EXPECT_EQ(ask(deed::Agenda{"tomorrow"}), "- tomorrow 12:20 milk")
        << "a reminder is on that day too";
    EXPECT_EQ(ask(deed::Reminders()), "- tomorrow 12:20 milk");

    ask(deed::AddEvent{"yoga", "2026-03-06 18:00"});
    ask(deed::AddEvent{"dinner", "2026-03-06 20:00"});
    // "All the events" of a day takes both at once and leaves the reminder of that day alone.
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "tutti gli impegni", "tomorrow"}),
              "Removed: yoga, tomorrow at 18:00; dinner, tomorrow at 20:00.");
    // Both events came off in one deed, so a single undo brings both back.
    EXPECT_TRUE(runTask(io.history().takeUndo(io.history().last(History::Kind::deed))()));
    EXPECT_EQ(agenda("tomorrow"), "You have 2 events and one reminder tomorrow: milk at 12:20, "
                                  "yoga at 18:00, dinner at 20:00.");
}

// Builds one iCalendar entry with its CRLF line ends; `rest` comes without a final one.
QByteArray entryOf(const QByteArray &kind, const QByteArray &id, const QByteArray &rest) {
    return "BEGIN:" + kind + "\r\nUID:" + id + "\r\n" + rest + "\r\nEND:" + kind + "\r\n";
}

TEST_F(CalendarRequests, AreTheNamedOnesAndThenThoseThatTheUserMeans) {
    const QString four = "Done: pills, today at 16:00; still there: today at 22:00.",
                  ten = "Done: pills, today at 22:00; still there: today at 16:00.",
                  both = "Done: pills, today at 16:00; pills, today at 22:00.",
                  question = "Which one shall I tick off: pills, today at 16:00; or "
                             "pills, today at 22:00?";
    // `due` is the time that the call gives, `said` the user's own words. The words pick a
    // reminder by hour, part of the day or place in the order; where the call has a time, it wins
    // over "tonight's". In "4 pills" the 4 is an amount and not 16:00, so the question is asked.
    const struct {
        const char *said;
        std::optional<QString> due;
        QString told;
    } cases[] = {
        {"she's had the 4 o'clock one", {}, four},
        {"quella delle dieci l'ha presa", {}, ten},
        {"tonight's is done", {}, ten},
        {"she's had the first one", {}, four},
        {"she's had the second one", {}, ten},
        {"she's had both", {}, both},
        {"she's had it", "2026-03-05 16:00", four},
        {"tonight's is done", "2026-03-05 16:00", four},
        {"she took 4 pills", {}, question},
        {"she's had it", {}, question},
    };
    for (const auto &[said, due, told] : cases) {
        // Each case needs both reminders open, and the one before may have ended either.
        QFile::remove(path);
        start();
        ask(deed::AddReminder{"pills", "2026-03-05 16:00"});
        ask(deed::AddReminder{"pills", "2026-03-05 22:00"});
        io.history().add({History::Kind::question, said});
        EXPECT_EQ(find(deed::CompleteReminder{"pills", due}, said), told) << said;
    }
    // The last case ended in a question, so both are still open. At 16:05 the one of 16:00 has
    // just been due, which settles it without asking.
    clock.advance(4h + 5min);
    EXPECT_EQ(ask(deed::CompleteReminder{"pills"}), four) << "it was due just now";

    ask(deed::AddEvent{"Dentist", "2026-03-06 09:00"});
    ask(deed::AddEvent{"Leo's dentist", "2026-03-07 09:00"});
    // The name in the call is exact and decides, although the user's words alone would fit the
    // other dentist.
    EXPECT_EQ(find(deed::RemoveEntry{EntryKind::event, "Leo's dentist"}, "cancel the dentist"),
              "Removed: Leo's dentist, Saturday, March 7 at 9:00.");
}

// What find() returns names one entry with its time and the full new date, so that performing it
// later can't hit another entry of the same name.
TEST_F(CalendarRequests, ChangeOnlyWhatWasFound) {
    ask(deed::AddEvent{"Yoga", "2026-03-06 18:00"});
    ask(deed::AddEvent{"Yoga", "2026-03-07 18:00"});
    const auto found = runTask(
        skill->find(deed::ChangeEntry{EntryKind::event, "yoga", "2026-03-07"}, "to Saturday"));
    ASSERT_TRUE(found);
    EXPECT_EQ(found->name, "Yoga, tomorrow at 18:00") << "the other one is there already";
    EXPECT_EQ(found->change, "Saturday, March 7 at 18:00");
    // The event that was found goes away before the change is made. The change must then fail with
    // a sentence and not fall on Saturday's Yoga.
    ask(deed::RemoveEntry{EntryKind::event, "yoga", "2026-03-06"});
    EXPECT_EQ(ask(*found), "“Yoga, tomorrow at 18:00” is no longer there.");
    EXPECT_EQ(ask(deed::Agenda{"2026-03-07"}), "- Saturday, March 7 18:00–19:00 Yoga");
}

// Ending one part of a reminder leaves the other as a reminder of its own, with the verb they
// shared: "the school" becomes "ring the school". When the name covers the whole title, nothing is
// left.
TEST_F(CalendarRequests, EndOnlyThePartThatIsNamed) {
    const struct {
        const char *title, *name, *left;
    } cases[] = {
        {"wash the uniforms and put the bins out", "put the bins out", "- wash the uniforms"},
        {"ring the garage and the school", "ring the garage", "- ring the school"},
        {"chiamare Anna e Marco", "chiamare Anna", "- chiamare Marco"},
        {"wash the uniforms and put the bins out", "wash the uniforms and put the bins out",
         "You have no reminders."},
    };
    for (const auto &[title, name, left] : cases) {
        QFile::remove(path);
        start();
        ask(deed::AddReminder{title});
        ask(deed::CompleteReminder{name});
        EXPECT_EQ(ask(deed::Reminders()), left) << name;
    }
}

TEST_F(CalendarRequests, AreTakenBackAndCorrected) {
    // Takes back the newest deed in the history, and expects that this works.
    const auto takeBack = [this] {
        const int last = io.history().last(History::Kind::deed);
        EXPECT_TRUE(runTask(io.history().takeUndo(last)()));
    };
    // Passes the words to the history, which must recognise them as a correction of what was just
    // done.
    const auto say = [this](const char *words) {
        auto meant = io.history().goOn(words);
        ASSERT_TRUE(meant) << words;
        runTask(*std::move(meant));
    };
    const auto begin = [this] { io.history().add({History::Kind::request, "add it"}); };
    // The same steps run twice, first on the skill's own file and then on the calendars of the
    // desktop, and must give the same answers.
    for (const bool areShared : {false, true}) {
        desktops.isThere = areShared;
        begin();
        ask(deed::AddEvent{"Yoga", "2026-03-06 18:00"});
        const QString yoga = agenda("domani");
        ask(deed::RemoveEntry{EntryKind::event, "yoga"});
        EXPECT_NE(agenda("domani"), yoga);
        takeBack();
        EXPECT_EQ(agenda("domani"), yoga);

        // Seven is taken as 19:00, an evening hour like the 18:00 that it corrects.
        say("no, at seven");
        EXPECT_TRUE(agenda("domani").contains("19:00"));
        // Undoing goes back one step at a time: first from 19:00 to 18:00, then the adding itself.
        // The removal was already taken back above, so it doesn't count again.
        takeBack();
        EXPECT_EQ(agenda("domani"), yoga);
        takeBack();
        EXPECT_EQ(agenda("domani"), "Nothing on your calendar tomorrow.");

        begin();
        ask(deed::AddEvent{"Party", "2026-03-07"});
        // The correction names only a day, so the event moves there and still lasts the whole day.
        say("no, on Sunday");
        EXPECT_EQ(ask(deed::Agenda{"2026-03-08"}), "- Sunday, March 8 Party");
        begin();
        ask(deed::AddReminder{"buy milk"});
        // The reminder had no time and gets one by the correction: 8:00 is over at noon, so it is
        // 20:00. The new title after that keeps its semicolon.
        say("no, at eight");
        say("call it bread; or rolls");
        EXPECT_EQ(ask(deed::Reminders()), "- today 20:00 bread; or rolls");
        // Takes back the new title alone; the time from the correction before it stays.
        takeBack();
        EXPECT_EQ(ask(deed::Reminders()), "- today 20:00 buy milk");
        // Clears up, so that the second round starts with nothing left from the first.
        ask(deed::RemoveEntry{EntryKind::event, "party"});
        ask(deed::RemoveEntry{EntryKind::reminder, "milk"});
    }
}

// Undoing the adding would delete the line that was written into the event since. The undo
// therefore reports failure and the event stays as it is.
TEST_F(CalendarRequests, AreKeptWithWhatTheUserHasWrittenIntoThem) {
    ask(deed::AddEvent{"Choir", "2026-03-06 18:00"});
    write(read().replace("END:VEVENT", "DESCRIPTION:Rita brings the cake\r\nEND:VEVENT"));
    EXPECT_FALSE(runTask(io.history().takeUndo(io.history().last(History::Kind::deed))()));
    EXPECT_TRUE(read().contains("Rita"));
}

TEST_F(CalendarRequests, UseTheCalendarsOfTheDesktop) {
    ask(deed::AddEvent{"lunch", "2026-03-06 13:00"}); // before the desktop had any
    // Puts a reminder with a UID of its own into the file, to follow it into the desktop's
    // calendars below.
    write(
        read().replace("END:VCALENDAR", entryOf("VTODO", "old", "SUMMARY:milk") + "END:VCALENDAR"));
    desktops.isThere = true;
    desktops.entries["1"] = entryOf("VEVENT", "1", "SUMMARY:Dentist\r\nDTSTART:20260306T090000");
    start();
    EXPECT_EQ(agenda("tomorrow"), "You have 2 events tomorrow: Dentist at 9:00, lunch at 13:00.");
    // Asked twice, as a second reading must not take the file over again and tell lunch double.
    EXPECT_EQ(agenda("tomorrow"), "You have 2 events tomorrow: Dentist at 9:00, lunch at 13:00.");
    // The reminder has kept its UID, with a prefix that marks it as brought in by the skill.
    EXPECT_TRUE(desktops.entries.contains("vebo-old"));
    EXPECT_FALSE(QFile::exists(path)) << "it is taken over once";

    // New entries now go to the desktop, and one that came from the file can still be removed
    // there.
    ask(deed::AddEvent{"train", "2026-03-06 18:00"});
    EXPECT_TRUE(desktops.entries.values().join().contains("SUMMARY:train"));
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "lunch"}),
              "Removed: lunch, tomorrow at 13:00.");
}

TEST_F(CalendarRequests, ChangeWhatOthersHaveWritten) {
    desktops.isThere = true;
    // DURATION occurs twice, for the event and inside its alarm. A change of the event's time must
    // touch only the first.
    const QByteArray dentist = "SUMMARY:Dentist\r\nDTSTART:20260306T090000\r\nDURATION:PT1H\r\n"
                               "BEGIN:VALARM\r\nDURATION:PT5M\r\nEND:VALARM";
    desktops.entries["1"] = entryOf("VEVENT", "1", dentist);
    desktops.entries["2"] =
        entryOf("VEVENT", "2", "SUMMARY:Dentist\r\nDTSTART:20250306T090000"); // last year
    desktops.entries["vebo-3"] =
        entryOf("VEVENT", "vebo-3", "SUMMARY:gym\r\nDTSTART:20260302T180000\r\nRRULE:FREQ=DAILY");
    // Gives the name as find() completes it, or the text of the failure, without performing
    // anything.
    const auto nameOf = [&](const deed::RemoveEntry &deed) {
        const auto found = runTask(skill->find(deed, {}));
        return found ? found->name : found.error().text;
    };
    const deed::RemoveEntry removal{EntryKind::event, "the dentist"};
    // Last year's dentist has the same title but is over, so there is no question which one is
    // meant. The note about another program is missing for the gym below, whose UID has the
    // skill's prefix.
    EXPECT_EQ(nameOf(removal), "Dentist, tomorrow at 9:00 (another program has added it)");
    EXPECT_EQ(nameOf({EntryKind::event, "gym"}),
              "gym, every time it repeats since Monday, March 2 at 18:00");
    const deed::ChangeEntry move{EntryKind::event, "dentist", "2026-03-06 11:00"};
    ask(move);
    const QByteArray moved = desktops.entries["1"];
    // Accepts any start from 10:00 to 19:59 on that day, and wants the alarm's five minutes still
    // there.
    EXPECT_TRUE(moved.contains("DTSTART:20260306T1") && moved.contains("DURATION:PT5M"))
        << moved.toStdString();
    EXPECT_FALSE(moved.contains("DURATION:PT1H"));
    // The moved event goes, while last year's of the same name and the gym stay.
    ask(removal);
    EXPECT_EQ(desktops.entries.keys(), QStringList({"2", "vebo-3"}));
}

// The desktop offers no calendars to write to here, so new entries go to the skill's file while
// KOrganizer's are told along with them. A request to change one of those is refused with its full
// title, whatever part of it was said.
TEST_F(CalendarRequests, TellAlsoWhatKOrganizerKeeps) {
    desktops.korganizer = "BEGIN:VCALENDAR\r\n" +
                          entryOf("VEVENT", "1", "SUMMARY:Dentist\r\nDTSTART:20260306T090000") +
                          entryOf("VTODO", "2", "SUMMARY:Pay the choir") + "END:VCALENDAR\r\n";
    ask(deed::AddEvent{"lunch", "2026-03-06 13:00"});
    EXPECT_TRUE(read().contains("lunch"));
    EXPECT_EQ(agenda("tomorrow"), "You have 2 events tomorrow: Dentist at 9:00, lunch at 13:00.");
    const QString onlyRead = "“%1” is KOrganizer's, which I can only read: please change it there.";
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "dentist"}), onlyRead.arg("Dentist"));
    EXPECT_EQ(ask(deed::CompleteReminder{"choir"}), onlyRead.arg("Pay the choir"));
    EXPECT_EQ(ask(deed::RemoveEntry{EntryKind::event, "lunch"}),
              "Removed: lunch, tomorrow at 13:00.");
}

TEST_F(CalendarRequests, TellInAFewWordsWhatHappensOften) {
    const auto with = [&](const QByteArray &events) {
        write("BEGIN:VCALENDAR\r\n" + events + "END:VCALENDAR\r\n");
        return agenda("tomorrow");
    };
    const QByteArray ping = "SUMMARY:ping\r\nDTSTART:20200101T100000\r\nRRULE:FREQ=";
    // Once a minute makes 24 * 60 = 1440 events in a day, told as one item with a count.
    EXPECT_EQ(with(entryOf("VEVENT", "1", ping + "MINUTELY")),
              "You have 1440 events tomorrow: ping 1440 times.");
    // Events that come every second aren't counted out: the day has one, at the hour of the first.
    EXPECT_EQ(with(entryOf("VEVENT", "1", ping + "SECONDLY")),
              "You have one event tomorrow: ping at 10:00.");
    QByteArray many;
    for (int i = 0; i < 400; ++i)
        many += entryOf("VEVENT", QByteArray::number(i),
                        "SUMMARY:e" + QByteArray::number(i) + "\r\nDTSTART:20260306T100000");
    EXPECT_LT(with(many).size(), 200);
    // Eight of the 400 are named and 392 counted, which keeps the spoken sentence short.
    EXPECT_TRUE(with(many).endsWith("and 392 more."));
    // At some 28 characters a line the full list would run to about 11,000, so the text for a
    // brain is cut as well.
    EXPECT_LT(ask(deed::Agenda{"tomorrow"}).size(), 3000);
}

TEST_F(CalendarRequests, RemindTheUserAgainWhoWasAway) {
    ask(deed::AddReminder{"call Marco", "2026-03-05 12:30"});
    io.spoken.clear();
    io.model().voice().setUserAway(true);
    presence.idle = 2h;
    // The reminder is told once at 12:30 and then waits: with the user away it is neither repeated
    // nor taken as seen, though it is on show until 14:00.
    clock.advance(2h);
    EXPECT_EQ(io.spoken, QStringList("Reminder: call Marco."));
    EXPECT_EQ(io.model().notch().notices().size(), 1);
    io.model().voice().setUserAway(false);
    presence.idle = 0ms;
    // The first look after the return, at 14:00:01, tells it again. Its time on show counts only
    // from the next second, so eight seconds are reached at 14:00:09, within the ten that follow.
    clock.advance(1s);
    EXPECT_EQ(io.spoken.size(), 2);
    clock.advance(10s);
    EXPECT_TRUE(io.model().notch().notices().isEmpty());
    start();
    clock.advance(1min);
    EXPECT_EQ(io.spoken.size(), 2) << "it has been seen";
}

// A day alone gets 9:00, but for today that is over at noon, so it is 13:00. "Tonight" brings its
// own 18:00. A time that doesn't exist, such as 25:00, is refused and not dropped in favour of the
// day.
TEST_F(CalendarRequests, GiveAReminderForADayItsTime) {
    const std::pair<const char *, const char *> cases[] = {
        {"2026-03-06", "Added: milk, tomorrow at 9:00."},
        {"today", "Added: milk, today at 13:00."},
        {"tonight", "Added: milk, today at 18:00."},
        {"next week", "Added: milk, Monday, March 9 at 9:00."},
        {"2026-03-06 25:00", "I didn't get the date."},
    };
    for (const auto &[due, said] : cases) {
        QFile::remove(path);
        EXPECT_EQ(ask(deed::AddReminder{"milk", due}), said);
    }
}

TEST_F(CalendarRequests, AskWhichDayIsMeantAfterMidnight) {
    const std::pair<const char *, const char *> cases[] = {{"no", "today"}, {"friday", "tomorrow"}};
    for (const auto &[answer, day] : cases) {
        QFile::remove(path);
        // Twenty past midnight on Thursday: whoever is still up may mean Thursday by "tomorrow".
        // The reminder is kept for that day, and the question leaves room for Friday.
        clock.set(QDateTime({2026, 3, 5}, {0, 20}));
        start();
        EXPECT_EQ(ask(deed::AddReminder{"essay", "tomorrow 9:00"}),
                  "Added: essay, today at 9:00. Or did you mean Friday?");
        // A plain "no" rejects Friday and leaves the reminder where it is; a day as the answer
        // moves it. "friday" carries no intent of its own, so the open question has to read the
        // words.
        io.matter->take(
            {.text = answer,
             .answer = answer == QString("no") ? Intent(intent::Deny()) : Intent(intent::None()),
             .place = UserWords::Place::last});
        EXPECT_EQ(ask(deed::Reminders()), QString("- %1 9:00 essay").arg(day)) << answer;
    }
}

// At noon "this morning" is over. Nothing is kept until the answer gives a new time, and the title
// is remembered meanwhile; "no" drops the matter altogether.
TEST_F(CalendarRequests, AskAnewWhereTheirMomentIsOver) {
    for (const auto &[answer, listed] : {std::pair("at three", "- today 15:00 call Marco"),
                                         {"make it tomorrow at nine", "- tomorrow 9:00 call Marco"},
                                         {"I meant tomorrow", "- tomorrow 9:00 call Marco"},
                                         {"no", "You have no reminders."}}) {
        QFile::remove(path);
        start();
        EXPECT_EQ(ask(deed::AddReminder{"call Marco", "this morning"}),
                  "That's over already. When, then?");
        EXPECT_EQ(ask(deed::Reminders()), "You have no reminders.");
        // The answer goes through the real parser here, so the test also covers what that makes of
        // "make it tomorrow at nine" while a question is open.
        io.matter->take({.text = answer,
                         .answer = IntentParser::parse(answer, {.awaitingAnswer = true}),
                         .place = UserWords::Place::last});
        EXPECT_EQ(ask(deed::Reminders()), listed) << answer;
    }
    ask(deed::AddEvent{"breakfast", "2026-03-05 08:00"});
    EXPECT_TRUE(ask(deed::Agenda{"today"}).contains("8:00–9:00 breakfast")) << "it has been";
}

TEST_F(CalendarRequests, EndAHolidayWithItsLastDay) {
    // Three days in minutes: the 9th, 10th and 11th.
    ask(deed::AddEvent{"Sea", "2026-03-09", 3 * 24 * 60});
    const auto until = [](const char *end) {
        return deed::ChangeEntry{.name = "sea", .change = "", .until = end};
    };
    // The day named as the end is the last one of the holiday, unlike DTEND in the file. An hour
    // can't end an event that has only days, so "18:00" is refused.
    EXPECT_EQ(ask(until("2026-03-13")), "It's now: Sea, Monday, March 9 – Friday, March 13.");
    EXPECT_EQ(ask(until("18:00")), "I didn't get the date.");
}

TEST_F(CalendarRequests, AreKeptAndToldOnceForABrainThatRepeatsItself) {
    const deed::AddEvent dentist{"Dentist", "2026-03-06 15:00", 30};
    EXPECT_EQ(ask(dentist), "Added: Dentist, tomorrow at 15:00.");
    // The same title and start within one request is a repetition, even in small letters and
    // without the length: it adds nothing. After a new request of the user the answer says that
    // the event is there.
    EXPECT_EQ(ask(deed::AddEvent{"dentist", "2026-03-06 15:00"}), "");
    io.history().add({History::Kind::request, "put the dentist down"});
    EXPECT_EQ(ask(dentist), "Already there: Dentist, tomorrow at 15:00.");
    EXPECT_EQ(read().count("BEGIN:VEVENT"), 1);
}

TEST_F(CalendarRequests, StartWithAFileThatMakesNoSense) {
    ask(deed::AddEvent{"lunch", "2026-03-06 13:00"});
    const QByteArray whole = read();
    // Half a file breaks off inside the calendar, and the other text is none at all. In both cases
    // the skill has to start, say that it can't read the calendar and still take a new event.
    for (const QByteArray &broken : {whole.first(whole.size() / 2), QByteArray("hello")}) {
        write(broken);
        start();
        EXPECT_EQ(agenda("tomorrow"), "I can't access your calendar.");
        EXPECT_TRUE(ask(deed::AddEvent{"dinner", "2026-03-06 20:00"}).contains("dinner"));
    }
    QFile kept(path + ".bad");
    ASSERT_TRUE(kept.open(QFile::ReadOnly));
    // The second broken file has not replaced the copy of the first, which holds what is left of
    // the user's own entries.
    EXPECT_EQ(kept.readAll(), whole.first(whole.size() / 2));
}

} // namespace
