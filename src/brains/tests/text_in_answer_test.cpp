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
    const TextInAnswer wish("write me a letter", {});
    for (const auto &[answer, said, text] : cases) {
        QList<ToolCall> calls;
        EXPECT_EQ(wish.take(answer, calls), text.isEmpty() ? answer : said);
        EXPECT_EQ(calls.size(), text.isEmpty() ? 0 : 1);
        EXPECT_EQ(Json::object(calls.value(0).argumentsJSON)["text"].toString(), text);
    }
}

TEST(TextInAnswer, KnowsAnotherVersionOfTheLastText) {
    using Role = ChatMessage::Role;
    const QList<ChatMessage> earlier{
        {Role::user, "write me a letter"},
        {Role::assistant, "", {{"write_text", R"({"text": "Dear Bo,\nI leave on Friday.\nAnn"})"}}},
        {Role::tool, "shown"}};
    const TextInAnswer next("yes", earlier);
    const std::pair<const char *, qsizetype> cases[] = {
        {"Dear Bo,\nI leave on Saturday.\nAnn", 1},
        {"The letter tells Bo that you leave on Friday.", 0},
        {"Paris is the capital of France.\nIt has two million people.", 0},
    };
    for (const auto &[answer, count] : cases) {
        QList<ToolCall> calls;
        next.take(answer, calls);
        EXPECT_EQ(calls.size(), count) << answer;
    }
    QList<ToolCall> more;
    EXPECT_EQ(TextInAnswer("Go on, please", earlier).take("PS: I'll miss you.", more),
              "Here is the rest.");
    EXPECT_EQ(Json::object(more[0].argumentsJSON)["text"].toString(),
              "Dear Bo,\nI leave on Friday.\nAnn PS: I'll miss you.");
    EXPECT_TRUE(next.mayCome());
    const QList<ChatMessage> later = earlier + QList<ChatMessage>{{Role::user, "thanks"}};
    EXPECT_FALSE(TextInAnswer("who was Dante", later).mayCome());

    const QList<ChatMessage> asked{{Role::user, "Monday\n\nREQUEST: write a letter"},
                                   {Role::assistant, "To whom?"}};
    QList<ToolCall> calls;
    TextInAnswer("to Bo", asked).take("Dear Bo,\nbye.\nAnn", calls);
    EXPECT_EQ(calls.size(), 1);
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

TEST(TextInAnswer, OfWhatTheUserHasMarkedIsAVersionAndNoTalk) {
    const struct {
        const char *request, *answer;
        bool isVersion;
    } cases[] = {
        {"can you boil this down", "Our roof leaks.", true},
        {"make it suitable for a child", "The house has a hole in its hat!", true},
        {"mettimelo in inglese", "Yes.", true},
        {"what does this mean", "It means that water comes through the roof.", false},
        {"send this to Anna", "I've sent it to Anna!", false},
        {"send this to Anna", "I can't send messages from here, sorry.", false},
        {"add this to my calendar", "The roof of the house is in your calendar.", false},
    };
    for (const auto &[request, answer, isVersion] : cases) {
        TextInAnswer text(request, {});
        text.noteRead("The roof of our house leaks.");
        QList<ToolCall> calls;
        text.take(answer, calls);
        EXPECT_EQ(calls.size() == 1, isVersion) << request << ": " << answer;
    }
}
