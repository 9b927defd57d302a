#pragma once

#include <QList>
#include <QStringView>

#include "language/duration_parser.h"

namespace vebo {

/// Finds the clock time in a text: first the word that says the hour, then the minutes around it,
/// then the part of the day.
class ClockReader {
public:
    explicit ClockReader(const QList<QStringView> &normalizedWords)
        : words_(normalizedWords) {}

    std::optional<ClockTime> time() const;

private:
    std::optional<qsizetype> findHour() const;
    std::optional<ClockTime> hourAt(qsizetype index) const;
    bool saysOne(qsizetype index) const;
    std::optional<int> minutesBefore(qsizetype hourIndex) const;
    void readMinutesAfter(qsizetype hourIndex, ClockTime &time) const;
    std::optional<int> minutesAt(qsizetype index) const;
    void applyPartOfDay(qsizetype hourIndex, ClockTime &time) const;

    bool saysDurationFromNow() const;
    QStringView word(qsizetype index) const;

    const QList<QStringView> words_;
};

} // namespace vebo
