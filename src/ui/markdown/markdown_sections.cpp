/*
 * Turns the blocks of a markdown text into sections: code and tables get one each, while the
 * paragraphs of other blocks can share one. firstBlocks_ ties the sections to the blocks, so that
 * read can keep those before a change and build the rest anew.
 */
#include "ui/markdown/markdown_sections.h"

#include "ui/markdown/markdown_style.h"

namespace vebo {

static constexpr double betweenBlocks = 8;
static constexpr qsizetype mostCells = 1000; ///< that are worth a grid

static QString lines(const Markdown::Table &table) {
    QStringList lines{table.header.join(" | ")};
    for (const QStringList &row : table.rows)
        lines += row.join(" | ");
    return lines.join('\n');
}

void MarkdownSections::setSize(double size) {
    size_ = size;
    // An empty reader reports no block as unchanged, so sections in the old size aren't kept.
    reader_ = {};
    update();
}

void MarkdownSections::read() {
    const qsizetype same = reader_.read(text());
    qsizetype kept = firstBlocks_.size();
    qsizetype block = -1;
    // Goes back to a section that begins with a block, at or before the first changed one. With
    // {0, 3, -1, 5} and 4 unchanged blocks it passes 5 and -1 and stops at 3: one section is kept,
    // and building goes on from block 3.
    while (kept > 0 && (block < 0 || block > same))
        block = firstBlocks_[--kept];
    firstBlocks_.resize(kept);
    QList<TextSection> sections;
    for (block = std::max<qsizetype>(block, 0); block < reader_.blocks().size(); ++block)
        addBlock(block, sections);
    replaceAfter(kept, sections);
}

void MarkdownSections::addBlock(qsizetype index, QList<TextSection> &sections) {
    const Markdown::Block &block = reader_.blocks()[index];
    const double above = index == 0 ? 0 : betweenBlocks;
    const auto *table = std::get_if<Markdown::Table>(&block);
    // The header counts as a row: ten columns with 99 rows make 1000 cells and are still a grid,
    // with 100 rows they are shown as plain lines.
    const bool isGrid = table && table->header.size() * (table->rows.size() + 1) <= mostCells;
    if (const auto *code = std::get_if<Markdown::Code>(&block)) {
        sections += {.kind = TextSection::Kind::code,
                     .above = above,
                     .language = code->language.value_or(QString()),
                     .code = code->text};
        firstBlocks_ += index;
    } else if (isGrid) {
        sections += {.kind = TextSection::Kind::table,
                     .above = above,
                     .paragraphs = MarkdownStyle::cells(*table, size_),
                     .columns = int(table->header.size())};
        firstBlocks_ += index;
    } else if (table) {
        sections += {.kind = TextSection::Kind::code, .above = above, .code = lines(*table)};
        firstBlocks_ += index;
    } else {
        bool isFirst = true;
        for (const FlowParagraph &paragraph : MarkdownStyle::paragraphs(block, size_, above)) {
            // A section that opens in the middle of a block gets -1, because building can't start
            // again there.
            if (add(paragraph, sections))
                firstBlocks_ += isFirst ? index : -1;
            isFirst = false;
        }
    }
}

} // namespace vebo
