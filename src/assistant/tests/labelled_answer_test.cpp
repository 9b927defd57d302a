#include "assistant/turns/labelled_answer.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(LabelledAnswer, IsReadHoweverModelsWriteIt) {
    const struct {
        const char *given, *spoken;
        bool isLabelled = true;
    } cases[] = {
        {"ANSWER: Six days.\nCANNOT: I can't book taxis.\nASK: NONE",
         "Six days. I can't book taxis."},
        {"CANNOT: book a taxi", "I can't do this: “book a taxi”."},
        {"RISPOSTA: Canberra. NON POSSO: Non posso spegnere le luci.",
         "Canberra. Non posso spegnere le luci."},
        {"- Answer: The answer: 42. NONE", "The answer: 42."},
        {"ASK: For what time?", "For what time?"},
        {"ANSWER: È aperta tutti i giorni", "È aperta tutti i giorni"},
        {"ANSWER: È", "È"},
        {"None.", ""},
        {"No, nothing is missing.", ""},
        {"Non manca niente!", ""},
        {"", ""},
        {"None of the shops is open.", "None of the shops is open.", false},
        {"Okay: done.", "Okay: done.", false},
    };
    for (const auto &[given, spoken, isLabelled] : cases) {
        const LabelledAnswer answer(given);
        EXPECT_EQ(answer.spoken(), spoken) << given;
        EXPECT_EQ(answer.isLabelled, isLabelled) << given;
    }
}
