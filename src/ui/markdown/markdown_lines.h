#pragma once

#include "ui/markdown/markdown_block.h"

/// What a single line of a markdown text is.
namespace vebo::Markdown {

/// The width of the spaces before the text; a tab counts four.
int leadingSpaces(QStringView line);

struct Fence {
    QStringView marker; ///< a later line that begins with it ends the code
    std::optional<QString> language;
};
std::optional<Fence> fence(QStringView trimmedLine);

/// Takes away the indent that all the lines have.
QString dedent(const QList<QStringView> &lines);

std::optional<Heading> heading(QStringView trimmedLine);
bool isRule(QStringView trimmedLine);
bool isTableSeparator(QStringView line);
QStringList cells(QStringView trimmedLine);

struct ItemLine {
    int indent = 0;
    Item item;
};
std::optional<ItemLine> listItem(QStringView line);

} // namespace vebo::Markdown
