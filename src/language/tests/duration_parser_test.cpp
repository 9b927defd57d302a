/*
 * Feeds Italian and English phrases to the parser's two readings of a text, a length of time in
 * seconds and a time of day, and compares the results with tables. Both readings return an
 * optional, so each has a table of phrases that give a value and one of phrases that give none.
 * The tables lean on each other: "wake me in twenty five minutes" holds numbers that could pass
 * for a clock time and must not.
 */
#include "language/duration_parser.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace vebo {

TEST(DurationParser, durations) {
    // A number without a unit counts in the next smaller one: "2h 30" is 2 * 3600 + 30 * 60 =
    // 9000, and "10 minuti e 30" is 600 + 30 = 630. It is left out where it counts something else,
    // as the 3 in "timer 10 minuti 3 uova". A point makes a fraction, a comma does not: "1,5 ore"
    // gives the 18000 of five hours. Half a second becomes 1, not 0.
    const std::pair<QString, int> cases[] = {
        // Digits
        {u"tra 10 minuti"_s, 600},
        {u"10min"_s, 600},
        {u"90s"_s, 90},
        {u"2h"_s, 7200},
        {u"1h30"_s, 5400},
        {u"2h 30"_s, 9000},
        {u"2h30m"_s, 9000},
        {u"1h5min30s"_s, 3930},
        {u"1.5 ore"_s, 5400},
        {u"1,5 ore"_s, 18000},
        // Words
        {u"venticinque minuti"_s, 1500},
        {u"ventun minuti"_s, 1260},
        {u"twenty-five minutes"_s, 1500},
        {u"ventotto secondi"_s, 28},
        {u"cento secondi"_s, 100},
        {u"cento venti secondi"_s, 120},
        {u"one hundred and twenty minutes"_s, 7200},
        {u"two hundred seconds"_s, 200},
        {u"settanta minuti"_s, 4200},
        {u"timer for seventy five minutes"_s, 4500},
        {u"un'ora e settantacinque minuti"_s, 8100},
        {u"2hrs 30 minutes"_s, 9000},
        // Halves and quarters
        {u"un'ora meno un quarto"_s, 2700},
        {u"un'ora e mezza"_s, 5400},
        {u"an hour and a half"_s, 5400},
        {u"mezz'ora"_s, 1800},
        {u"mezzora"_s, 1800},
        {u"half an hour"_s, 1800},
        {u"half a second"_s, 1},
        {u"un quarto d'ora"_s, 900},
        {u"tre quarti d'ora"_s, 2700},
        {u"three quarters of an hour"_s, 2700},
        {u"un'ora e un quarto"_s, 4500},
        {u"an hour and a quarter"_s, 4500},
        {u"due ore e tre quarti"_s, 9900},
        {u"un minuto e mezzo"_s, 90},
        {u"two and a half hours"_s, 9000},
        {u"twenty and a half minutes"_s, 1230},
        {u"two and a quarter hours"_s, 8100},
        {u"one and three quarter hours"_s, 6300},
        // Several units
        {u"5 minuti e 30 secondi"_s, 330},
        {u"2 ore e 30"_s, 9000},
        {u"10 minuti e 30"_s, 630},
        // Among other words
        {u"timer di 2 ore e 30 per la pasta"_s, 9000},
        {u"timer 2 hours 30 for the roast"_s, 9000},
        {u"timer 10 minuti 3 uova"_s, 600},
        {u"timer di un'ora circa e mezza"_s, 5400},
        {u"set a 10 minute timer for the eggs"_s, 600},
        {u"tra 20 minuti di fare una pausa di 5 minuti"_s, 1200},
        {u"in an hour to call room 12"_s, 3600},
        {u"un'ora e un caffè"_s, 3600},
    };
    for (const auto &[text, seconds] : cases)
        EXPECT_EQ(DurationParser::seconds(text), seconds) << qPrintable(text);
}

TEST(DurationParser, noDuration) {
    // One unreadable part voids the whole: "2 giorni e 3 ore" must not shrink to the 10800 seconds
    // of its hours. 600000 hours are 2,160,000,000 seconds, just above the 2,147,483,647 that a
    // 32-bit int holds.
    const QString cases[] = {
        u""_s,
        u"alle 5"_s,
        u"5 lunghi minuti"_s,
        u"un paio di minuti"_s,
        u"0 minuti"_s,
        u"2 giorni e 3 ore"_s,
        // Too long for a number of seconds
        u"99999999999999999999 minuti"_s,
        u"600000 ore"_s,
        QString(1000, u'9') + u" minuti e 5 secondi"_s,
    };
    // The message is cut to 60 characters because one case has a thousand digits.
    for (const QString &text : cases)
        EXPECT_EQ(DurationParser::seconds(text), std::nullopt) << qPrintable(text.left(60));
}

TEST(DurationParser, clockTimes) {
    // Minutes are taken off after the hour is settled, across midnight too: "quarter to twelve
    // tonight" is 0:00 less 15 minutes, so 23:45. "di notte" depends on the hour: 10 becomes 22, 2
    // stays 2 and 12 becomes 0. A greeting is no part of the day, so "good evening, wake me at 7"
    // stays at 7:00.
    const std::tuple<QString, int, int> cases[] = {
        {u"alle 7 e 30"_s, 7, 30},
        {u"alle sette e mezza di sera"_s, 19, 30},
        {u"alle 7 e un quarto"_s, 7, 15},
        {u"alle 7 e tre quarti"_s, 7, 45},
        {u"le 8 meno un quarto"_s, 7, 45},
        {u"le 9 meno 10"_s, 8, 50},
        {u"all'una e dieci"_s, 1, 10},
        {u"sveglia alle 6.45"_s, 6, 45},
        {u"at 19.45"_s, 19, 45},
        {u"at 11:30"_s, 11, 30},
        {u"seven forty five"_s, 7, 45},
        {u"seven oh five"_s, 7, 5},
        {u"alle sette e zero cinque"_s, 7, 5},
        {u"imposta 2 sveglie alle 7"_s, 7, 0},
        {u"set the alarm to 7"_s, 7, 0},
        // Past and to
        {u"a quarter past seven"_s, 7, 15},
        {u"half past twelve am"_s, 0, 30},
        {u"half six"_s, 6, 30},
        {u"twenty past seven"_s, 7, 20},
        {u"at twenty five past seven"_s, 7, 25},
        {u"wake me at twenty to seven"_s, 6, 40},
        {u"ten minutes to five pm"_s, 16, 50},
        {u"from 5 to 7"_s, 5, 0},
        // Parts of the day
        {u"7pm"_s, 19, 0},
        {u"7 pm"_s, 19, 0},
        {u"7 p.m."_s, 19, 0},
        {u"7 p. m."_s, 19, 0},
        {u"at 7 30pm"_s, 19, 30},
        {u"12am"_s, 0, 0},
        {u"alle 10 di notte"_s, 22, 0},
        {u"alle 2 di notte"_s, 2, 0},
        {u"alle 12 di notte"_s, 0, 0},
        {u"stasera alle 8"_s, 20, 0},
        {u"domani mattina alle 12"_s, 12, 0},
        {u"good evening, wake me at 7"_s, 7, 0},
        // Noon and midnight
        {u"mezzogiorno"_s, 12, 0},
        {u"midnight"_s, 0, 0},
        {u"midnight tonight"_s, 0, 0},
        {u"twelve tonight"_s, 0, 0},
        {u"quarter to twelve tonight"_s, 23, 45},
        {u"svegliami a mezzogiorno e mezzo"_s, 12, 30},
        {u"mezzanotte meno dieci"_s, 23, 50},
        {u"quarter to midnight"_s, 23, 45},
        {u"pranzo a mezzogiorno 2 ospiti"_s, 12, 0},
        {u"svegliami tra 2 giorni alle 7"_s, 7, 0},
    };
    // An empty optional never equals a ClockTime, so a phrase that isn't understood fails here as
    // well.
    for (const auto &[text, hour, minute] : cases)
        EXPECT_EQ(DurationParser::clockTime(text), ClockTime(hour, minute)) << qPrintable(text);
}

TEST(DurationParser, noClockTime) {
    // Hours and minutes out of range give nothing instead of being wrapped or cut, as do numbers
    // with too many digits.
    const QString cases[] = {
        u""_s,
        u"svegliami"_s,
        u"alle 25"_s,
        u"alle 7.75"_s,
        u"le 7 meno 99"_s,
        u"5 minuti"_s,
        u"99999999999999999999pm"_s,
        u"alle 99999999999999999999"_s,
        // Durations
        u"svegliami tra 1 ora"_s,
        u"svegliami fra un'ora e 20"_s,
        u"wake me in twenty five minutes"_s,
        u"wake me in one hundred minutes"_s,
        u"twenty five minutes"_s,
    };
    for (const QString &text : cases)
        EXPECT_EQ(DurationParser::clockTime(text), std::nullopt) << qPrintable(text);
}

} // namespace vebo
