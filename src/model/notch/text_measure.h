#pragma once

#include <QFont>

/// How much room text takes in the application's font.
namespace vebo::TextMeasure {

/// Far more than the closed notch has room for. Cut texts there: a megabyte takes seconds.
constexpr qsizetype longestText = 2000;

/// The application's font. Sizes are whole pixels; halves are rounded up.
QFont font(double size, QFont::Weight weight);

/// The width of one line.
double width(const QString &text, double size, QFont::Weight weight);

/// The height of text that is broken into lines of this width.
double height(const QString &text, double size, QFont::Weight weight, double lineWidth);

/// The end of a text, after an ellipsis, that fits on so many lines; all of it when it does.
QString lastLines(const QString &text, double size, QFont::Weight weight, double lineWidth,
                  int count);

} // namespace vebo::TextMeasure
