/*
 * Checks the words around drawing: which symbol fits a request, which part of it names the
 * subject, how many are wanted, and whether a later remark is about the drawing already made. The
 * first three read the request, the last compares a remark with the subject.
 */
#include <gtest/gtest.h>

#include "language/drawing_feedback.h"
#include "language/drawing_subjects.h"

using namespace vebo;

// Whole words count, in singular or plural: "a catalogue" contains no cat. Where several things
// are named, the one that stands in front is not always taken, as "stelle sopra un albero" gives
// the tree.
TEST(DrawingSubjects, FindsWhatThePenCanDraw) {
    const std::pair<const char *, const char *> cases[] = {
        {"disegnami tre gatti", "cat.fill"},
        {"some cats", "cat.fill"},
        {"una casa con il sole", "house.fill"},
        {"stelle sopra un albero", "tree.fill"},
        {"un Caffè!", "cup.and.saucer.fill"},
        {"un unicorno", ""},
        {"a catalogue", ""},
        {"", ""},
    };
    for (const auto &[text, symbol] : cases)
        EXPECT_EQ(DrawingSubjects::symbol(text).value_or("").toStdString(), symbol) << text;
}

// The name comes back as it was written, with its article and capitals but without the
// punctuation. An empty string stands for nothing that can be drawn.
TEST(DrawingSubjects, TellsWhatIsDrawnFromTheRest) {
    const std::pair<const char *, const char *> cases[] = {
        {"a house with a tree", "a house"},
        {"tre gatti e un cane", "un cane"},
        {"the red house, please", "the red house"},
        {"una Casa!", "una Casa"},
        {"me next to a cat", "a cat"},
        {"a unicorn", ""},
    };
    for (const auto &[text, named] : cases)
        EXPECT_EQ(DrawingSubjects::named(text).value_or("").toStdString(), named) << text;
}

// A number counts for the main subject alone, so "a house with 2 trees" is one house, and the five
// of a "five pointed star" belongs to its points. A fraction falls back to 1, and a number too
// large for an int ends at 1000.
TEST(DrawingSubjects, CountsThem) {
    const std::pair<const char *, int> cases[] = {
        {"disegnami tre gatti", 3},
        {"3 little cats", 3},
        {"two fish", 2},
        {"tre unicorni", 3},
        {"a cat", 1},
        {"gatti", 1},
        {"a house with 2 trees", 1},
        {"casa con 2 alberi", 1},
        {"a five-pointed star", 1},
        {"five pointed star", 1},
        {"1.5 cats", 1},
        {"99999999999999999999 cats", 1000},
    };
    for (const auto &[text, count] : cases)
        EXPECT_EQ(DrawingSubjects::count(text), count) << text;
}

// A remark that names something else is not about the drawing: the sky is no house, and a hat for
// the cat does not concern a dog. Without such a name, "add a hat" refers to whatever was drawn.
TEST(DrawingFeedback, TellsAChangeOfTheDrawingFromOtherWords) {
    const struct {
        const char *said, *subject, *request;
        bool refers;
    } cases[] = {
        {"Vebo, rendilo più realistico", "a dog", "rendilo più realistico", true},
        {"no, make it red!", "a dog", "make it red!", true},
        {"make the sky blue", "a house", "make the sky blue", false},
        {"make the houses blue", "a house", "make the houses blue", true},
        {"aggiungi un cappello al gatto", "un gatto", "aggiungi un cappello al gatto", true},
        {"aggiungi un cappello al gatto", "a dog", "aggiungi un cappello al gatto", false},
        {"aggiungi un cappello", "a dog", "aggiungi un cappello", true},
        {"add a hat", "a dog", "add a hat", true},
        {"aggiungine due", "a dog", "aggiungine due", false},
        {"dagli un cappello", "a dog", "dagli un cappello", true},
        {"fallo più grande", "a dog", "fallo più grande", true},
        {"disegnalo più grande", "a dog", "disegnalo più grande", true},
        {"disegna un cane", "a dog", "", false},
        {"ok please", "a dog", "", false},
    };
    for (const auto &[said, subject, request, refers] : cases) {
        EXPECT_EQ(DrawingFeedback::parse(said).value_or("").toStdString(), request) << said;
        // Takes the expected request, not the parsed one, so a failure in parse() does not show up
        // here a second time.
        EXPECT_EQ(DrawingFeedback::refersToDrawing(request, subject), refers) << said;
    }
}
