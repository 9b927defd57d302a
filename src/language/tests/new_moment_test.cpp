/*
 * Checks how words for a day or time become the next fitting moment, seen from a fixed date at
 * different hours. One test compares exact results in both languages, written as short strings by
 * a helper. The other tries many combinations and only demands that a moment, where there is one,
 * lies ahead and keeps the hour that was said.
 */
#include <gtest/gtest.h>

#include "language/new_moment.h"

namespace vebo {

using Missing = NewMoment::Missing;

// The last day of a year, so that each step to a later day also crosses into a new month and year.
static const QDate thursday(2026, 12, 31);

/// "+1 02:00": on the day after; "asks" where it is over.
static QString told(const QString &said, const QDateTime &now) {
    // Holds either a moment or the reason why there is none; the error may only be read in the
    // second case.
    const auto moment = NewMoment::of(said, now);
    if (!moment)
        return moment.error() == Missing::future ? "asks" : "unread";
    // Parts that don't apply stay empty, and the order is fixed: a repeated moment on the next day
    // reads "08:00 +1 once".
    return QString("%1%2%3%4")
        .arg(moment->at.toString("HH:mm"))
        .arg(moment->at.date() == now.date()
                 ? QString()
                 : QString(" +%1").arg(now.date().daysTo(moment->at.date())))
        .arg(moment->isRepeated ? " once" : "", moment->orOn ? " or later" : "");
}

TEST(NewMoment, IsTheNextThatFitsTheWords) {
    // Expected strings have to match the helper's output exactly. "stasera" at 18:10 moves to the
    // next full hour, 19:00, but "stasera alle otto" at 20:10 is over and asks. Shortly after
    // midnight "domani" may mean the day just begun, hence "or later". "martedì a otto" is 5 days
    // to Tuesday plus 7, so +12.
    struct {
        const char *italian, *english;
        QList<std::pair<int, const char *>> moments; ///< said at that hour and 10 minutes
    } const cases[] = {
        {"stasera",
         "tonight",
         {{0, "18:00"}, {9, "18:00"}, {18, "19:00"}, {20, "21:00"}, {23, "00:00 +1"}}},
        {"oggi pomeriggio",
         "this afternoon",
         {{8, "15:00"}, {15, "16:00"}, {17, "18:00"}, {18, "asks"}, {21, "asks"}}},
        {"stamattina", "this morning", {{1, "09:00"}, {9, "10:00"}, {12, "asks"}, {19, "asks"}}},
        {"stasera alle due",
         "tonight at two",
         {{1, "02:00"}, {3, "02:00 +1"}, {10, "02:00 +1"}, {20, "02:00 +1"}}},
        {"stasera 2:00 am", "tonight 2:00 am", {{1, "02:00"}, {20, "02:00 +1"}}},
        {"mezzanotte stasera", "midnight tonight", {{1, "00:00 +1"}, {22, "00:00 +1"}}},
        {"stasera alle otto", "tonight at eight", {{7, "20:00"}, {19, "20:00"}, {20, "asks"}}},
        {"domani sera",
         "tomorrow evening",
         {{2, "20:00 or later"}, {4, "20:00 +1"}, {21, "20:00 +1"}}},
        {"domani notte alle due", "tomorrow night at two", {{12, "02:00 +2"}, {22, "02:00 +2"}}},
        {"domani", "tomorrow", {{0, "09:00 or later"}, {5, "09:00 +1"}, {23, "09:00 +1"}}},
        {"domattina", "tomorrow morning", {{3, "09:00 or later"}, {20, "09:00 +1"}}},
        {"domani 2:30 am", "tomorrow 2:30 am", {{1, "02:30 or later"}, {2, "02:30 or later"}}},
        {"domani 1:00 am", "tomorrow 1:00 am", {{1, "01:00 +1"}, {14, "01:00 +1"}}},
        {"oggi", "today", {{7, "09:00"}, {9, "10:00"}, {23, "00:00 +1"}}},
        {"giovedì 9:00", "thursday 9:00", {{7, "09:00"}, {10, "09:00 +7"}}},
        {"giovedì 09:00", "thursday 09:00", {{7, "09:00"}, {10, "09:00 +7"}}},
        {"ogni giorno 8:00", "every day 8:00", {{7, "08:00 once"}, {8, "08:00 +1 once"}}},
        {"lunedì 07:00", "monday 07:00", {{0, "07:00 +4"}, {23, "07:00 +4"}}},
        {"tra venti minuti", "in 20 minutes", {{5, "05:30"}, {23, "23:30"}}},
        {"5:00", "5:00", {{3, "05:00"}, {10, "17:00"}, {20, "17:00 +1"}}},
        {"10:00 am", "10:00 am", {{3, "10:00"}, {20, "10:00 +1"}}},
        {"2026-12-31 05:00", "2026-12-31 05:00", {{4, "05:00"}, {5, "asks"}, {12, "asks"}}},
        {"2026-12-30", "2026-12-30 09:00", {{4, "asks"}}},
        {"il due gennaio", "january second", {{12, "09:00 +2"}}},
        {"il venti", "the twentieth", {{12, "09:00 +20"}}},
        {"l'otto alle 7", "on the eighth at 7", {{12, "07:00 +8"}}},
        {"il 15", "on the 15", {{12, "09:00 +15"}}},
        {"il primo", "on the first", {{12, "09:00 +1"}}},
        {"oggi a otto", "a week from today", {{12, "09:00 +7"}}},
        {"martedì a otto", "a week on Tuesday", {{12, "09:00 +12"}}},
        {"domani a otto alle 7:30 am", "a week tomorrow at 7:30 am", {{12, "07:30 +8"}}},
        {"mai", "never", {{12, "unread"}}},
    };
    // Both languages share one list of moments, so a row fails if they are understood differently.
    for (const auto &[italian, english, moments] : cases)
        for (const auto &[hour, moment] : moments)
            for (const char *const said : {italian, english})
                EXPECT_EQ(told(said, QDateTime(thursday, {hour, 10})), moment)
                    << said << " at " << hour;
}

TEST(NewMoment, IsNeverOver) {
    const QStringList days{"",       "oggi",      "stasera",   "stanotte",       "stamattina",
                           "domani", "domattina", "giovedì",   "questa mattina", "oggi pomeriggio",
                           "today",  "tonight",   "thursday",  "tomorrow",       "this evening",
                           "il 31",  "every day", "ogni sera", "2026-12-31",     "this weekend"};
    // Takes 24 hours, 20 days, 25 times and 3 forms, which makes 36,000 combinations. The time -1
    // stands for naming no time.
    for (int hour = 0; hour < 24; ++hour)
        for (const QString &day : days)
            for (int said = -1; said < 24; ++said)
                for (const char *const form : {"H:mm", "HH:mm", "h:mm ap"}) {
                    // The forms differ in what they leave open: 17 gives "17:00" twice and then
                    // "5:00 pm", while 5 gives "5:00", "05:00" and "5:00 am".
                    const QString time = said < 0 ? QString() : QTime(said, 0).toString(form);
                    const QString words = (day + ' ' + time).trimmed();
                    // On the full hour the time said can be exactly now, which the strict
                    // comparison below rules out.
                    const QDateTime now(thursday, {hour, 0});
                    const auto moment = NewMoment::of(words, now);
                    // Finding no moment is fine here, as some of these are already over.
                    if (moment) {
                        EXPECT_GT(moment->at, now) << qPrintable(words) << " at " << hour;
                        // Compared modulo 12 because a bare "5:00" said at 10 means 17:00, and 17
                        // % 12 is 5 again.
                        EXPECT_TRUE(said < 0 || moment->at.time().hour() % 12 == said % 12)
                            << qPrintable(words);
                    }
                }
}

} // namespace vebo
