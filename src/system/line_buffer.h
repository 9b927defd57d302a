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

    void append(const QByteArray &bytes) {
        if (start_ > 0) {
            bytes_.remove(0, start_);
            scanned_ -= start_;
            start_ = 0;
        }
        const bool isFull = bytes_.size() >= longestLine && bytes_.indexOf('\n', scanned_) < 0;
        const qsizetype lineFeed = isFull ? bytes.indexOf('\n') : 0;
        if (lineFeed >= 0)
            bytes_ += bytes.sliced(lineFeed);
    }
    std::optional<QByteArray> takeLine() {
        const qsizetype end = bytes_.indexOf('\n', scanned_);
        if (end < 0) {
            scanned_ = bytes_.size();
            return std::nullopt;
        }
        const QByteArray line = bytes_.sliced(start_, std::min(end - start_, longestLine));
        start_ = scanned_ = end + 1;
        return line;
    }
    /// What came after the last line feed.
    QByteArray takeRest() {
        const QByteArray rest =
            bytes_.sliced(start_).first(std::min(bytes_.size() - start_, longestLine));
        *this = {};
        return rest;
    }

private:
    QByteArray bytes_;
    qsizetype start_ = 0;   ///< of the line to take next
    qsizetype scanned_ = 0; ///< no line feed stands between start_ and here
};

} // namespace vebo
