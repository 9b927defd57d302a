/*
 * Checks when one request is split into several wishes. The request is parsed whole first, and
 * that intent goes into the splitter together with the text and the context. Plain commands come
 * back as one wish each, or not at all if some part can't stand alone. Requests that also hold a
 * task for an agent come back undivided, as a single wish.
 */
#include "language/several_wishes.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(SeveralWishes, AreFoundWhereARuleKnowsEach) {
    // The expected wishes are joined by "|". A joining word such as "then" is dropped while "also"
    // stays, and an opening "cool" is left out, which leaves a list of one.
    const struct {
        const char *request;
        const char *wishes; ///< none where a part is for a brain
    } cases[] = {
        {"stop the music and set a timer for 3 minutes",
         "stop the music|set a timer for 3 minutes"},
        {"ferma la musica, spegni il wifi e metti una sveglia alle 7",
         "ferma la musica|spegni il wifi|metti una sveglia alle 7"},
        {"timer 20 minutes laundry, then volume at 20", "timer 20 minutes laundry|volume at 20"},
        {"mute, also remind me at six to bring wine", "mute|also remind me at six to bring wine"},
        {"cool, set an alarm for 7", "set an alarm for 7"},
        {"no, set an alarm for 7", ""}, // another one may be meant
        {"turn on the wifi but not the bluetooth", ""},
        {"tomorrow wake me at 7:15 and remind me at 9 to pay the rent", ""}, // of the same day
        {"remind me to take my pill at 8 and at 20", ""},
        {"timer 25 minuti per il lavoro, poi 5 per la pausa", ""}, // one after the other
        {"set a timer for ten minutes and tell me when it's over", ""},
        {"set a timer for ten minutes and make it loud", ""},
        {"open the letter and read it to me", ""},
        {"I hate alarms and timers", ""},
        {"make a note, essay idea, why everyone bakes", ""}, // all of it may be the note
        {"search for cats and dogs", ""},
    };
    for (const auto &[request, wishes] : cases) {
        QStringList found;
        for (const KnownWish &wish : severalWishes(request, IntentParser::parse(request), {}))
            found += wish.text;
        // An empty list joins to "", so the rows with no wishes need no check of their own.
        EXPECT_EQ(found.join('|').toStdString(), wishes) << request;
    }
}

TEST(SeveralWishes, WithAnAgentsTaskAreForABrain) {
    const ParseContext context{.projectNames = {"bakery", "sito"}};
    // About 7,000 characters with an agent's name 500 times over, which must still count as one
    // task.
    const QString log = "claude, fix this: " + QString("codex failed, ").repeated(500);
    // The first row spells out its pair because the braced rows after it take their type from it.
    for (const auto &[request, areSeveral] : {
             std::pair(QString("Claude, add a price list to bakery and codex, add a map to sito"),
                       true),
             {"di' a claude di sistemare il menu e intanto ricordami alle 18 di chiamare mamma",
              true},
             {"tell claude to read the logs and tell me what went wrong", false},
             {"ask codex to fix the menu and note the changes in the readme", false},
             {"ask claude to add a map and a menu to bakery", false},
             {log, false},
         }) {
        // The parser and the splitter get the same context, so both know the same project names.
        const auto wishes = severalWishes(request, IntentParser::parse(request, context), context);
        // This stops the test on a wrong count, before the first wish is read from a list that may
        // be empty.
        ASSERT_EQ(wishes.size(), areSeveral ? 1 : 0) << request.toStdString();
        // The prompt must equal the full request, with both the agent's task and the rest still in
        // it.
        if (areSeveral)
            EXPECT_EQ(wishes[0].intent, Intent(intent::Ask{.prompt = request}));
    }
}
