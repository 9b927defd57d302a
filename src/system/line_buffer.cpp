/*
 * Keeps the bytes not yet taken in one array and moves two indices over it, so that taking a line
 * shifts nothing; the next append removes what was taken.
 */
#include "system/line_buffer.h"

namespace vebo {

void LineBuffer::append(const QByteArray &bytes) {
    if (start_ > 0) {
        bytes_.remove(0, start_);
        scanned_ -= start_;
        start_ = 0;
    }
    // Once 32 MiB hold no line feed, a new piece counts only from its first line feed on: of
    // "abc\ndef", just "\ndef" is added.
    const bool isFull = bytes_.size() >= longestLine && bytes_.indexOf('\n', scanned_) < 0;
    const qsizetype lineFeed = isFull ? bytes.indexOf('\n') : 0;
    if (lineFeed >= 0)
        bytes_ += bytes.sliced(lineFeed);
}

std::optional<QByteArray> LineBuffer::takeLine() {
    const qsizetype end = bytes_.indexOf('\n', scanned_);
    if (end < 0) {
        scanned_ = bytes_.size();
        return std::nullopt;
    }
    const QByteArray line = bytes_.sliced(start_, std::min(end - start_, longestLine));
    start_ = scanned_ = end + 1;
    return line;
}

QByteArray LineBuffer::takeRest() {
    const QByteArray rest =
        bytes_.sliced(start_).first(std::min(bytes_.size() - start_, longestLine));
    *this = {};
    return rest;
}

} // namespace vebo
