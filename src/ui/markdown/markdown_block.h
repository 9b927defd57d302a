#pragma once

#include <optional>
#include <variant>

#include <QStringList>

/// The parts of a markdown text. Marks within the lines are still in their texts; InlineMarkdown
/// reads those.
namespace vebo::Markdown {

struct Heading {
    int level = 1; ///< to 6
    QString text;
    bool operator==(const Heading &) const = default;
};

/// Its lines stay lines.
struct Paragraph {
    QString text;
    bool operator==(const Paragraph &) const = default;
};

struct Item {
    QString text;
    int depth = 0;
    std::optional<QString> number; ///< "1."; absent for a bullet
    std::optional<bool> checked;   ///< absent without a box to tick
    bool operator==(const Item &) const = default;
};

struct List {
    QList<Item> items;
    bool operator==(const List &) const = default;
};

struct Code {
    std::optional<QString> language;
    QString text;
    bool operator==(const Code &) const = default;
};

struct Quote {
    QString text;
    bool operator==(const Quote &) const = default;
};

/// No row has more cells than the header. Short rows aren't filled up here: a few kilobytes of text
/// would make millions of empty cells.
struct Table {
    QStringList header;
    QList<QStringList> rows;
    bool operator==(const Table &) const = default;
};

struct Rule {
    bool operator==(const Rule &) const = default;
};

using Block = std::variant<Heading, Paragraph, List, Code, Quote, Table, Rule>;

} // namespace vebo::Markdown
