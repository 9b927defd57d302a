#pragma once

#include "ui/markdown/markdown_reader.h"
#include "ui/markdown/text_sections.h"

namespace vebo {

/// A markdown text as the items that show it.
class MarkdownSections : public TextSections {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double size READ size WRITE setSize)

public:
    double size() const { return size_; }
    void setSize(double size);

private:
    void read() override;
    void addBlock(qsizetype index, QList<TextSection> &sections);

    double size_ = 13;
    Markdown::Reader reader_;
    /// The block with which each section begins, or -1 for one that goes on with a block.
    QList<qsizetype> firstBlocks_;
};

} // namespace vebo
