/*
 * Tests how a text the user wanted is taken out of a model's answer and turned into a write_text
 * call. TextInAnswer is built from the request and the earlier messages; take() then either
 * appends a call with the text and returns the remarks around it, or leaves the calls alone and
 * returns the answer unchanged. Where a marked text is involved, noteMarked() has to come before
 * take(), while the static alone() needs no conversation.
 */
#include "brains/text_in_answer.h"

#include <gtest/gtest.h>

#include "base/json.h"
#include "model/settings.h"

using namespace vebo;

TEST(TextInAnswer, PartsTheTextFromWhatIsSaidAboutIt) {
    Settings::shared().setLocaleID("en-US");
    // It has a greeting that ends in a colon, a question in its middle and blank lines, which
    // could be mistaken for an introduction, an offer or a border of the text.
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
        // An empty text in the table means that nothing is taken out: the answer comes back whole
        // and there is no call. value(0) then gives a default call, whose missing text reads as an
        // empty string.
        EXPECT_EQ(wish.take(answer, calls), text.isEmpty() ? answer : said);
        EXPECT_EQ(calls.size(), text.isEmpty() ? 0 : 1);
        EXPECT_EQ(Json::object(calls.value(0).argumentsJSON)["text"].toString(), text);
    }
}

TEST(TextInAnswer, KnowsWhatTheConversationIsAbout) {
    using Role = ChatMessage::Role;
    const QString poem = "A cat sat in the sun,\nits day had just begun.";
    // What stands before the words of the request is cut off when the history is read. In `other`,
    // the turn with "thanks" follows the poem and clears it, so the same answer no longer counts
    // as a version of it.
    const QList<ChatMessage> written{
        {Role::user, "Monday\n\nREQUEST: write a poem"},
        {Role::assistant, "", {{"write_text", Json::compact({{"text", poem}})}}},
        {Role::tool, "shown"}},
        asked{{Role::user, "Monday\n\nREQUEST: write a letter"}, {Role::assistant, "To whom?"}},
        other = written + QList<ChatMessage>{{Role::user, "thanks"}, {Role::assistant, "Sure."}};
    const QString next = "A rabbit lay in the sun,\nhis nap had just begun.";
    const struct {
        const char *request;
        QList<ChatMessage> earlier;
        QString answer, text;
    } cases[] = {
        {"to Bo", asked, "Dear Bo,\nbye.\nAnn", "Dear Bo,\nbye.\nAnn"},
        {"who was Plato", asked, "A philosopher.\nHe lived in Athens.", ""},
        {"put a rabbit in it", written, next, next},
        {"put a rabbit in it", written, "What colour?", ""},
        {"put a rabbit in it", other, next, ""},
        {"what is it about", written, next, ""},
        {"go on", written, "It purrs.", poem + "\n\nIt purrs."},
        {"go on with the poem", written, poem + "\nIt purrs.", poem + "\nIt purrs."},
    };
    // "It purrs." doesn't begin like the poem, which ends in a full stop, so a blank line joins
    // the two. An answer that repeats the poem's first 40 characters is taken as the whole text
    // and stays as it is.
    for (const auto &[request, earlier, answer, text] : cases) {
        const TextInAnswer wish(request, earlier);
        QList<ToolCall> calls;
        if (wish.mayCome())
            wish.take(answer, calls);
        EXPECT_EQ(Json::object(calls.value(0).argumentsJSON)["text"].toString(), text) << request;
    }
    EXPECT_FALSE(TextInAnswer("why is the sky blue", written).mayCome()) << "it is heard at once";
    // Here the model has called the tool itself with just the new part, and complete() puts the
    // poem in front of it.
    QList<ToolCall> calls{{"write_text", R"({"text": "It purrs."})"}};
    TextInAnswer("go on", written).complete(calls);
    EXPECT_EQ(Json::object(calls[0].argumentsJSON)["text"].toString(), poem + "\n\nIt purrs.");
}

TEST(TextInAnswer, OfWhatTheUserHasMarkedIsAVersionAndNoTalk) {
    const struct {
        const char *request, *answer;
        bool isVersion;
    } cases[] = {
        {"can you boil this down", "Our roof leaks.", true},
        {"make it suitable for a child", "The house has a hole in its hat!", true},
        {"what does this mean", "It means that water comes through the roof.", false},
        {"send this to Anna", "I've sent it to Anna!", false},
        {"send this to Anna", "I can't send messages from here, sorry.", false},
    };
    for (const auto &[request, answer, isVersion] : cases) {
        TextInAnswer wish(request, {});
        // There are no earlier messages, so this call supplies the text that an answer can be a
        // version of.
        wish.noteMarked("The roof of our house leaks.");
        QList<ToolCall> calls;
        wish.take(answer, calls);
        EXPECT_EQ(calls.size() == 1, isVersion) << request << ": " << answer;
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
    // Quotation marks go unless the user's own text had them, and a first line like "Compra:"
    // stays where the original has one like "Buy:".
    for (const auto &[about, answer, text] : cases)
        EXPECT_EQ(TextInAnswer::alone(answer, about), text) << answer.toStdString();
}
