#pragma once

#include <span>
#include <vector>

#include <QChar>

/// Which of the marks * _ and ~~ in a text belong together.
namespace vebo::Markdown {

/// A run of one of the signs.
struct Mark {
    qsizetype piece = 0; ///< its place in the text
    QChar sign;
    qsizetype length = 0; ///< of what has no partner yet
    bool opens = false;
    bool closes = false;
    qsizetype original = length; ///< the length that it is written with
};

struct Emphasized {
    enum class Kind { emphasis, strong, struck };

    Kind kind = Kind::emphasis;
    qsizetype from = 0; ///< after the opening mark
    qsizetype to = 0;   ///< the closing one
};

/// Pairs each closing mark with the nearest one that may open, and takes from their lengths what
/// that uses up.
std::vector<Emphasized> pairMarks(std::span<Mark> marks);

} // namespace vebo::Markdown
