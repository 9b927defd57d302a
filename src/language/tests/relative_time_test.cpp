/*
 * Checks the wording of a time gone by in English and Italian, each in a brief and a whole form.
 * Ages sit on both sides of the points where the unit changes, such as 59 and 60 seconds.
 */
#include "language/relative_time.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(RelativeTime, SaysHowLongAgo) {
    // A fixed present keeps the results independent of the clock.
    const QDateTime now(QDate(2026, 3, 5), QTime(12, 0));
    const std::vector<std::tuple<qint64, QString, QString>> cases{
        {-100, "now, a few seconds ago", "ora, pochi secondi fa"},
        {59, "now, a few seconds ago", "ora, pochi secondi fa"},
        {60, "1 min ago, 1 minute ago", "1 min fa, 1 minuto fa"},
        {3599, "59 min ago, 59 minutes ago", "59 min fa, 59 minuti fa"},
        {3600, "1 hr ago, 1 hour ago", "1 ora fa, 1 ora fa"},
        {86'399, "23 hr ago, 23 hours ago", "23 ore fa, 23 ore fa"},
        {3 * 86'400, "3 days ago, 3 days ago", "3 giorni fa, 3 giorni fa"},
        {8 * 86'400, "1 week ago, 1 week ago", "1 settimana fa, 1 settimana fa"},
        {400 * 86'400, "1 year ago, 1 year ago", "1 anno fa, 1 anno fa"},
    };
    for (const auto &[seconds, english, italian] : cases) {
        // A negative age puts the date after the present: -100 is 100 seconds ahead and still
        // reads as now. Units round down, so 86,399 seconds are 23 hours.
        const auto said = [&, date = now.addSecs(-seconds)](Language language) {
            return relativeTime(date, now, language, TimeUnits::brief) + ", " +
                   relativeTime(date, now, language, TimeUnits::whole);
        };
        EXPECT_EQ(said(Language::english), english);
        EXPECT_EQ(said(Language::italian), italian);
    }
}
