/*
 * Splits a text into lines and sorts them into blocks in one pass, noting where in the text each
 * block begins. readLine chooses the kind by the first line, and the order of its tests decides
 * when a line fits several. Lines that fit nothing else gather in paragraph_ until an empty line,
 * another block or the end closes them. Reader keeps the last text with its blocks, and when the
 * text has grown it reads again only from the first block that the new end can still change.
 */
#include "ui/markdown/markdown_reader.h"

#include "ui/markdown/markdown_lines.h"

namespace vebo::Markdown {

namespace {

/// Goes once through the lines. Each `read…` begins at the block's first line and ends at the line
/// after it.
class BlockReader {
public:
    explicit BlockReader(QStringView text)
        : text_(text) {
        // The lines are views into the text, which must outlive this object. A text that ends in a
        // break gets an empty last line.
        for (qsizetype start = 0; start >= 0;) {
            const qsizetype end = text.indexOf('\n', start);
            QStringView line = text.sliced(start, (end < 0 ? text.size() : end) - start);
            if (end >= 0 && line.endsWith('\r'))
                line.chop(1);
            lines_ += line;
            start = end < 0 ? -1 : end + 1;
        }
    }

    void read() {
        while (current_ < lines_.size())
            readLine();
        endParagraph();
    }

    QList<Block> blocks;
    QList<qsizetype> starts;

private:
    void readLine() {
        const QStringView line = lines_[current_].trimmed();
        // Kept apart because readCode and the others move current_ on before add asks for the
        // first line.
        const qsizetype first = current_;
        if (const auto opening = fence(line)) {
            add(first, readCode(*opening));
        } else if (line.isEmpty()) {
            endParagraph();
            ++current_;
        } else if (auto title = heading(line)) {
            ++current_;
            add(first, *std::move(title));
        } else if (isRule(line)) {
            // Tested before lists, as "- - -" would pass for an item too.
            ++current_;
            add(first, Rule{});
        } else if (line.startsWith('>')) {
            add(first, readQuote());
        } else if (line.contains('|') && current_ + 1 < lines_.size() &&
                   isTableSeparator(lines_[current_ + 1])) {
            // A sign between cells isn't enough: without a separator on the next line, the text
            // stays a paragraph.
            add(first, readTable());
        } else if (listItem(lines_[current_])) {
            add(first, readList());
        } else {
            if (paragraph_.isEmpty())
                paragraphStart_ = current_;
            paragraph_ += line.toString();
            ++current_;
        }
    }

    void add(qsizetype firstLine, Block block) {
        // An open paragraph stands before this block in the text, so it must be stored first.
        endParagraph();
        // The distance between the two pointers is the line's offset in the text, its indent
        // included.
        starts += lines_[firstLine].data() - text_.data();
        blocks += std::move(block);
    }

    void endParagraph() {
        if (paragraph_.isEmpty())
            return;
        const QString text = paragraph_.join('\n');
        // Emptied before add, which calls this method again and would otherwise never come to an
        // end.
        paragraph_.clear();
        add(paragraphStart_, Paragraph{text});
    }

    Code readCode(const Fence &opening) {
        QList<QStringView> body;
        // A fence that is never closed takes all lines to the end of the text.
        for (++current_; current_ < lines_.size(); ++current_) {
            if (lines_[current_].trimmed().startsWith(opening.marker)) {
                ++current_;
                break;
            }
            body += lines_[current_];
        }
        return {opening.language, dedent(body)};
    }

    Quote readQuote() {
        QStringList lines;
        for (; current_ < lines_.size(); ++current_) {
            const QStringView line = lines_[current_].trimmed();
            if (!line.startsWith('>'))
                break;
            // Takes off one sign only; those of a quote within the quote stay in its text.
            lines += line.sliced(1).trimmed().toString();
        }
        return {lines.join('\n')};
    }

    Table readTable() {
        Table table{cells(lines_[current_].trimmed()), {}};
        // Two lines on, past the header and the separator.
        for (current_ += 2; current_ < lines_.size(); ++current_) {
            const QStringView line = lines_[current_].trimmed();
            if (!line.contains('|'))
                break;
            table.rows += cells(line).mid(0, table.header.size());
        }
        return table;
    }

    List readList() {
        List list;
        QList<int> indents; ///< of the levels that are open
        for (; current_ < lines_.size(); ++current_) {
            const QStringView line = lines_[current_];
            const QStringView text = line.trimmed();
            if (auto found = listItem(line)) {
                // The open indents always rise, and their number gives the depth. After 0, 2 and
                // 4, an item at 2 closes the 4 and gets depth 1; an item at 1 closes the 2 as
                // well, opens its own level and also gets depth 1.
                while (!indents.isEmpty() && indents.last() > found->indent)
                    indents.removeLast();
                if (indents.isEmpty() || indents.last() < found->indent)
                    indents += found->indent;
                found->item.depth = int(indents.size()) - 1;
                list.items += std::move(found->item);
            } else if (!text.isEmpty()) {
                // Text set in by at least two belongs to the item above, which exists because
                // readLine comes here only on an item. A fence ends the list even when it is set
                // in.
                if (leadingSpaces(line) < 2 || fence(text))
                    break;
                (list.items.last().text += '\n') += text;
            } else if (current_ + 1 == lines_.size() || !listItem(lines_[current_ + 1])) {
                // An empty line ends the list unless an item follows directly; readLine then deals
                // with the empty line.
                break;
            }
        }
        return list;
    }

    QStringView text_;
    QList<QStringView> lines_;
    qsizetype current_ = 0;
    QStringList paragraph_;
    qsizetype paragraphStart_ = 0;
};

} // namespace

QList<Block> parse(const QString &text) {
    BlockReader reader(text);
    reader.read();
    return reader.blocks;
}

qsizetype Reader::read(const QString &text) {
    const qsizetype settled = text.startsWith(text_) ? settledBlocks() : 0;
    const qsizetype start = settled == 0 ? 0 : starts_[settled];
    text_ = text;
    // Views the stored copy, so text_ has to be replaced first.
    BlockReader reader(QStringView(text_).sliced(start));
    reader.read();
    blocks_.resize(settled);
    starts_.resize(settled);
    blocks_ += reader.blocks;
    // These count from the place where reading began, and are shifted to count from the start of
    // the text.
    for (const qsizetype blockStart : reader.starts)
        starts_ += start + blockStart;
    return settled;
}

/// More text can change the last line. What a line is depends at most on the next one, and where a
/// block ends on the line that begins the next block.
qsizetype Reader::settledBlocks() const {
    const qsizetype lastLine = text_.lastIndexOf('\n');
    // Without the test, a break at 0 would search from -1, which means from the end of the text.
    const qsizetype lineBefore = lastLine <= 0 ? -1 : text_.lastIndexOf('\n', lastLine - 1);
    // A block is settled when the next one begins before the last two lines. In "a\n\nb\n\nc" the
    // blocks begin at 0, 3 and 6, and lineBefore is 4: 6 is too late but 3 is not, so one block is
    // settled and reading goes on at 3.
    for (qsizetype block = blocks_.size() - 2; block >= 0; --block) {
        if (starts_[block + 1] <= lineBefore)
            return block + 1;
    }
    return 0;
}

} // namespace vebo::Markdown
