#pragma once

#include <QString>

#include <array>

namespace vebo {

/// How far a text is from others, counted in the code units to insert, delete or replace.
class EditDistance {
public:
    /// Longer texts are only equal or not, because comparing them would take too long.
    static constexpr qsizetype longestCompared = 2000;

    explicit EditDistance(const QString &text);

    /// 1 for an equal text, 0 for one that shares nothing or is empty.
    double similarityTo(QStringView other) const;

private:
    qsizetype distanceTo(QStringView other) const;
    qsizetype distanceFromShort(QStringView other) const;
    qsizetype distanceFromLong(QStringView other) const;
    quint64 placesOf(QChar unit) const;

    QString text_;
    std::array<quint64, 128> asciiPlaces_ = {}; ///< where a short text has a unit, a bit per place
};

} // namespace vebo
