/*
 * Checks how phrases become days and moments, and how days and hours are put back into words.
 * DayPhrase yields a range of days with an optional hour, When a single day, an hour or both, and
 * CalendarFormatting the spoken form. Each test passes in its own present, so results do not
 * depend on the date of the run. Two tests change the language or the time zone for the process
 * and undo that at their end.
 */
#include <gtest/gtest.h>

#include "language/calendar_formatting.h"
#include "language/day_phrase.h"
#include "language/when.h"

namespace vebo {

// From a Saturday, "saturday" is today and "next saturday" is seven days on. "questa settimana"
// covers what is left of the week, two days, and "next week" runs from Monday to Sunday, days 2 to
// 8. An hour in the third place is where a part of the day begins.
TEST(DayPhrase, NamesDays) {
    const QDate saturday(2026, 1, 3);
    const auto in = [&](int days) { return saturday.addDays(days); };
    using Days = DayPhrase::Days;
    const std::pair<const char *, std::optional<Days>> cases[] = {
        {"", Days{in(0), in(0)}},
        {"Oggi", Days{in(0), in(0)}},
        {"domani", Days{in(1), in(1)}},
        {"sunday", Days{in(1), in(1)}},
        {"dopodomani", Days{in(2), in(2)}},
        {"the day after tomorrow", Days{in(2), in(2)}},
        {"weekend", Days{in(0), in(1)}},
        {"prossimo fine settimana", Days{in(7), in(8)}},
        {"lunedì", Days{in(2), in(2)}},
        {"saturday", Days{in(0), in(0)}},
        {"next saturday", Days{in(7), in(7)}},
        {"sabato prossimo", Days{in(7), in(7)}},
        {"questa settimana", Days{in(0), in(1)}},
        {"next week", Days{in(2), in(8)}},
        {"sabato domenica", Days{in(0), in(1)}},
        {"stasera", Days{in(0), in(0), {18, 0}}},
        {"this afternoon", Days{in(0), in(0), {12, 0}}},
        {"lunedì sera", Days{in(2), in(2), {18, 0}}},
        {"afternoon", std::nullopt},
        {"questa", Days{in(0), in(0)}},
        {"2026-02-28", Days{{2026, 2, 28}, {2026, 2, 28}}},
        {"March 5", Days{{2026, 3, 5}, {2026, 3, 5}}},
        {"March twenty-fifth", Days{{2026, 3, 25}, {2026, 3, 25}}},
        {"fifth of March", Days{{2026, 3, 5}, {2026, 3, 5}}},
        {"ventitré marzo", Days{{2026, 3, 23}, {2026, 3, 23}}},
        {"2026-02-30", std::nullopt},
        {"next", std::nullopt},
        {"il mio compleanno", std::nullopt},
    };
    for (const auto &[text, days] : cases)
        EXPECT_EQ(DayPhrase::parse(text, saturday), days) << text;
}

// It is Monday at 19:30, so "monday 10:00" has passed and means the next one. "Thursday 7" is a
// date because January 7 is a Thursday; January 8 is not, so in "Thursday 8" the number is read as
// an hour. Midnight ends the day for "tonight" but begins it for "tomorrow", and both give the
// 29th at 00:00.
TEST(When, ReadsDaysAndHoursHoweverTheyAreWritten) {
    const QDateTime monday({2026, 12, 28}, {19, 30});
    // An expected text holds just what was said: a day alone has no hour, and "noon" has no day.
    // Contradictions, ranges, repetitions and leftover words give nothing rather than a part of
    // the answer.
    const struct {
        const char *text, *when; ///< of the second nothing is understood
    } cases[] = {
        {"2026-12-31 13:00", "2026-12-31 13:00"},
        {"2026-12-31T9:30:00.000", "2026-12-31 09:30"},
        {"20261231T130000Z", "2026-12-31 13:00"},
        {"13:00 2026-12-31", "2026-12-31 13:00"},
        {"Tuesday 29 December at 13:00", "2026-12-29 13:00"},
        {"February 1, 2027 at 6:30 PM", "2027-02-01 18:30"},
        {"1 febbraio alle 9", "2027-02-01 9:00"},
        {"30/12/2026 18.30", "2026-12-30 18:30"},
        {"the day after tomorrow at 10", "2026-12-30 10:00"},
        {"domani alle nove", "2026-12-29 9:00"},
        {"tonight at 8", "2026-12-28 20:00"},
        {"midnight tonight", "2026-12-29 00:00"}, // it ends the day
        {"tonight 00:00", "2026-12-29 00:00"},
        {"tomorrow 00:00", "2026-12-29 00:00"},
        {"2027-04", "2027-04-01"},
        {"April 2027", "2027-04-01"},
        {"in aprile", "2027-04-01"},
        {"tomorrow 11.15pm", "2026-12-29 23:15"},
        {"saturday evening", "2027-01-02 20:00"},
        {"sabato", "2027-01-02"},
        {"monday 10:00", "2027-01-04 10:00"},
        {"giovedì 31 alle 17:30", "2026-12-31 17:30"},
        {"Thursday 7", "2027-01-07"},
        {"Thursday 8", "2026-12-31 8:00"}, // which is a Friday
        {"half past six in the evening", "18:30"},
        {"noon", "12:00"},
        {"in 20 minutes", "2026-12-28 19:50"},
        {"tra un'ora e mezza", "2026-12-28 21:00"},
        {"Thursday, 2026-12-29", ""}, // it is a Tuesday
        {"2026-12-31 2027-01-07 10:00", ""},
        {"2026-02-30 09:30", ""},
        {"2026-01-03 24:30", ""},
        {"13:00-14:00", ""},
        {"every monday", ""},
        {"Dentist at 5", ""},
        {"", ""},
    };
    for (const auto &[text, when] : cases)
        EXPECT_EQ(When::of(text, monday).value_or(When()).text(), when) << text;
}

// The first reading relies on English being set, where the month comes first: March 1. In Italian
// the same digits are January 3.
TEST(When, TakesAMonthForWhatItIsWhereTheUserLives) {
    const QDateTime now({2026, 12, 28}, {19, 30});
    EXPECT_EQ(When::of("03/01/2027", now)->day, QDate(2027, 3, 1));
    setUserLanguage(Language::italian);
    EXPECT_EQ(When::of("03/01/2027", now)->day, QDate(2027, 1, 3));
    // The setting outlives the test, and later ones expect English.
    setUserLanguage(Language::english);
}

// Models put a zone behind the user's own time.
TEST(When, IsInTheUsersOwnTime) {
    // Has to come before `now` is built, as that is in local time. In July Rome is two hours ahead
    // of UTC: 09:00 at -04:00 is 13:00 UTC and so 15:00. A Z, or an offset that Rome itself uses
    // in winter or summer, leaves the written 15:00 alone.
    qputenv("TZ", "Europe/Rome");
    const QDateTime now({2026, 1, 3}, {9, 0});
    const std::pair<const char *, QTime> cases[] = {
        {"2026-07-03T15:00:00Z", {15, 0}},
        {"2026-07-03T15:00+01:00", {15, 0}},
        {"2026-07-03T15:00+02:00", {15, 0}},
        {"2026-07-03T09:00:00-04:00", {15, 0}},
        {"2026-07-03 09:00 America/New_York", {15, 0}},
    };
    for (const auto &[text, time] : cases)
        EXPECT_EQ(When::of(text, now)->time, time) << text;
    // Otherwise later tests in this process would still run on Rome's time.
    qunsetenv("TZ");
}

// The second argument is today. With today a day earlier the date is "tomorrow"; yesterday and the
// day after tomorrow are written out as dates.
TEST(CalendarFormatting, SpeaksOfDaysInBothLanguages) {
    const QDate day(2026, 1, 3);
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day, Language::italian), "oggi");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(-1), Language::english), "tomorrow");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(1), Language::italian),
              "sabato 3 gennaio");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(-2), Language::english),
              "Saturday, January 3");
    EXPECT_EQ(CalendarFormatting::time({7, 5}), "7:05");
    // One o'clock is singular in Italian and loses a vowel, so it needs its own forms: "è l'una",
    // "all'1:24".
    for (const auto &[time, it, at] : {std::tuple(QTime(7, 5), "sono le 7:05", "alle 7:05"),
                                       std::tuple(QTime(1, 24), "è l'una e 24", "all'1:24"),
                                       std::tuple(QTime(1, 0), "è l'una", "all'1:00")}) {
        EXPECT_EQ(CalendarFormatting::itIs(time, Language::italian), QString::fromUtf8(it));
        EXPECT_EQ(CalendarFormatting::at(time, Language::italian), at);
    }
}

} // namespace vebo
