#pragma once

#include <QStringList>

namespace vebo {

/// A line that was read in a picture. Places are fractions of the picture.
struct OCRLine {
    QString text;
    double x = 0; ///< of its left edge
    double y = 0; ///< of its middle, from the bottom
};

namespace ScreenText {

/// The text of each row, from the top. Lines whose height differs by no more than the tolerance
/// from that of a row's first line stand in that row.
QStringList ordered(QList<OCRLine> lines, double rowTolerance);

/// Whether the words are about what is on the screen: "fix this error".
bool refersToScreen(const QString &utterance);

} // namespace ScreenText

} // namespace vebo
