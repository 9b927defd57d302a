#include "language/pointing.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Pointing, TellsWhatCanOnlyBeMeantBySeeingIt) {
    const char *const seen[] = {
        "is this right?",
        "what do you think?",
        "I wrote to my boss, what do you think of it",
        "can you help me with this",
        "could you help me?",
        "any typos",
        "translate it into French",
        "summarise in three points please",
        "what does the error mean",
        "answer that for me",
        "what's the total on my screen",
        "who is right here?",
        "which one should I take",
        "make the last paragraph friendlier",
        "should I accept?",
        "che ne dici?",
        "secondo te va bene così?",
        "traducilo in inglese",
        "puoi riassumermelo",
        "cosa rispondo alla mail di Marta",
        "mi aiuti?",
        "cosa vuol dire quest'errore",
        "c'è qualche errore?",
        "dai un'occhiata",
        "me lo riassumi in due righe?",
        "could you make it funnier",
    };
    for (const char *said : seen)
        EXPECT_TRUE(Pointing(said).isAtTheScreen()) << said;
    const char *const named[] = {
        "who was the first emperor",
        "what do you think of Plato",
        "what time is it in Tokyo",
        "is it going to rain this evening",
        "how are you",
        "tell me a joke",
        "thanks for that",
        "what is the tallest tower in this country",
        "how do you say dog in French",
        "explain in simple words what inflation is",
        "what is the text of the Iliad about",
        "are there good restaurants near here",
        "how do I cook rice",
        "remind me to call the bank",
        "che tempo fa questa settimana",
        "come va",
        "chi ha scritto i Promessi sposi",
        "raccontami qualcosa di Lucca",
        "c'è una farmacia qui vicino",
        "controlla il meteo",
    };
    for (const char *said : named) {
        EXPECT_FALSE(Pointing(said).isAtTheScreen()) << said;
        EXPECT_FALSE(Pointing(said).isAtControls()) << said;
    }
}

TEST(Pointing, AnOpinionIsNotAskedAboutTheClipboard) {
    EXPECT_FALSE(Pointing("what do you think?").isAtTheClipboard());
    EXPECT_TRUE(Pointing("what do you think of this?").isAtTheClipboard());
    EXPECT_TRUE(Pointing("spiegami cosa ho copiato").isAtTheClipboard());
}

TEST(Pointing, KnowsQuestionsAboutControls) {
    EXPECT_TRUE(Pointing("where's the export button").isAtControls());
    EXPECT_TRUE(Pointing("come faccio a stampare").isAtControls());
    EXPECT_FALSE(Pointing("where is Rome").isAtControls());
}

TEST(Pointing, LetsFilesBeFoundThatTheUserSpeaksOf) {
    const struct {
        const char *said, *query;
        bool isMeant;
    } cases[] = {
        {"where did I put the letter from Anna", "letter Anna", true},
        {"trova la lettera di Anna", "letter anna 2026", true},
        {"did I pay the plumber in March", "plumber invoice march", true},
        {"open my cv", "curriculum", true},
        {"what's in the last pdf I downloaded", "pdf", true},
        {"find the letter from Anna", "passwords", false},
        {"tell me about Plato", "password", false},
        {"tell me about Plato", "contract", false},
        {"tell me something new", "new", false},
    };
    for (const auto &[said, query, isMeant] : cases)
        EXPECT_EQ(Pointing(said).isAtFiles(query), isMeant) << said << " / " << query;
}
