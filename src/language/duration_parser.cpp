#include "language/duration_parser.h"

#include <cmath>
#include <limits>
#include <optional>
#include <QList>
#include <QStringView>

#include "language/duration_words.h"

namespace vebo {

using namespace DurationWords;

namespace {

/// Adds up the duration in a text, word by word: a number waits for its unit, and halves, quarters
/// and a last bare number refer to the unit before them.
class DurationReader {
public:
    explicit DurationReader(const QList<QStringView> &normalizedWords)
        : words_(normalizedWords) {}

    std::optional<int> seconds() {
        for (; position_ < words_.size() && !isComplete_; ++position_) {
            if (!readWord(words_[position_]))
                return {};
        }
        addRemainder();
        total_ = std::round(total_);
        if (total_ >= 1 && total_ <= std::numeric_limits<int>::max())
            return static_cast<int>(total_);
        return {};
    }

private:
    /// False for an amount that can't be read: the duration without it would be wrong.
    bool readWord(QStringView word) {
        if (const auto glued = gluedSeconds(word)) {
            add(*glued, word.contains(u'h') ? 3600 : 60);
        } else if (word == u"mezzora") {
            add(1800, 3600);
        } else if (const auto unit = unitSeconds(word)) {
            if (pending_ && unit_ > 0 && *unit >= unit_) // "5 minutes, 10 minutes" are two
                return false;
            if (pending_)
                add(*pending_ * *unit, *unit);
        } else if (isHalf(word)) {
            readHalf();
        } else if (word == u"mezz") {
            pending_ = 0.5;
        } else if (isQuarter(word)) {
            readQuarter();
        } else if (const auto value = number(word)) {
            readNumber(*value, isArticle(word));
        } else if (word == u"hundred") {
            pending_ = pending_.value_or(1) * 100;
        } else if (isUnreadAmount(word) || (pending_ && isOneOf(word, V::longUnits))) {
            return false;
        } else if (!isOneOf(word, V::durationConnectors)) {
            readOther();
        }
        return true;
    }

    void readHalf() {
        if (followsAnd() && unit_ > 0)
            add(unit_ / 2, unit_); // "un'ora e mezza"
        else if (followsAnd() && pending_)
            *pending_ += 0.5; // "two and a half hours"
        else
            pending_ = pending_.value_or(1) / 2; // "half an hour"
    }

    void readQuarter() {
        const double quarters = pending_.value_or(1) / 4;
        const bool isAfterAnd =
            isAnd(wordBefore(1)) || isAnd(wordBefore(2)) || isAnd(wordBefore(3));
        if (isAfterAnd && unit_ > 0)
            add(quarters * unit_, unit_); // "due ore e tre quarti"
        else if (followsAnd() && pending_)
            *pending_ += 0.25; // "two and a quarter hours"
        else
            pending_ = whole_ + quarters; // "tre quarti d'ora"
    }

    void readNumber(double number, bool isArticle) {
        const bool isAfterAnd = isAnd(wordBefore(1));
        if (!pending_) {
            const QStringView unit = wordBefore(isAfterAnd ? 2 : 1);
            const bool followsUnit = unitSeconds(unit) || gluedSeconds(unit);
            isRemainder_ = followsUnit && !isArticle && (isAfterAnd || unit_ == 3600);
            pending_ = number;
            return;
        }
        if (isArticle && isAfterAnd)
            return; // "twenty and a half minutes"
        const bool isTens = *pending_ >= 20 && std::fmod(*pending_, 10) == 0;
        if ((isTens && number < 10) ||
            (*pending_ >= 100 && std::fmod(*pending_, 100) == 0 && number < 100)) {
            *pending_ += number; // "twenty five", "cento venti"
        } else if (!isArticle) {
            whole_ = isAfterAnd ? *pending_ : 0;
            pending_ = number;
        }
    }

    /// What follows a duration is what it is for, and may hold amounts of its own: "tra 20 minuti
    /// di fare una pausa di 5 minuti". Only "e" and "and" go on with the same duration.
    void readOther() {
        if (isRemainder_)
            addRemainder();
        pending_.reset();
        whole_ = 0;
        isComplete_ =
            total_ > 0 && (position_ + 1 == words_.size() || !isAnd(words_[position_ + 1]));
    }

    void add(double seconds, double unit) {
        total_ += seconds;
        unit_ = unit;
        pending_.reset();
        whole_ = 0;
        isRemainder_ = false;
    }

    /// A number without a unit counts in the next smaller one: "10 minuti e 30".
    void addRemainder() {
        if (pending_ && unit_ > 0)
            total_ += *pending_ * unit_ / 60;
        pending_.reset();
    }

    QStringView wordBefore(qsizetype distance) const {
        return distance <= position_ ? words_[position_ - distance] : QStringView();
    }

    /// Whether "e" or "and" stands before this word, perhaps with an article: "and a half".
    bool followsAnd() const {
        return isAnd(wordBefore(1)) || (isArticle(wordBefore(1)) && isAnd(wordBefore(2)));
    }

    const QList<QStringView> words_;
    qsizetype position_ = 0;
    bool isComplete_ = false;
    double total_ = 0;
    double unit_ = 0;               ///< of the last amount in the total, in seconds
    std::optional<double> pending_; ///< the number that waits for its unit
    double whole_ = 0;              ///< the "one" of "one and three quarter hours"
    bool isRemainder_ = false;      ///< whether the pending number is the 30 of "2 ore e 30 per …"
};

} // namespace

std::optional<int> DurationParser::seconds(QStringView text) {
    const QString normalized = DurationWords::normalizedStart(text);
    return DurationReader(QStringView(normalized).split(u' ')).seconds();
}

} // namespace vebo
