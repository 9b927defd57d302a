#include "language/deed_wish.h"

#include <gtest/gtest.h>

#include <QString>

using namespace vebo;

TEST(DeedWish, IsToldFromAWishForWords) {
    const struct {
        const char *request;
        DeedWish::Kind kind;
    } cases[] = {
        {"wake me at seven", DeedWish::order},
        {"could you remind me of the rent?", DeedWish::order},
        {"my train leaves at nine, please see to that", DeedWish::order},
        {"manda un messaggio a Giulia che arrivo tardi", DeedWish::order},
        {"toglilo dalla lista", DeedWish::order},
        {"undo that", DeedWish::order},
        {"tell me a joke and turn the lights off", DeedWish::order},
        {"compare tea and coffee", DeedWish::none},
        {"scrivi a Giulia che faccio tardi e mandaglielo", DeedWish::order},
        {"how do I copy a file and rename it", DeedWish::none},
        {"who was Dante and where did he live", DeedWish::none},
        {"can you tell me a joke", DeedWish::none},
        {"look up the exchange rate", DeedWish::none},
        {"puoi spiegarmi la relatività?", DeedWish::none},
        {"write me a letter to the landlord", DeedWish::none},
        {"Rome or Paris?", DeedWish::none},
        {"I have to get up at six", DeedWish::unclear},
        {"penso che sia tardi", DeedWish::unclear},
    };
    for (const auto &[request, kind] : cases)
        EXPECT_EQ(DeedWish::of(request), kind) << request;
    EXPECT_TRUE(DeedWish::alsoAsks("set a timer for tea and tell me a joke"));
    EXPECT_FALSE(DeedWish::alsoAsks("set a timer for tea"));
}

TEST(DeedWish, IsServedByAQuestionOrARefusal) {
    for (const char *answer :
         {"Sure, for what time?", "I can't send messages, but I can write one.",
          "Purtroppo non posso.", "Non riesco a farlo."})
        EXPECT_TRUE(DeedWish::isAskedBackOrRefused(answer)) << answer;
    for (const char *answer : {"I'll remind you at 6 pm", "Your alarm is set! Anything else?",
                               "Promemoria impostato", "Fatto."})
        EXPECT_FALSE(DeedWish::isAskedBackOrRefused(answer)) << answer;
}
