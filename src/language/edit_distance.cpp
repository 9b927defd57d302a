/*
 * Rates how alike two texts are by the edits that turn one into the other, as a share of the
 * longer text. The constructor notes where each ASCII unit stands in the text, and similarityTo
 * settles empty and very long texts before any distance is computed. If either text fits into 64
 * units, a whole column of the table is handled in one machine word; otherwise the table is filled
 * cell by cell.
 */
#include "language/edit_distance.h"

#include <QVarLengthArray>

#include <algorithm>
#include <numeric>

namespace vebo {

namespace {
constexpr qsizetype longestShort = 64;
}

EditDistance::EditDistance(const QString &text)
    : text_(text) {
    // In "aba" the unit "a" gets bits 0 and 2, so 5. The bound keeps the shift below 64; the masks
    // of a longer text go unread.
    for (qsizetype i = 0; i < std::min(text.size(), longestShort); ++i) {
        if (text[i].unicode() < asciiPlaces_.size())
            asciiPlaces_[text[i].unicode()] |= quint64(1) << i;
    }
}

double EditDistance::similarityTo(QStringView other) const {
    if (text_.isEmpty() || other.isEmpty())
        return 0;
    const qsizetype longer = std::max(text_.size(), other.size());
    if (longer > longestCompared)
        return text_ == other ? 1 : 0;
    // The distance is at most the longer size, so this stays from 0 to 1: "casa" and "cassa" are
    // one edit apart, 1 - 1/5 = 0.8.
    return 1 - double(distanceTo(other)) / double(longer);
}

qsizetype EditDistance::distanceTo(QStringView other) const {
    if (text_.size() <= longestShort)
        return distanceFromShort(other);
    // The distance is the same in both directions, so the short text may take the place of the
    // rows.
    if (other.size() <= longestShort)
        return EditDistance(other.toString()).distanceFromShort(text_);
    return distanceFromLong(other);
}

/// Computes a column of the table of distances at once: each bit of `larger` and `smaller` says how
/// a cell differs from the one above it (Myers 1999, in Hyyrö's form).
qsizetype EditDistance::distanceFromShort(QStringView other) const {
    // The text must not be empty here, or the shift would be negative; similarityTo has ruled that
    // out.
    const quint64 lastRow = quint64(1) << (text_.size() - 1);
    quint64 larger = ~quint64(0), smaller = 0;
    qsizetype distance = text_.size();
    for (const QChar unit : other) {
        const quint64 places = placesOf(unit);
        // The carry of the addition passes a match down through the rows below it that are larger
        // than their upper neighbour.
        const quint64 same = (((places & larger) + larger) ^ larger) | places | smaller;
        const quint64 largerThanLeft = smaller | ~(same | larger);
        const quint64 smallerThanLeft = larger & same;
        distance += (largerThanLeft & lastRow) != 0;
        distance -= (smallerThanLeft & lastRow) != 0;
        // The 1 stands for the top row, which grows by one with each unit of the other text.
        const quint64 above = largerThanLeft << 1 | 1;
        larger = smallerThanLeft << 1 | ~(same | above);
        smaller = above & same;
    }
    return distance;
}

/// Computes the table row by row.
qsizetype EditDistance::distanceFromLong(QStringView other) const {
    QVarLengthArray<qsizetype> row(other.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (qsizetype i = 0; i < text_.size(); ++i) {
        qsizetype diagonal = std::exchange(row[0], i + 1);
        for (qsizetype j = 0; j < other.size(); ++j) {
            const qsizetype replaced = diagonal + (text_[i] != other[j]);
            // Keeps the value from the row above before it is overwritten: it is the upper
            // neighbour now and the diagonal one in the next step.
            diagonal = row[j + 1];
            row[j + 1] = std::min({replaced, row[j] + 1, diagonal + 1});
        }
    }
    return row.back();
}

quint64 EditDistance::placesOf(QChar unit) const {
    if (unit.unicode() < asciiPlaces_.size())
        return asciiPlaces_[unit.unicode()];
    // Other units are rare enough to be searched for each time; the text has at most 64 units
    // here, so the shift stays in range.
    quint64 places = 0;
    for (qsizetype i = 0; i < text_.size(); ++i)
        places |= quint64(text_[i] == unit) << i;
    return places;
}

} // namespace vebo
