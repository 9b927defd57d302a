#pragma once

#include "ui/markdown/markdown_block.h"

namespace vebo::Markdown {

/// Reads a text into its blocks. Everything is a paragraph that is nothing else, so it never fails.
QList<Block> parse(const QString &text);

/// Reads a text that grows, and each time only its end.
class Reader {
public:
    /// Gives the number of blocks at the start that are still the same.
    qsizetype read(const QString &text);

    const QList<Block> &blocks() const { return blocks_; }

private:
    qsizetype settledBlocks() const;

    QString text_;
    QList<Block> blocks_;
    QList<qsizetype> starts_; ///< where each block begins in the text
};

} // namespace vebo::Markdown
