/*
 * Checks which options are picked by what a user says in English or Italian. Each case gives the
 * words, the options on offer and the expected picks, and one loop runs them all. Options can be
 * named by place, by number or by their own words, with some room for misspelling. Where the words
 * are a question, a refusal, an exception or fit more than one reading, the result has to be
 * empty.
 */
#include "agents/approvals/option_matcher.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(OptionMatcher, FindsTheOptionsThatWereSaid) {
    const QStringList three{"Postgres", "SQLite", "A text file"};
    // The numbers run against the places, so "version 3" has to pick the first option by its name
    // and not the third.
    const QStringList versions{"Version 3", "Version 2", "Version 1"};
    // One option is the beginning of the other, so the fuller match has to win.
    const QStringList longer{"Postgres", "Postgres with replicas"};
    // Picking the first by mistake would do harm. "please delete the data" chooses it, while
    // "don't delete the data" and even "no delete the data" choose nothing.
    const QStringList risky{"Delete the data", "Keep it"};
    struct Case {
        const char *spoken;
        QStringList options;
        // Places counted from 0, in the order they were said: "third and first" gives 2, 0. A
        // place said twice counts once, as "first and last" of a single option shows.
        QList<int> picks;
    };
    // A bare number can mean a place or a part of the name. With "2 copies" and "3 copies", "two"
    // fits the first by name and the second by place, so nothing is picked; "option two" settles
    // it as the second. Small slips are forgiven in words, as in "phtos", but not in numbers:
    // "version 10.0.11" does not pick "Version 10.0.12". An option that shares most words but says
    // the opposite is not picked either.
    const Case cases[] = {
        {"La seconda!", three, {1}},
        {"2", three, {1}},
        {"third and first", three, {2, 0}},
        {"la prima e l'ultima", three, {0, 2}},
        {"the last one", three, {2}},
        {"the second one", three, {1}},
        {"one and the third one", three, {0, 2}},
        {"first and last", {"a"}, {0}},
        {"direi la seconda", three, {1}},
        {"I'd go with the second one", three, {1}},
        {"option number two please", three, {1}},
        {"which one is safer", risky, {}},
        {"what's SQLite again?", three, {}},
        {"cos'è postgres", three, {}},
        {"how about SQLite?", three, {1}},
        {"not the first", risky, {}},
        {"set a timer for one minute", risky, {}},
        {"don't delete the data", risky, {}},
        {"no delete the data", risky, {}},
        {"please delete the data", risky, {0}},
        {"delete the data", {"Don't delete the data", "Other"}, {}},
        {"I am bored", {"Red", "Blue"}, {}},
        {"tutte quante", three, {0, 1, 2}},
        {"all of them", three, {0, 1, 2}},
        {"number 7", three, {}},
        {"let's take sqlite", three, {1}},
        {"post gress", three, {0}},
        {"text file", three, {2}},
        {"neither of these", three, {}},
        {"version 3", versions, {0}},
        {"Postgres with replicas", longer, {1}},
        {"postgres with replicas please", longer, {1}},
        {"SQLite, but only for the tests", three, {}},
        {"the second one, but without the tests", three, {}},
        {"yes, the second", three, {1}},
        {"all but the first", three, {}},
        {"the first two", three, {}},
        {"postgres no", three, {}},
        {"two", {"2 copies", "3 copies"}, {}},
        {"option two", {"2 copies", "3 copies"}, {1}},
        {"the second", {"2 copies", "3 copies"}, {1}},
        {"the photos", {"Old photos", "New photos"}, {}},
        {"uninstall everything", {"Install everything", "Ask again"}, {}},
        {"install it", {"Uninstall it", "Keep it"}, {}},
        {"delete the history of the old letters",
         {"Keep the history of the old letters", "Ask again"},
         {}},
        {"the photos", {"Everything but the photos", "Nothing"}, {}},
        {"everything but the phtos", {"Everything but the photos", "Nothing"}, {0}},
        {"delete the letters keep the photos",
         {"Keep the letters, delete the photos", "Ask again"},
         {}},
        {"conservale", {"Conserva solo l'ultima", "Eliminale tutte"}, {}},
        {"keep them all", {"Keep none of them, delete all", "Ask again"}, {}},
        {"version 10.0.11", {"Version 10.0.12", "Other"}, {}},
        {"ten minutes", {"5 minutes", "10 minutes"}, {1}},
        {"dieci minuti", {"5 minuti", "10 minuti"}, {1}},
        {"version three", {"3.0", "2.0"}, {0}},
        {"version two", {"Version 3.0", "Version 2.0"}, {1}},
        {"version four", {"3.0", "2.0"}, {}},
        {"dark mode", {"Dark", "Light"}, {0}},
        {"modalità scura", {"Chiara", "Scura"}, {1}},
        {"the blue one", {"Red", "Blue"}, {1}},
        {"I'd take the red one please", {"Red", "Blue"}, {0}},
        {"quello blu", {"Rosso", "Blu"}, {1}},
        {"quella rossa", {"Blu", "Rosso"}, {1}},
        {"that one", {"Red", "Blue"}, {}},
        {"not the blue one", {"Red", "Blue"}, {}},
        {"quello più scuro", {"Rosso", "Blu"}, {}},
        {"", three, {}},
        {"first", {}, {}},
    };
    for (const Case &c : cases)
        EXPECT_EQ(OptionMatcher::match(c.spoken, c.options), c.picks) << c.spoken;
}
