#include "brains/text_in_answer.h"

#include <gtest/gtest.h>

#include "base/json.h"
#include "model/settings.h"

using namespace vebo;

TEST(TextInAnswer, PartsTheTextFromWhatIsSaidAboutIt) {
    Settings::shared().setLocaleID("en-US");
    const QString letter = "Dear Mr Smith:\n\nI am leaving. Is Friday fine?\n\nAnna";
    const struct {
        QString answer, said, text;
    } cases[] = {
        {letter, "", letter},
        {"Here is your letter:\n\n" + letter, "Here is your letter:", letter},
        {"Sure!\n" + letter + "\n\nLet me know if you'd like any changes.",
         "Sure! Let me know if you'd like any changes.", letter},
        {"A draft:\n---\n" + letter + "\n---\nShall I send it?", "A draft: Shall I send it?",
         letter},
        {"Ecco:\n```\n**Oggetto:** disdetta\n\nAddio.\n```",
         "Ecco:", "Oggetto: disdetta\n\nAddio."},
        {"You could say:\n\nSee you at 8?", "You could say:", "See you at 8?"},
        {"Hi Luca,\nsee you at 8\n\nLet me know if you can come.", "",
         "Hi Luca,\nsee you at 8\n\nLet me know if you can come."},
        {"To whom shall I write it, and what do you want to tell them about the flat and the rent?",
         "", ""},
        {"I can't do that.", "", ""},
        {"Use this:\n```bash\nls\n```", "", ""},
    };
    for (const auto &[answer, said, text] : cases) {
        QList<ToolCall> calls;
        EXPECT_EQ(TextInAnswer::take(answer, calls), text.isEmpty() ? answer : said);
        EXPECT_EQ(calls.size(), text.isEmpty() ? 0 : 1);
        EXPECT_EQ(Json::object(calls.value(0).argumentsJSON)["text"].toString(), text);
    }
}

TEST(TextInAnswer, IsAloneWhereItIsMadeFromAnother) {
    const struct {
        QString about, answer, text;
    } cases[] = {
        {"The roof leaks.", "Il tetto perde.", "Il tetto perde."},
        {"The roof leaks.", "Ecco la traduzione:\n\nIl tetto perde.\n\nFammi sapere!",
         "Il tetto perde."},
        {"The roof leaks.", "Certo! Ecco: \"Il tetto perde.\"", "Il tetto perde."},
        {"The roof leaks.", "```\nIl tetto perde.\n```", "Il tetto perde."},
        {"The roof leaks.",
         R"(Ecco. {"actions": [{"tool": "write_text", "args": {"text": "Perde."}}]})", "Perde."},
        {"The roof leaks.",
         R"(Vediamo. {"actions": [{"tool": "look", "args": {"source": "selection"}}]})", ""},
        {"Buy:\n- milk", "Compra:\n- latte", "Compra:\n- latte"},
        {"Buy:\n- milk", "Here it is:\n\nCompra:\n- latte", "Compra:\n- latte"},
        {"\"Go!\"", "\"Vai!\"", "\"Vai!\""},
    };
    for (const auto &[about, answer, text] : cases)
        EXPECT_EQ(TextInAnswer::alone(answer, about), text) << answer.toStdString();
}
