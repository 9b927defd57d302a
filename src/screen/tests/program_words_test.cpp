/*
 * Checks which of the lines read on a screen are told as the words around a button, and in what
 * shape. Most tests hand wordsAround a few lines with made-up places and compare the string it
 * returns; two go through corrected, which fits the lines as seen to a second list with the exact
 * wording. Here y grows upwards, so the line with the larger y is read first.
 */
#include "screen/operate/program_words.h"

#include <gtest/gtest.h>

namespace vebo {
namespace {

const AppWindow letter{.id = 1, .frame = QRectF(0, 0, 1000, 1000)};
const AppWindow question{.id = 2, .frame = QRectF(300, 400, 400, 200)};
const QRectF ok(600, 410, 80, 30);

TextBox line(const char *text, double x, double y, double width = 300) {
    return {text, QRectF(x, y, width, 20)};
}

TEST(ProgramWords, AreThoseOfTheOwnWindow) {
    const ScreenLook look{.shown = {{.kind = UIControl::Kind::button, .label = "OK", .frame = ok},
                                    {.kind = UIControl::Kind::field,
                                     .label = "Name",
                                     .frame = QRectF(310, 440, 380, 30)},
                                    {.kind = UIControl::Kind::button, // all of a page may be one
                                     .label = "All",
                                     .frame = question.frame}},
                          .text = {line("Dear Anna, the weather is fine", 0, 415, 280),
                                   line("The last photos of Anna", 310, 560),
                                   line("will be deleted for good.", 310, 535),
                                   line("I pay all of it", 310, 445), line("OK", 620, 415, 40)},
                          .layers = {{2, {question.frame}}, {1, {letter.frame}}}};
    const QList<TextBox> lines = look.textIn(question, ok.center());
    EXPECT_EQ(wordsAround(look, lines, ok, true),
              "The last photos of Anna will be deleted for good.");
    EXPECT_EQ(look.beside({.frame = ok}, false), "");
}

// The field covers both the button and the line. Around the button the words count; around the
// field's own frame they are its content and are left out.
TEST(ProgramWords, MayStandOverAField) {
    const UIControl field{.kind = UIControl::Kind::field, .frame = QRectF(0, 0, 900, 900)};
    const QList<TextBox> lines{line("Your draft will be lost.", 310, 440)};
    EXPECT_EQ(wordsAround({.shown = {field}}, lines, ok, false), lines[0].text);
    EXPECT_EQ(wordsAround({.shown = {field}}, lines, *field.frame, false), "");
}

// The caption lies at y 435 to 455, inside the frame from 410 to 480, and is left out although its
// apostrophe differs from the label's.
TEST(ProgramWords, AreNotThoseOfAHighButton) {
    const QRectF high(600, 410, 80, 70);
    const ScreenLook look{
        .shown = {{.kind = UIControl::Kind::button, .label = "Don’t Save", .frame = high}}};
    const QList<TextBox> lines{line("Your changes will be lost.", 310, 560),
                               line("Don't Save", 610, 435, 60)};
    EXPECT_EQ(wordsAround(look, lines, high, true), "Your changes will be lost.");
}

// The seen piece lies within the told line, which replaces it as a whole. Nothing is seen at y
// 450, so that text isn't added, and a seen line without a told one stays as it was read.
TEST(ProgramWords, AreWholeWhereTheyAreHardToRead) {
    const TextBox told = line("This goes to all 512 people of your address book", 300, 500);
    const TextBox hidden = line("On another tab", 300, 450), drawn = line("Pay €49", 300, 400);
    const QList<TextBox> lines =
        corrected({line("peopIe of your address book", 400, 500, 200), drawn}, {told, hidden});
    EXPECT_EQ(textsOf(lines, &TextBox::text), (QStringList{told.text, drawn.text}));
}

// Both pieces fall on the one told line, which must come out once. The other “We” has the wording
// of the first piece but lies 50 lower.
TEST(ProgramWords, ReadSmallWordsOnce) {
    const TextBox told = line("We deliver to your home", 300, 500), hidden = line("We", 300, 450);
    const QList<TextBox> seen{line("We", 300, 500, 20), line("deliver to your home", 330, 500)};
    EXPECT_EQ(textsOf(corrected(seen, {told, hidden}), &TextBox::text), QStringList(told.text));
}

TEST(ProgramWords, PauseBetweenParagraphs) {
    const QList<TextBox> lines{line("Amount in euros", 0, 900), line("To this account", 0, 800)};
    EXPECT_EQ(wordsAround({}, lines, ok, true), "Amount in euros. To this account");
}

TEST(ProgramWords, AreSentencesAndAmounts) {
    const struct {
        const char *text;
        bool isTold;
    } cases[] = {
        {"Read, write and send all your mail", true},
        {"340 photos", true},
        {"49 €", true},
        {"Total 49.90", true},
        {"Sei sicuro?", true},
        {"Erase Everything", true},
        {"First name", false},
        {"2 4,7 27 o-", false},
        {"A|® /tmp/home vebo-y_wrkvy9", false},
        {"49%, 2, Hardness 050 (51 x 51)", false},
        {"File Edit Select View Help", false},
    };
    for (const auto &[text, isTold] : cases)
        EXPECT_EQ(wordsAround({}, {line(text, 0, 900)}, ok, false), isTold ? text : "") << text;
    for (const char *text : {"Share All With Everybody", "Tickets: 4"}) // may say all in a dialog
        EXPECT_EQ(wordsAround({}, {line(text, 0, 900)}, ok, true), text);
}

TEST(ProgramWords, KeepTheDangerOfALongText) {
    QList<TextBox> lines{line("This deletes your photos.", 0, 900)};
    // 14 lines of 55 characters make 770, well over the 450 allowed. The first sentence must
    // survive the cut, which shows as “…”.
    for (int y = 800; y > 100; y -= 50)
        lines += line("We are glad that you are here and wish you a good time.", 0, y);
    const QString all = wordsAround({}, lines, ok, true), near = wordsAround({}, lines, ok, false);
    EXPECT_TRUE(all.startsWith("This deletes your photos. … We are glad")) << qPrintable(all);
    EXPECT_LE(all.size(), 450);
    EXPECT_FALSE(near.contains("photos")) << "a page tells of other things, too";
}

} // namespace
} // namespace vebo
