#include <gtest/gtest.h>

#include "ui/kit/colors.h"
#include "ui/markdown/line_sections.h"
#include "ui/markdown/markdown_reader.h"
#include "ui/markdown/markdown_style.h"

using namespace vebo;

namespace {

FlowParagraphs styled(const char *markdown) {
    return MarkdownStyle::paragraphs(Markdown::parse(markdown).first(), 13, 0);
}

TEST(MarkdownStyle, IndentsAndMarksItems) {
    const FlowParagraphs items = styled("- a\n  - b\n    - c\n- [x] d\n1. [ ] e\n2) f");
    const std::vector<std::tuple<double, QString, QString>> markers{
        {0, "•", ""},      {14, "◦", ""}, {28, "◦", ""}, {0, "", "checkmark.square.fill"},
        {0, "", "square"}, {0, "2.", ""}};
    ASSERT_EQ(items.size(), qsizetype(markers.size()));
    for (qsizetype index = 0; index < items.size(); ++index) {
        const auto &[left, text, symbol] = markers[size_t(index)];
        EXPECT_EQ(items[index].marker.left, left) << index;
        EXPECT_EQ(items[index].marker.text, text) << index;
        EXPECT_EQ(items[index].marker.symbol, symbol) << index;
        EXPECT_EQ(items[index].font.strikeOut(), index == 3) << index;
    }
}

TEST(MarkdownStyle, KeepsTheSizeOfCodeAndTheColourOfLinks) {
    const FlowParagraph title = styled("# A `b` [`d`](https://d)").first();
    EXPECT_EQ(title.font.pixelSize(), 16);
    ASSERT_EQ(title.formats.size(), 2);
    const QTextCharFormat code = title.formats[0].format;
    const QTextCharFormat link = title.formats[1].format;
    EXPECT_EQ(code.font().pixelSize(), 12);
    EXPECT_NE(code.foreground().color(), Colors::veboOrange);
    EXPECT_EQ(link.foreground().color(), Colors::veboOrange);
    EXPECT_EQ(link.background(), code.background());
    EXPECT_TRUE(link.fontUnderline());
    EXPECT_EQ(link.anchorHref(), "https://d");
}

TEST(MarkdownStyle, CutsWhatIsTooLongToLayOutAtOnce) {
    const QString word = "longish ";
    const FlowParagraphs pieces =
        MarkdownStyle::paragraphs(Markdown::Paragraph{word.repeated(5000)}, 13, 8);
    QString text;
    for (const FlowParagraph &piece : pieces) {
        EXPECT_LE(piece.text.size(), 4001);
        EXPECT_EQ(piece.above, text.isEmpty() ? 8 : 0);
        text += piece.text;
    }
    EXPECT_EQ(text, word.repeated(5000));
}

TEST(CodeLines, AreChangesWhenAllOfThemLookSo) {
    const std::vector<std::tuple<QString, const char *, bool>> cases{
        {"", "+a\n b\n\n-c\n@@ d", true},
        {"", "- one\n- two", true},
        {"", " a\n@@ b", false},
        {"", "+a\nb", false},
        {"", "", false},
        {"Patch", "a", true},
        {"DIFF", "", true},
        {"cpp", "+a", true},
    };
    for (const auto &[language, code, expected] : cases)
        EXPECT_EQ(isDiff(language, QString(code)), expected) << code;
}

TEST(CodeLines, HaveTheColoursOfChangesAndRemarks) {
    const auto dimmed = std::optional(Colors::white(0.42));
    const auto added = codeColor(u"+a", true);
    const auto removed = codeColor(u"-a", true);
    EXPECT_TRUE(added && removed && codeColor(u"@@ -1 +1 @@", true));
    EXPECT_EQ(codeColor(u"-- a", true), removed);
    EXPECT_EQ(codeColor(u"+++ a", true), added);
    EXPECT_EQ(codeColor(u" // a", true), dimmed);
    EXPECT_EQ(codeColor(u"\t-- a", false), dimmed);
    EXPECT_EQ(codeColor(u"# a", false), dimmed);
    for (const char16_t *line : {u"#include", u"+a", u"-a", u"a // b", u""})
        EXPECT_EQ(codeColor(line, false), std::nullopt);
}

} // namespace
