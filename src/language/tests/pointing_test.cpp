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
        "cosa rispondo alla mail di Marta",
        "mi aiuti?",
        "cosa vuol dire quest'errore",
        "c'è qualche errore?",
        "dai un'occhiata",
        "me lo riassumi in due righe?",
        "could you make it funnier",
    };
    for (const char *said : seen)
        EXPECT_TRUE(Pointing::isAtWhatIsSeen(said) || Pointing::asksForOpinion(said)) << said;
    const char *const named[] = {
        "who was the first emperor",
        "what do you think of Plato",
        "how are you",
        "tell me a joke",
        "how do you say dog in French",
        "explain in simple words what inflation is",
        "are there good restaurants near here",
        "how do I cook rice",
        "remind me to call the bank",
        "come va",
        "chi ha scritto i Promessi sposi",
        "raccontami qualcosa di Lucca",
        "c'è una farmacia qui vicino",
        "controlla il meteo",
    };
    for (const char *said : named) {
        EXPECT_FALSE(Pointing::isAtWhatIsSeen(said) || Pointing::asksForOpinion(said)) << said;
    }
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
        EXPECT_EQ(Pointing::isAtFiles(said, query), isMeant) << said << " / " << query;
}
