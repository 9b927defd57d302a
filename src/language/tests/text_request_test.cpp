/*
 * Checks what a request about a text wants, judged by its wording in English and Italian. Separate
 * functions look at the same string: whether a new text is asked for, whether a place for it is
 * named, and whether the last text is to be shown again, copied or changed. The tests set requests
 * that belong against others that share their words but mean something else, so a pattern made too
 * wide shows up as a false match.
 */
#include "language/text_request.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(TextRequest, TellsANewTextFromItsPlace) {
    // The two answers are independent: "put my address here" names a place without asking for a
    // new text, and "write me a limerick" does the reverse. "in the document" is a place but "of
    // the document" a subject, and the "qui" of "che sono già qui" belongs to the message itself.
    const struct {
        const char *request;
        bool asksForText, isPlaceNamed;
    } cases[] = {
        {"scrivimi una mail di disdetta per la palestra", true, false},
        {"please write a short letter to Anna here", true, true},
        {"scrivi qui un saluto per Anna", true, true},
        {"write a summary in the document", true, true},
        {"scrivi ad Anna un messaggio che sono già qui", true, false},
        {"write a summary of the document", true, false},
        {"write it a bit shorter", false, false},
        {"write me a limerick", true, false},
        {"why is the sky blue", false, false},
        {"how do I write a good letter", false, false},
        {"draft a note to Ms Hall", true, false},
        {"scrivi al capo che sono malato", true, false},
        {"scrivi all'amministratore che l'ascensore fa rumore", true, false},
        {"mi serve una mail di disdetta", true, false},
        {"can you give me a caption for this photo", true, false},
        {"I need to read the letter", false, false},
        {"put my address here", false, true},
        {"write my address, here please", false, true},
        {"me lo scrivi qui", false, true},
        {"type that in here for me", false, true},
        {"rispondile qui", false, true},
        {"scrivimi qui il mio indirizzo", false, true},
    };
    for (const auto &[request, asksForText, isPlaceNamed] : cases) {
        EXPECT_EQ(TextRequest::asksForText(request), asksForText) << request;
        EXPECT_EQ(TextRequest::namesPlace(request), isPlaceNamed) << request;
    }
}

TEST(TextRequest, KnowsWhenTheLastTextIsWantedAgain) {
    // The text may go unnamed, as in "bring it back", or be asked for in a question.
    for (const char *request :
         {"show it again", "Can you show me the text again?", "bring it back", "fammelo rivedere",
          "riapri l'ultimo testo", "show the last text again"})
        EXPECT_TRUE(TextRequest::showsAgain(request)) << request;
    // Neither "show me" nor "again" is enough: "show me again how it works" wants an explanation,
    // and "bring the window back" names another thing.
    for (const char *request :
         {"show me how to print", "try again", "bring the window back",
          "show me again how it works", "dov'è il mouse", "where is the save button"})
        EXPECT_FALSE(TextRequest::showsAgain(request)) << request;
}

TEST(TextRequest, KnowsWhenItIsToBeCopied) {
    // A bare "copy" or a pronoun, also one joined to the verb as in "copiala", means the last
    // text.
    for (const char *request : {"copy it", "perfect, copy", "copiala", "copialo negli appunti"})
        EXPECT_TRUE(TextRequest::copies(request)) << request;
    // A thing named after the verb makes it another request.
    for (const char *request : {"copy the file to my desktop", "copia la cartella foto"})
        EXPECT_FALSE(TextRequest::copies(request)) << request;
    // With "this" copiesMarked has to say yes and copies no; if both agreed, a caller couldn't
    // tell the marked text from the last one.
    for (const char *request : {"copy this", "copia questo"}) // which may be marked elsewhere
        EXPECT_TRUE(TextRequest::copiesMarked(request) && !TextRequest::copies(request)) << request;
}

TEST(TextRequest, KnowsWhatChangesTheLastText) {
    // A change can be a bare comparative ("shorter"), a complaint ("it's too long"), a language
    // ("now in French") or a manner ("like a pirate"), with or without a verb and a "no" before
    // it.
    for (const char *request : {"make it shorter",
                                "No, less formal.",
                                "no, meno formale",
                                "rendila un po' più breve",
                                "more friendly please",
                                "it's too long",
                                "è troppo lunga",
                                "accorciala",
                                "shorter",
                                "make it sound like a pirate",
                                "make this one more formal",
                                "rendi questa frase più chiara",
                                "make the second paragraph a little shorter",
                                "fix the spelling",
                                "correggi gli errori",
                                "now in French",
                                "a bit sadder",
                                "put that in Spanish would you",
                                "in two lines",
                                "traduci in inglese",
                                "accorcia",
                                "me lo fai più breve",
                                "puoi renderlo più chiaro",
                                "mettimelo in inglese",
                                "riscrivilo come una poesia"})
        EXPECT_TRUE(TextRequest::change(request)) << request;
    // Many of these lie close to the changes above: "mettimelo in inglese" is a change and
    // "mettilo in frigo" is not, "more friendly" is and "more milk" is not. The last one contains
    // "shorter" but asks for a new letter.
    for (const char *request :
         {"add that to my calendar",
          "remove milk from the list",
          "change my city to Rome",
          "tell me more about Dante",
          "più tardi",
          "why is the sky blue",
          "too bad",
          "undo that",
          "make the music less loud",
          "translate good morning into French",
          "that's too bad",
          "say hello in French",
          "a bit later",
          "fix the tests",
          "and one to Anna",
          "is that more expensive",
          "mettilo in frigo",
          "aprilo",
          "weather",
          "timer",
          "more milk on the shopping list",
          "more milk",
          "like I said, wake me at 6",
          "like a timer for 5 minutes",
          "less than an hour",
          "without the car I can't go",
          "come ti ho detto svegliami alle 6",
          "più latte nella lista",
          "in the French bar at eight",
          "too much sugar in the coffee",
          "write a shorter letter to my boss and tell him that I am ill today"})
        EXPECT_FALSE(TextRequest::change(request)) << request;
}
