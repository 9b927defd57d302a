#pragma once

#include <QList>
#include <QStringView>

#include <optional>

namespace vebo {

/// Adds up the duration in a text, word by word: a number waits for its unit, and halves, quarters
/// and a last bare number refer to the unit before them.
class DurationReader {
public:
    explicit DurationReader(const QList<QStringView> &normalizedWords)
        : words_(normalizedWords) {}

    std::optional<int> seconds();

private:
    bool readWord(QStringView word);
    void readHalf();
    void readQuarter();
    void readNumber(double number, bool isArticle);
    void readOther();

    void add(double seconds, double unit);
    void addRemainder();

    QStringView wordBefore(qsizetype distance) const;
    bool followsAnd() const;

    const QList<QStringView> words_;
    qsizetype position_ = 0;
    bool isComplete_ = false;
    double total_ = 0;
    double unit_ = 0;               ///< of the last amount in the total, in seconds
    std::optional<double> pending_; ///< the number that waits for its unit
    double whole_ = 0;              ///< the "one" of "one and three quarter hours"
    bool isRemainder_ = false;      ///< whether the pending number is the 30 of "2 ore e 30 per …"
};

} // namespace vebo
