#include "language/duration_reader.h"

#include "language/duration_words.h"

#include <cmath>
#include <limits>

namespace vebo {

using namespace DurationWords;

std::optional<int> DurationReader::seconds() {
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

/// False for an amount that can't be read: the duration without it would be wrong.
bool DurationReader::readWord(QStringView word) {
    if (const auto glued = gluedSeconds(word)) {
        add(*glued, word.contains(u'h') ? 3600 : 60);
    } else if (word == u"mezzora") {
        add(1800, 3600);
    } else if (const auto unit = unitSeconds(word)) {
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
    } else if (isUnreadAmount(word) || (pending_ && isLongUnit(word))) {
        return false;
    } else if (!isConnector(word)) {
        readOther();
    }
    return true;
}

void DurationReader::readHalf() {
    if (followsAnd() && unit_ > 0)
        add(unit_ / 2, unit_); // "un'ora e mezza"
    else if (followsAnd() && pending_)
        *pending_ += 0.5; // "two and a half hours"
    else
        pending_ = pending_.value_or(1) / 2; // "half an hour"
}

void DurationReader::readQuarter() {
    const double quarters = pending_.value_or(1) / 4;
    const bool isAfterAnd = isAnd(wordBefore(1)) || isAnd(wordBefore(2)) || isAnd(wordBefore(3));
    if (isAfterAnd && unit_ > 0)
        add(quarters * unit_, unit_); // "due ore e tre quarti"
    else if (followsAnd() && pending_)
        *pending_ += 0.25; // "two and a quarter hours"
    else
        pending_ = whole_ + quarters; // "tre quarti d'ora"
}

void DurationReader::readNumber(double number, bool isArticle) {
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
    if ((isTens && number < 10) || (*pending_ == 100 && number < 100)) {
        *pending_ += number; // "twenty five", "cento venti"
    } else if (!isArticle) {
        whole_ = isAfterAnd ? *pending_ : 0;
        pending_ = number;
    }
}

/// What follows a duration is what it is for, and may hold amounts of its own: "tra 20 minuti di
/// fare una pausa di 5 minuti". Only "e" and "and" go on with the same duration.
void DurationReader::readOther() {
    if (isRemainder_)
        addRemainder();
    pending_.reset();
    whole_ = 0;
    isComplete_ = total_ > 0 && (position_ + 1 == words_.size() || !isAnd(words_[position_ + 1]));
}

void DurationReader::add(double seconds, double unit) {
    total_ += seconds;
    unit_ = unit;
    pending_.reset();
    whole_ = 0;
    isRemainder_ = false;
}

/// A number without a unit counts in the next smaller one: "10 minuti e 30".
void DurationReader::addRemainder() {
    if (pending_ && unit_ > 0)
        total_ += *pending_ * unit_ / 60;
    pending_.reset();
}

QStringView DurationReader::wordBefore(qsizetype distance) const {
    return distance <= position_ ? words_[position_ - distance] : QStringView();
}

/// Whether "e" or "and" stands before this word, perhaps with an article: "and a half".
bool DurationReader::followsAnd() const {
    return isAnd(wordBefore(1)) || (isArticle(wordBefore(1)) && isAnd(wordBefore(2)));
}

} // namespace vebo
