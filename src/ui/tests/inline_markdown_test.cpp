/*
 * Parses inline Markdown and compares the result as one string, in which shown() writes each run
 * back as its kinds and its text in braces. This way the expected text, the places of the runs and
 * their styles are checked together.
 */
#include <gtest/gtest.h>

#include "ui/markdown/inline_markdown.h"

using namespace vebo::Markdown;

namespace {

/// The text with its runs marked again: "{em:a}".
QString shown(const char *markdown) {
    const InlineText read = parseInline(QString(markdown));
    QString text = read.text;
    // Goes from the last run to the first, and puts the closing brace in before the opening one,
    // so that nothing inserted moves a place still to be used. For "a *b*" the text is "a b" with
    // a run at 2 of length 1: "}" goes in at 3, then "{em:" at 2, which gives "a {em:b}".
    for (auto run = read.runs.rbegin(); run != read.runs.rend(); ++run) {
        QStringList kinds;
        if (run->isCode)
            kinds += "code";
        if (run->isEmphasized)
            kinds += "em";
        if (run->isStrong)
            kinds += "strong";
        if (run->isStruck)
            kinds += "del";
        if (!run->link.isEmpty())
            kinds += run->link;
        text.insert(run->start + run->length, '}');
        text.insert(run->start, "{" + kinds.join('+') + ":");
    }
    return text;
}

TEST(InlineMarkdown, ReadsWhatIsPaired) {
    const std::vector<std::pair<const char *, const char *>> cases{
        {"plain text, 2 < 3!", "plain text, 2 < 3!"},
        {"a *b* __c__ ~~d~~", "a {em:b} {strong:c} {del:d}"},
        {"***a** b*", "{em+strong:a}{em: b}"},
        {"**a *b***", "{strong:a }{em+strong:b}"},
        {"***a***", "{em+strong:a}"},
        {"*a **b", "*a **b"},
        {"**a*", "*{em:a}"},
        {"a * b * c, 2*3*4", "a * b * c, 2{em:3}4"},
        {"snake_case_name _a_", "snake_case_name {em:a}"},
        {"~a~ ~~~b~~~", "{del:a} ~~~b~~~"},
        {"*foo**bar*", "{em:foo**bar}"},
        {"`a*b*` ``c`d`` `` ` ``", "{code:a*b*} {code:c`d} {code:`}"},
        {"`a", "`a"},
        {"*a `b* c`", "*a {code:b* c}"},
        {R"(\*a\* \`b\` c\d)", "*a* `b` c\\d"},
        {"[a *b*](http://x.y)", "{http://x.y:a }{em+http://x.y:b}{http://x.y: (x.y)}"},
        {"[x.y](http://evil.example/a) [X.Y](http://x.y/a)",
         "{http://evil.example/a:x.y (evil.example)} {http://x.y/a:X.Y}"},
        {"[`a`](b)", "{code+b:a}"},
        {"[a](<b c> \"d\") [a](b 'c')", "{b c:a} {b:a}"},
        {"[a](b(c)d) [a](b c)", "{b(c)d:a} [a](b c)"},
        {"[a] [b]( [c](", "[a] [b]( [c]("},
        {"[a [b](c) d](e)", "[a {c:b} d](e)"},
        {"*[a*](b)", "*{b:a*}"},
        {"![a](http://x/y.png)", "a"},
        {"[![a](b)](c)", "{c:a}"},
        {"<https://x.y/?a=*b*> <a@b.c>",
         "{https://x.y/?a=*b*:https://x.y/?a=*b*} {mailto:a@b.c:a@b.c}"},
        {"<b>*a*</b>", "<b>{em:a}</b>"},
        {"a  b \n c", "a  b \n c"},
        {" # a\n- *b\n```\nc*\n\n[d]: e\\\n==  #\n", " # a\n- {em:b\n```\nc}\n\n[d]: e\n==  #\n"},
        {"**è**, **👩‍👩‍👧**!", "{strong:è}, {strong:👩‍👩‍👧}!"},
    };
    for (const auto &[markdown, expected] : cases)
        EXPECT_EQ(shown(markdown), QString(expected)) << markdown;
}

/// None of these may take longer than its length asks for.
TEST(InlineMarkdown, IsNotHeldUpByMarksWithoutEnd) {
    // Each piece opens something that the next ones do not close. The characters at the end could
    // close a code span, a title or a link, so a parser that looks ahead from each opening would
    // go through the whole rest 50,000 times.
    for (const char *piece : {"*a_ ", "[", "`a``b```c ", "[a](b \"", "[a](<b", "<a ", "**a *b ",
                              "[a](b(", "![", "*", "\\", "~~a *"}) {
        const QString text = QString(piece).repeated(50'000) + "`\")>";
        EXPECT_LE(parseInline(text).text.size(), text.size()) << piece;
    }
}

} // namespace
