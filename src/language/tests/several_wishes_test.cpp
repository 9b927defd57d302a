#include "language/several_wishes.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(SeveralWishes, AreFoundWhereARuleKnowsEach) {
    const struct {
        const char *request;
        const char *wishes; ///< none where a part is for a brain
    } cases[] = {
        {"stop the music and the timer", "stop the music|stop the timer"},
        {"ferma la musica, il timer e la sveglia",
         "ferma la musica|ferma il timer|ferma la sveglia"},
        {"turn off the wifi and the bluetooth", "turn off the wifi|turn off the bluetooth"},
        {"timer 20 minutes laundry, then volume at 20", "timer 20 minutes laundry|volume at 20"},
        {"cool, set an alarm for 7", "set an alarm for 7"},
        {"right, set an alarm for 7", "set an alarm for 7"},
        {"no, set an alarm for 7", ""}, // another one may be meant
        {"timer 5 minutes for the tea and 12 for the rice",
         "timer 5 minutes for the tea|timer 12 minutes for the rice"},
        {"timer 5 minuti per il te e 12 per il pane",
         "timer 5 minuti per il te|timer 12 minuti per il pane"},
        {"timer 25 minuti per il lavoro, poi 5 per la pausa", ""}, // one after the other
        {"set a timer for the pasta, 9 minutes, and then one for the eggs", ""},
        {"remind me in an hour to take the washing out and at 6 to ring the garage",
         "remind me in an hour to take the washing out|remind me at 6 to ring the garage"},
        {"ricordami alle 15 di passare a scuola e tra un'ora di chiamare Leo",
         "ricordami alle 15 di passare a scuola|ricordami tra un'ora di chiamare Leo"},
        {"remind me to call dad on sunday and to pay the rent on monday",
         "remind me to call dad on sunday|remind me to pay the rent on monday"},
        {"ricordami di comprare il pane domani e di ritirare il pacco alle 11",
         "ricordami di comprare il pane domani|ricordami di ritirare il pacco alle 11"},
        {"remind me to book the room for monday and tuesday on friday", ""},
        {"set a timer for ten minutes and tell me who Dante was",
         "set a timer for ten minutes|tell me who Dante was"},
        {"don't play music, just set a timer for 3 minutes", "just set a timer for 3 minutes"},
        {"set a timer for ten minutes and tell me when it's over", ""},
        {"set a timer for ten minutes and make it loud", ""},
        {"what's the weather in Bari on Saturday, do I need a coat",
         "what's the weather in Bari on Saturday"},
        {"I hate alarms and timers", ""},
        {"remind me to take my pill at 8 and at 20", ""},
        {"turn on the wifi but not the bluetooth", ""},
        {"open the letter and read it to me", ""},
        {"tell claude to fix the header and set a timer for 3 minutes",
         "tell claude to fix the header|set a timer for 3 minutes"},
        {"di' a claude di sistemare il menu e intanto ricordami alle 18 di chiamare mamma",
         "di' a claude di sistemare il menu|intanto ricordami alle 18 di chiamare mamma"},
        {"tell claude to read the logs and tell me what went wrong", ""},
        {"cerca il contratto e mandalo a Luisa", ""},
        {"note: the cabin's code is 12, also remind me at six to bring wine",
         "note: the cabin's code is 12|also remind me at six to bring wine"},
        {"make a note, essay idea, why everyone bakes", ""}, // all of it may be the note
        {"search for cats and dogs", ""},
        {"ask codex to fix the menu and note the changes in the readme", ""},
        {"Claude, add a price list to bakery and codex, add a map to sito",
         "Claude, add a price list to bakery|codex, add a map to sito"},
        {"Claude, add a price list to bakery, codex, add a map to sito",
         "Claude, add a price list to bakery|codex, add a map to sito"},
        {"claude code, in bakery add a price list, and codex in sito add a map and a footer",
         "claude code, in bakery add a price list|codex in sito add a map and a footer"},
        {"ask claude to add a price list and a menu to bakery and codex to add a map to sito",
         "ask claude to add a price list and a menu to bakery|codex to add a map to sito"},
        {"Claude, aggiungi un listino a bakery e codex, aggiungi una mappa a sito",
         "Claude, aggiungi un listino a bakery|codex, aggiungi una mappa a sito"},
        {"di' a claude di aggiungere un listino in bakery e a codex di aggiungere una mappa in "
         "sito",
         "di' a claude di aggiungere un listino in bakery|a codex di aggiungere una mappa in sito"},
        {"Codex fixes the tests in bakery and Claude the login in sito",
         "Codex fixes the tests in bakery|Claude the login in sito"},
        {"claude, write: a.txt in bakery and codex, write: b.txt and c.txt",
         "claude, write: a.txt in bakery|codex, write: b.txt and c.txt"},
        {"gemini, add a map, a menu and a list in sito and claude, test the login and the search, "
         "and codex, stop",
         "gemini, add a map, a menu and a list in sito|"
         "claude, test the login and the search|codex, stop"},
        {"in bakery, gemini aggiungi una mappa e un menu, claude prova il login e la ricerca e "
         "ricordami alle 18 di chiamare mamma",
         "in bakery, gemini aggiungi una mappa e un menu|claude prova il login e la ricerca|"
         "ricordami alle 18 di chiamare mamma"},
        {"claude, fix the login and remove codex from the readme", ""},
        {"commit claude's changes first and merge codex after that", ""}, // that is its work
        {"commit the changes and ask codex to add a map and a menu to bakery",
         "commit the changes|ask codex to add a map and a menu to bakery"},
        {"have claude fix the tests in bakery while codex fixes the login in sito", ""},
    };
    const ParseContext context{.projectNames = {"bakery", "sito"},
                               .isMusic = [](const QString &name) { return name == "jazz"; }};
    for (const auto &[request, wishes] : cases) {
        QStringList found;
        for (const KnownWish &wish :
             severalWishes(request, IntentParser::parse(request, context), context))
            found += wish.text;
        EXPECT_EQ(found.join('|').toStdString(), wishes) << request;
    }
    const QString log = "claude, fix this: " + QString("codex failed, ").repeated(500);
    EXPECT_TRUE(severalWishes(log, IntentParser::parse(log, context), context).isEmpty());
    const QString calls = "remind me on friday at 3 to call jim and at 5 to call jo";
    const auto both = severalWishes(calls, IntentParser::parse(calls), {});
    ASSERT_EQ(both.size(), 2);
    EXPECT_EQ(both[1].intent, Intent(intent::AddReminder{"call jo", "friday 5:00"}));
    const QString morning = "tomorrow wake me at 7:15 and remind me at 9 to pay the rent";
    const auto early = severalWishes(morning, IntentParser::parse(morning), {});
    ASSERT_EQ(early.size(), 2);
    EXPECT_EQ(early[1].intent, Intent(intent::AddReminder{"pay the rent", "tomorrow 9:00"}));
    const QString jobs = "in project sito, claude code add a map and codex add a menu";
    const auto shared = severalWishes(jobs, IntentParser::parse(jobs, context), context);
    ASSERT_EQ(shared.size(), 2);
    EXPECT_EQ(std::get<intent::Ask>(shared[1].intent).project, "sito");
}
