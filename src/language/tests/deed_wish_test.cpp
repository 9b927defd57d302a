/*
 * Checks how requests are sorted into those that want something done, those that words alone can
 * serve, and mere talk. A second check looks at replies to a wish for a deed, and accepts a
 * question back or a refusal as an honest way to serve it. Italian and English share the tables,
 * as the functions are given no language.
 */
#include "language/deed_wish.h"

#include <gtest/gtest.h>

#include <QString>

using namespace vebo;

// The verb does not decide it, but what is wanted: "give me half an hour more" changes a timer,
// while "give me 3 names for a cat" is answered by saying them. In the same way, writing to Giulia
// sends something, and a letter to the landlord is just text.
TEST(DeedWish, IsWhateverAsksForNoWords) {
    const struct {
        DeedWish::Kind kind;
        std::initializer_list<const char *> requests;
    } cases[] = {
        {DeedWish::deed,
         {"toglilo dalla lista",
          "undo that",
          "please send it to the server",
          "tell it to use French for that",
          "manda un messaggio a Giulia che arrivo tardi",
          "tell me a joke and turn the lights off",
          "order me a coffee",
          "can I get a coffee?",
          "scrivi a Giulia che faccio tardi e mandaglielo",
          "wake me at seven",
          "fammi un caffè",
          "could you remind me of the rent?",
          "give me half an hour more",
          "can I have ten more minutes?",
          "dammi altri 5 minuti",
          "avvisami quando scrive Piero",
          "when I get home remind me to water the plants",
          "cancel the eggs",
          "get rid of the old screenshots on my desktop",
          "butta la nota vecchia",
          "prenota un tavolo",
          "mi prenoti un tavolo?",
          "vorrei un taxi",
          "book a table at Mario's",
          "thank Anna",
          "call my mum",
          "avvisa giulia che arrivo tardi",
          "compra un ficus nuovo",
          "e in palestra aggiorna gli orari",
          "quando suona la sveglia accendi la luce",
          "scrivi a Giulia che faccio tardi",
          "play jazz?",
          "I have to bring my glasses, tell me before",
          "the tea needs five minutes less",
          "I'd like a coffee",
          "I have to get up at six",
          "my boss should know that I'm ill",
          "domani parto per Roma",
          "would be a shame if I missed the match on sunday at four",
          "parrucchiera domani alle 10. ma le uova sode quanto durano?",
          "tomorrow 8am call the council and tell me how you say hiccup in French"}},
        {DeedWish::none,
         {"nah, leave it",
          "e qui che vogliono",
          "and here what do they want",
          "compare tea and coffee",
          "how do I copy a file",
          "can you tell me a joke",
          "who was Dante and where did he live",
          "look up the exchange rate",
          "Rome or Paris?",
          "puoi spiegarmi la relatività?",
          "write me a letter to the landlord",
          "dammi un consiglio",
          "can dogs eat chocolate",
          "il cioccolato fa male ai cani?",
          "flip a coin",
          "give me 3 names for a cat",
          "wish me luck",
          "I need a recipe for soup",
          "fammi ridere",
          "quando si apre la porta santa",
          "when did Rome close the gates",
          "pick a number",
          "scegli un numero",
          "lancia una moneta",
          "give me a hint",
          "find a name for my cat",
          "mi dici che ore sono a Tokyo?"}},
        {DeedWish::talk,
         {"I like trees", "penso che sia bello", "thanks mate", "sei un grande", "love you",
          "oggi ho corso tanto", "ho un cane", "ok perfetto così", "dark in here, the lamp please",
          "in one sentence please", "give me a hand with choosing a present",
          "dammi una mano con il regalo per papà"}},
    };
    for (const auto &[kind, requests] : cases)
        for (const char *request : requests)
            EXPECT_EQ(DeedWish::of(request), kind) << request;
}

// The question has to be about the wish itself, like "for what time?". A refusal counts even when
// it offers something else in its place.
TEST(DeedWish, IsServedByAQuestionOrARefusal) {
    for (const char *answer : {"Sure, for what time?", "Certo! Per quando?",
                               "I can't send messages, but I can write one.",
                               "Purtroppo non posso.", "Non riesco a farlo."})
        EXPECT_TRUE(DeedWish::isAskedBackOrRefused(answer)) << answer;
    // "Anything else?" after a claim is no question about the wish, and the "won't" in "you won't
    // miss it" refuses nothing.
    for (const char *answer : {"I'll remind you at 6 pm", "Your alarm is set! Anything else?",
                               "Promemoria impostato", "Fatto.", "Don't worry, you won't miss it!"})
        EXPECT_FALSE(DeedWish::isAskedBackOrRefused(answer)) << answer;
}
