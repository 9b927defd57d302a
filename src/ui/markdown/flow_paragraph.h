#pragma once

#include <QColor>
#include <QFont>
#include <QTextLayout>

namespace vebo {

/// What stands before a paragraph: a few signs or a symbol beside its first line.
struct FlowMarker {
    double left = 0;
    QString text;
    QString symbol;
    QFont font;
    QColor color;

    bool operator==(const FlowMarker &) const = default;
};

/// A paragraph as FlowText draws it, or a line across.
struct FlowParagraph {
    enum class Kind { text, quote, rule };

    Kind kind = Kind::text;
    QString text;
    QList<QTextLayout::FormatRange> formats;
    QFont font;
    QColor color;
    double above = 0;
    double left = 0;
    double betweenLines = 0;
    FlowMarker marker;

    bool operator==(const FlowParagraph &) const = default;
};

using FlowParagraphs = QList<FlowParagraph>;

} // namespace vebo
