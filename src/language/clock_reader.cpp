#include "language/duration_parser.h"

#include <QList>
#include <QStringView>

#include "language/duration_words.h"
#include "language/vocabulary/time.h"

namespace vebo {

using namespace DurationWords;

namespace {

/// "Noon" and "midnight" say the part of the day by themselves.
std::optional<int> namedHour(QStringView word) {
    if (word == u"mezzogiorno" || word == u"noon")
        return 12;
    if (word == u"mezzanotte" || word == u"midnight")
        return 0;
    return {};
}

/// "7", "07", "7pm", "7.30", "0730" and, where "am" follows, "at" stands before it or it
/// stands alone, "730"
std::optional<ClockTime> timeInDigits(QStringView word, QStringView next, bool isMarked = false) {
    bool isHour = false, isMinute = true;
    ClockTime time;
    if (const qsizetype dot = word.indexOf(u'.'); dot >= 0) {
        const QStringView minutes = word.sliced(dot + 1);
        time = {word.first(dot).toInt(&isHour), minutes.toInt(&isMinute)};
        isMinute = isMinute && minutes.size() == 2;
    } else if (word.endsWith(u"am") || word.endsWith(u"pm")) {
        time.hour = word.chopped(2).toInt(&isHour);
        if (word.size() > 4) { // "615am"
            time.minute = time.hour % 100;
            time.hour /= 100;
        }
    } else if (word.size() <= 2) {
        time.hour = word.toInt(&isHour);
    } else if (word.size() <= 4 &&
               (isMarked || word.startsWith(u'0') || next == u"am" || next == u"pm")) {
        time.minute = word.last(2).toInt(&isMinute);
        time.hour = word.chopped(2).toInt(&isHour);
    }
    return isHour && isMinute ? std::optional(time) : std::nullopt;
}

/// In "ten to five".
bool isBefore(QStringView word) {
    return word == u"to" || word == u"before" || word == u"till";
}

/// The tens of a number in two words: "forty" in "forty five".
bool isTens(double number) {
    return number >= 20 && number <= 50 && int(number) % 10 == 0;
}

void goBack(ClockTime &time, int minutes) {
    --time.hour;
    time.minute = 60 - minutes;
}

/// Finds the clock time in a text: first the word that says the hour, then the minutes around it,
/// then the part of the day.
class ClockReader {
public:
    explicit ClockReader(const QList<QStringView> &normalizedWords)
        : words_(normalizedWords) {}

    std::optional<ClockTime> time() const {
        const std::optional<qsizetype> index = findHour();
        if (!index)
            return {};
        ClockTime time = *hourAt(*index);
        if (const auto minutes = minutesBefore(*index)) {
            if (isBefore(word(*index - 1)))
                goBack(time, *minutes);
            else
                time.minute = *minutes;
        } else if (time.minute == 0) {
            readMinutesAfter(*index, time);
        }
        if (!namedHour(word(*index)))
            applyPartOfDay(*index, time);
        if (time.hour < 0)
            time.hour += 24;
        const bool exists =
            time.hour >= 0 && time.hour < 24 && time.minute >= 0 && time.minute < 60;
        return exists ? std::optional(time) : std::nullopt;
    }

private:
    /// The word that says the hour. Of several numbers "past" and "to" tell it best ("ten to
    /// five"), then a word like "at" before it; otherwise it is the first.
    std::optional<qsizetype> findHour() const {
        std::optional<qsizetype> afterMarker, first;
        for (qsizetype i = 0; i < words_.size(); ++i) {
            if (namedHour(words_[i]))
                return i;
        }
        if (saysDurationFromNow())
            return {};
        for (qsizetype i = 0; i < words_.size(); ++i) {
            if (!hourAt(i))
                continue;
            if (minutesBefore(i))
                return i;
            if (!afterMarker && (isOneOf(word(i - 1), V::timeMarkers) || saysOne(i)))
                afterMarker = i;
            if (!first)
                first = i;
        }
        return afterMarker ? afterMarker : first;
    }

    /// The time that this one word says; its hour may be out of range.
    std::optional<ClockTime> hourAt(qsizetype index) const {
        const QStringView hour = word(index), next = word(index + 1);
        if (const auto named = namedHour(hour))
            return ClockTime{*named, 0};
        if (unitSeconds(next) && next != u"ora")
            return {}; // "5 minuti"
        if (startsWithDigit(hour))
            return timeInDigits(hour, next,
                                word(index - 1) == u"alle" || word(index - 1) == u"at" ||
                                    words_.size() == 1);
        if (isArticle(hour) && !saysOne(index))
            return {};
        const auto value = number(hour);
        return value && *value <= 24 ? std::optional(ClockTime{int(*value), 0}) : std::nullopt;
    }

    /// "All'una", "l'una e mezza", "una di notte", but not "una sveglia".
    bool saysOne(qsizetype index) const {
        if (word(index) != u"una")
            return false;
        const QStringView next = word(index + 1);
        return word(index - 1) == u"all" || word(index - 1) == u"l" || next.isEmpty() ||
               isAnd(next) || next == u"meno" || period(next) || period(word(index + 2));
    }

    /// The minutes of "quarter past", "twenty five past" or "ten minutes to" before the hour.
    std::optional<int> minutesBefore(qsizetype hourIndex) const {
        const QStringView relation = word(hourIndex - 1);
        if (relation == u"half")
            return 30; // "half six"
        if (relation != u"past" && relation != u"after" && !isBefore(relation))
            return {};
        qsizetype index = hourIndex - 2;
        if (unitSeconds(word(index)) == 60)
            --index;
        if (isHalf(word(index)))
            return 30;
        if (isQuarter(word(index)))
            return 15;
        const auto value = number(word(index));
        if (!value || *value < 1 || *value >= 60 || isArticle(word(index)))
            return {};
        const double tens = number(word(index - 1)).value_or(0);
        if (isTens(tens) && *value < 10)
            return int(tens + *value);
        if (word(index - 1) == u"from")
            return {}; // "from 5 to 7"
        return int(*value);
    }

    /// The minutes of "e mezza", "meno un quarto", "30" or "forty five" after the hour.
    void readMinutesAfter(qsizetype hourIndex, ClockTime &time) const {
        qsizetype index = hourIndex + 1;
        const bool hasAnd = isAnd(word(index));
        if (hasAnd)
            ++index;
        if (word(index) == u"meno") {
            if (const int minutes = minutesAt(index + 1).value_or(0); minutes > 0)
                goBack(time, minutes);
        } else if (hasAnd || !namedHour(word(hourIndex))) {
            time.minute = minutesAt(index).value_or(0);
        }
    }

    std::optional<int> minutesAt(qsizetype index) const {
        const QStringView minutes = word(index), next = word(index + 1);
        if (isHalf(minutes))
            return 30;
        if (isQuarter(next) && isArticle(minutes))
            return 15;
        if (isQuarter(next) && number(minutes) == 3)
            return 45;
        if (startsWithDigit(minutes)) {
            const auto time = timeInDigits(minutes, {});
            return time && !minutes.contains(u'.') ? std::optional(time->hour) : std::nullopt;
        }
        const bool isZero = minutes == u"oh" || minutes == u"zero"; // "seven oh five"
        const double value = number(isZero ? next : minutes).value_or(60);
        if (value >= 60 || isArticle(minutes))
            return {};
        const double ones = startsWithDigit(next) || isArticle(next) ? 0 : number(next).value_or(0);
        return int(isTens(value) && ones < 10 ? value + ones : value);
    }

    /// The part of the day stands after the hour ("7 di sera", "7 p. m."). Before it only an
    /// afternoon or evening counts ("stasera alle 8"), and no greeting: "good evening, wake me at
    /// 7".
    void applyPartOfDay(qsizetype hourIndex, ClockTime &time) const {
        std::optional<Period> partOfDay;
        for (qsizetype i = 0; i < words_.size(); ++i) {
            std::optional<Period> found = period(word(i));
            if (word(i + 1) == u"m" && (word(i) == u"a" || word(i) == u"p"))
                found = word(i) == u"a" ? Period::am : Period::pm;
            const QStringView previous = word(i - 1);
            const bool isGreeting =
                previous == u"good" || previous == u"buona" || previous == u"buon";
            if (found && (i >= hourIndex || (found != Period::am && !isGreeting)))
                partOfDay = found;
        }
        const bool isLate =
            partOfDay == Period::pm || (partOfDay == Period::night && time.hour >= 6);
        if (isLate && time.hour < 12)
            time.hour += 12;
        else if (partOfDay && partOfDay != Period::pm && time.hour == 12)
            time.hour = 0;
    }

    /// "Tra 2 ore e 20", "in twenty five minutes": no clock time, though it holds numbers.
    bool saysDurationFromNow() const {
        for (qsizetype i = 0; i < words_.size(); ++i) {
            if (!isOneOf(words_[i], V::fromNow))
                continue;
            const qsizetype start = i + 1;
            qsizetype end = start;
            while (number(word(end)) || isHalf(word(end)) || isQuarter(word(end)) ||
                   isUnreadAmount(word(end)) || isOneOf(word(end), V::durationConnectors))
                ++end;
            const bool isUnit = unitSeconds(word(end)) || isOneOf(word(end), V::longUnits);
            if (gluedSeconds(word(end)) || (isUnit && end > start))
                return true;
            i = end - 1;
        }
        return false;
    }

    QStringView word(qsizetype index) const {
        return index >= 0 && index < words_.size() ? words_[index] : QStringView();
    }

    const QList<QStringView> words_;
};

} // namespace

std::optional<ClockTime> DurationParser::clockTime(QStringView text) {
    const QString normalized = DurationWords::normalizedStart(text);
    return ClockReader(QStringView(normalized).split(u' ')).time();
}

} // namespace vebo
