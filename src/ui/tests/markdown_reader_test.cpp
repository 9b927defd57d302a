#include <random>

#include <gtest/gtest.h>

#include "ui/markdown/markdown_reader.h"

using namespace vebo::Markdown;

namespace {

/// A block in one line: "h2 Title", "p text", "- one, --[x] two, 1. three", "code[cpp] …", "> …",
/// "| a | b", "---".
struct Shown {
    QString operator()(const Heading &heading) const {
        return QString("h%1 %2").arg(heading.level).arg(heading.text);
    }
    QString operator()(const Paragraph &paragraph) const { return "p " + paragraph.text; }
    QString operator()(const List &list) const {
        QStringList items;
        for (const Item &item : list.items) {
            const QString box = !item.checked ? "" : *item.checked ? "[x]" : "[ ]";
            items += QString(item.depth, '-') + item.number.value_or("-") + box + " " + item.text;
        }
        return items.join(", ");
    }
    QString operator()(const Code &code) const {
        return "code[" + code.language.value_or("") + "] " + code.text;
    }
    QString operator()(const Quote &quote) const { return "> " + quote.text; }
    QString operator()(const Table &table) const {
        QString text = "| " + table.header.join(" | ");
        for (const QStringList &row : table.rows)
            text += " / " + row.join(" | ");
        return text;
    }
    QString operator()(const Rule &) const { return "---"; }
};

QStringList shown(const QList<Block> &blocks) {
    QStringList lines;
    for (const Block &block : blocks)
        lines += std::visit(Shown(), block).replace('\n', "¶");
    return lines;
}

struct Case {
    const char *text;
    QStringList blocks;
};

void expect(const std::vector<Case> &cases) {
    for (const Case &test : cases)
        EXPECT_EQ(shown(parse(test.text)), test.blocks) << test.text;
}

TEST(Markdown, ReadsHeadingsParagraphsAndRules) {
    expect({
        {"", {}},
        {" \n\t\n", {}},
        {"# Title ##", {"h1 Title"}},
        {"#hashtag", {"p #hashtag"}},
        {"#\ttab", {"p #\ttab"}},
        {"####### seven", {"p ####### seven"}},
        {"###", {"h3 "}},
        {"## C#", {"h2 C"}},
        {"# #1", {"h1 1"}},
        {"one\n two \nthree\n\nfour", {"p one¶two¶three", "p four"}},
        {"one\r\ntwo\r\n\r\nthree", {"p one¶two", "p three"}},
        {"text\n# Title\ntext", {"p text", "h1 Title", "p text"}},
        {"---\n* * *\n____", {"---", "---", "---"}},
        {"--", {"p --"}},
        {"-*-", {"p -*-"}},
        {"text\n---", {"p text", "---"}},
        {"> one\n>two\n>\n>> three\nfour", {"> one¶two¶¶> three", "p four"}},
    });
}

TEST(Markdown, ReadsLists) {
    expect({
        {"- a\n  - b\n    - c\n  - d\n- e", {"- a, -- b, --- c, -- d, - e"}},
        {"- a\n   - b\n       - c", {"- a, -- b, --- c"}},
        {"- a\n    - b\n  - c", {"- a, -- b, -- c"}},
        {"1. a\n2) b\n123. c", {"1. a, 2. b, 123. c"}},
        {"1234. a", {"p 1234. a"}},
        {"-", {"p -"}},
        {"1.", {"p 1."}},
        {"- [ ] a\n* [x] b\n1. [X] c\n- [ ]", {"-[ ] a, -[x] b, 1.[x] c, - [ ]"}},
        {"- a\n\n- b", {"- a, - b"}},
        {"- a\n\n\n- b", {"- a", "- b"}},
        {"- a\n\ntext", {"- a", "p text"}},
        {"- a\n  more\n\tand more\nno more", {"- a¶more¶and more", "p no more"}},
        {"- a\n- - -", {"- a, - - -"}},
        {"- a\n  ```\n  b\n  ```", {"- a", "code[] b"}},
    });
}

TEST(Markdown, ReadsCode) {
    expect({
        {"```cpp now\n  a\n    b\n  ```\nc", {"code[cpp] a¶  b", "p c"}},
        {"```\n\ta\n\t\tb\n\n```", {"code[] a¶\tb¶"}},
        {"```\n  a\nb\n```", {"code[]   a¶b"}},
        {"````js\na\n````", {"code[`js] a"}},
        {"```\na\n\nb", {"code[] a¶¶b"}},
        {"~~~\n```\n~~~~", {"code[] ```"}},
        {"```\n```", {"code[] "}},
    });
}

TEST(Markdown, ReadsTables) {
    expect({
        {"| a | b |\n|:--|--:|\n| 1 |\n1|2|3\n\n|x|", {"| a | b / 1 / 1 | 2", "p |x|"}},
        {"a|b\n---", {"| a | b"}},
        {"- a | b\n-|-", {"| - a | b"}},
        {"> a | b\n-|-", {"> a | b", "p -|-"}},
        {"a | b\nc | d", {"p a | b¶c | d"}},
    });
}

TEST(Markdown, MakesNoMoreCellsThanTheTextHas) {
    const QString text = QString("|a").repeated(2000) + "\n-|-" + QString("\n|").repeated(2000);
    const auto table = std::get<Table>(parse(text).first());
    ASSERT_EQ(table.rows.size(), 2000);
    EXPECT_LE(table.rows.last().size(), 1);
}

/// However a text comes in, it is read as if it had come at once.
TEST(Markdown, ReadsAGrowingTextLikeAWholeOne) {
    const QStringList pieces{"a",  "|",   "\n",   "\n\n", "- ",   "  ", "```", "# b",  "-|-\n",
                             "> ", "---", "1. c", "~~~",  "\r\n", "\t", "d e", "\n- ", "[x] "};
    std::mt19937 random(7);
    for (int text = 0; text < 300; ++text) {
        Reader reader;
        QString whole;
        QList<Block> before;
        for (int step = 0; step < 40; ++step) {
            whole += pieces[int(random() % pieces.size())];
            const qsizetype same = reader.read(whole);
            ASSERT_EQ(shown(reader.blocks()), shown(parse(whole))) << whole.toStdString();
            ASSERT_EQ(reader.blocks().first(same), before.first(same));
            before = reader.blocks();
        }
        whole = "x" + whole;
        reader.read(whole);
        ASSERT_EQ(reader.blocks(), parse(whole));
    }
}

} // namespace
