/*
 * Joins the pieces of an answer: "Yes" and "sir" become "Yes sir", but "Yes" and ", sir" become
 * "Yes, sir".
 */
#include "model/notch/stealth_band.h"

namespace vebo {

void StealthBand::append(const QString &piece) {
    const bool goesOn = !piece.isEmpty() && (piece.front().isPunct() || piece.front().isSpace());
    if (!answer.isEmpty() && !goesOn)
        answer += ' ';
    answer += piece;
}

} // namespace vebo
