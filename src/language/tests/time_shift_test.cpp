/*
 * Checks by how many seconds a sentence moves an alarm or a timer. The amount may stand in figures
 * or words, in English or Italian, before or after the word that asks for the shift. Sentences
 * that only mention a length of time, or set several times at once, give nothing.
 */
#include "language/time_shift.h"

#include <gtest/gtest.h>

using namespace vebo;
using namespace std::chrono_literals;

namespace {

TEST(TimeShift, IsReadFromWhateverStandsAroundIt) {
    // Without an amount "snooze" means five minutes, so 300; a bare number counts in minutes, so
    // "plus ten" is 600. "earlier" and "prima" make the shift negative. A new length ("make it
    // twelve minutes"), an amount corrected halfway ("3 min.. no 2") or a question gives no shift.
    const std::pair<const char *, std::optional<int>> cases[] = {
        {"snooze", 300},
        {"snooze it for ten minutes", 600},
        {"five more minutes please", 300},
        {"another half hour", 1800},
        {"remind me again in 10 minutes", 600},
        {"posponi la sveglia", 300},
        {"altri dieci minuti", 600},
        {"ancora un quarto d'ora", 900},
        {"cinque minuti ancora", 300},
        {"give me ten more", 600},
        {"mmh ancora uno", 60},
        {"ne voglio un altro", std::nullopt},
        {"fammi dormire altri dieci", 600},
        {"let me have ten more minutes", 600},
        {"I could use another ten minutes in bed", 600},
        {"ten more minutes wouldn't hurt", 600},
        {"lasciami stare a letto altri dieci minuti", 600},
        {"what can I cook in ten minutes", std::nullopt},
        {"what can you do in ten more minutes", std::nullopt},
        {"make the meeting ten minutes longer", std::nullopt},
        {"one more song", std::nullopt},
        {"one more 15 minutes after", std::nullopt},
        {"one more hour", 3600},
        {"plus ten", 600},
        {"aggiungici 3 min.. no 2", std::nullopt},
        {"push the alarm an hour earlier", -3600},
        {"sposta la sveglia di un'ora", 3600},
        {"sposta la sveglia un'ora prima", -3600},
        {"alarm 8 backup", std::nullopt},
        {"make it twelve minutes", std::nullopt},
        {"no, 4512", std::nullopt},
        {"set a timer for 5 minutes and another for 8", std::nullopt},
        {"mi serve una sveglia per le sei e una per le sei e un quarto", std::nullopt},
        {"metti la sveglia alle 6 e 45 e poi un timer di 2 minuti", std::nullopt},
        {"more", std::nullopt},
    };
    // A missing shift passes through transform as nullopt. The 20 minutes given to by limit no
    // result here: an hour earlier is still -3600.
    for (const auto &[text, seconds] : cases)
        EXPECT_EQ(TimeShift::of(text).transform(
                      [](const TimeShift &shift) { return int(shift.by(20min).count()); }),
                  seconds)
            << text;
}

} // namespace
