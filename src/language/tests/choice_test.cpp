/*
 * Checks how an answer to "which one?" is matched with the candidates on offer, by name, position,
 * length, time left, day or hour. The answer has to be about the choice as a whole, so a new
 * request that happens to contain a candidate's name picks nothing.
 */
#include "language/choice.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Choice, IsReadFromAWholeAnswer) {
    const QDateTime now(QDate(2026, 3, 5), QTime(12, 0));
    // The last two numbers are seconds, the full length and what is left: "3 minutes" finds the
    // tea by its 180, "dieci minuti" the pasta by its 600.
    const QList<Candidate> timers{{"1", "tea", {}, {300, 180}}, {"2", "pasta", {}, {600, 540}}};
    // Now is a Thursday at noon, so the second dentist is on Monday at 9:00 and Marco on Monday at
    // 12:00.
    const QList<Candidate> entries{{"a", "Dentist", now.addDays(1)},
                                   {"b", "Dentist", now.addDays(4).addSecs(-3 * 3600)},
                                   {"c", "Call Marco", now.addDays(4)}};
    const QList<Candidate> deeds{{"v", "Volume 40%"},
                                 {"w", "Claude Code · orto: docs.txt work changes agent"}};
    // In `chosen`, "-" means that the words are no choice, while an empty string means a choice
    // that fits several and settles on none, as "the dentist" does here.
    const struct {
        QList<Candidate> of;
        const char *answer, *chosen;
    } cases[] = {
        {timers, "pasta", "2"},
        {timers, "the pasta one please", "2"},
        {timers, "quello della pasta", "2"},
        {timers, "the first one", "1"},
        {timers, "la prima", "1"},
        {timers, "the last", "2"},
        {timers, "both", "1 2"},
        {timers, "tutti e due", "1 2"},
        {timers, "all of them", "1 2"},
        {timers, "tea and pasta", "1 2"},
        {timers, "all but the tea", "2"},
        {timers, "the one for 5 minutes", "1"},
        {timers, "quello da dieci minuti", "2"},
        {timers, "3 minutes", "1"},
        {timers, "the one with 9 minutes left", "2"},
        {timers, "cancel the second one", "2"},
        {timers, "the rice", "-"},
        {timers, "what is the weather like", "-"},
        {timers, "set a timer for 5 minutes", "-"},
        {timers, "a recipe for pasta", "-"},
        {timers, "go back", "-"},
        {{{"x", "Bus 38"}, {"y", "Bus 12"}}, "38", "x"},
        {deeds, "the agent's work", "w"},
        {deeds, "the volume", "v"},
        {deeds, "what did claude write in orto", "-"},
        {deeds, "commit that and open a pull request in orto", "-"},
        {entries, "tomorrow's", "a"},
        {entries, "Marco", "c"},
        {entries, "the one at nine", "b"},
        {entries, "the dentist", ""},
        {entries, "the dentist on Monday", "b"},
    };
    for (const auto &[of, answer, chosen] : cases)
        EXPECT_EQ(chosenIn(answer, of, now).value_or(QStringList("-")).join(' '), chosen) << answer;
}
