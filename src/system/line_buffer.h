#pragma once

#include <optional>

#include <QByteArray>

namespace vebo {

/// Cuts bytes that arrive in pieces into lines, without their line feed.
///
/// A line longer than the limit is cut there, and the rest of it dropped: no other program can
/// fill our memory.
class LineBuffer {
public:
    static constexpr qsizetype longestLine = 32 << 20;

    void append(const QByteArray &bytes);
    std::optional<QByteArray> takeLine();
    /// What came after the last line feed.
    QByteArray takeRest();

private:
    QByteArray bytes_;
    qsizetype start_ = 0;   ///< of the line to take next
    qsizetype scanned_ = 0; ///< no line feed stands between start_ and here
};

} // namespace vebo
