#pragma once

#include "ui/markdown/flow_paragraph.h"
#include "ui/markdown/markdown_block.h"

/// How the parts of a markdown text look. All sizes follow from one.
namespace vebo::MarkdownStyle {

/// Reads the marks within a text and styles what they enclose.
FlowParagraph inlineText(const QString &markdown, double size);

/// The paragraphs of a block that is drawn as text; `above` is the room before it.
FlowParagraphs paragraphs(const Markdown::Block &block, double size, double above);

/// The cells of a table, row by row, the header first.
FlowParagraphs cells(const Markdown::Table &table, double size);

} // namespace vebo::MarkdownStyle
