#include <gtest/gtest.h>

#include "language/calendar_formatting.h"
#include "language/day_phrase.h"

namespace vebo {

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
        {"questa", Days{in(0), in(0)}},
        {"2026-02-28", Days{{2026, 2, 28}, {2026, 2, 28}}},
        {"2026-02-30", std::nullopt},
        {"next", std::nullopt},
        {"il mio compleanno", std::nullopt},
    };
    for (const auto &[text, days] : cases)
        EXPECT_EQ(DayPhrase::parse(text, saturday), days) << text;
}

TEST(DayPhrase, ReadsMoments) {
    const QDate friday(2026, 1, 2);
    for (const char *text : {"2026-01-03 09:30", "2026-01-03T9:30", "2026-01-03T09:30:00",
                             "2026-01-03 09:30:00.000", "tomorrow at 9:30", "sabato alle 9:30"})
        EXPECT_EQ(DayPhrase::moment(text, friday), QDateTime({2026, 1, 3}, {9, 30})) << text;
    EXPECT_EQ(DayPhrase::moment("2026-01-03T09:30:00+05:00", friday),
              QDateTime({2026, 1, 3}, {4, 30}, Qt::UTC));
    for (const char *text : {"domani", "2026-01-03", "2026-02-30 09:30", "2026-01-03 24:30"})
        EXPECT_EQ(DayPhrase::moment(text, friday), std::nullopt) << text;
}

TEST(CalendarFormatting, SpeaksOfDaysInBothLanguages) {
    const QDate day(2026, 1, 3);
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day, Language::italian), "oggi");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(-1), Language::english), "tomorrow");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(1), Language::italian),
              "sabato 3 gennaio");
    EXPECT_EQ(CalendarFormatting::relativeDay(day, day.addDays(-2), Language::english),
              "Saturday, January 3");
    EXPECT_EQ(CalendarFormatting::time({7, 5}), "7:05");
}

} // namespace vebo
