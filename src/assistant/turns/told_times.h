#pragma once

#include <QDateTime>
#include <QSet>

namespace vebo {

/// The numbers and days that stand in what was done and told, however a request says them: "half
/// past six" for 18:30, "an hour before" for two moments between which one lies.
class ToldTimes {
public:
    ToldTimes(const QString &told, const QDateTime &now);

    /// A number or a day
    static bool isOne(const QString &word);
    /// Other words always stand there.
    bool hold(const QString &word) const;
    /// The words for parts of the day in which there is no hour: "evening"
    QStringList missingPartsIn(const QStringList &words) const;
    /// The same for a length without a number: "half an hour".
    bool holdLengthOf(const QString &text) const;

private:
    QDate today_;
    int now_; ///< in minutes of the day
    QSet<int> numbers_, weekdays_;
    QSet<int> minutes_; ///< of the day
};

} // namespace vebo
