/*
 * Takes numbers, letters and flags off the front of a view that shrinks as it is read. Each reader
 * first skips spaces and commas, so even a failed one may move past those.
 */
#include "screen/draw/number_scanner.h"

namespace vebo {

bool NumberScanner::atEnd() {
    while (!rest_.isEmpty() && (rest_.front().isSpace() || rest_.front() == ','))
        rest_ = rest_.sliced(1);
    return rest_.isEmpty();
}

std::optional<double> NumberScanner::next() {
    if (atEnd())
        return std::nullopt;
    // Measures the longest run shaped like a number. In "1.5.5-2" the second dot ends the first
    // number, and the minus ends ".5".
    qsizetype end = 0;
    const auto take = [&](QStringView allowed) {
        const bool fits = end < rest_.size() && allowed.contains(rest_[end]);
        end += fits;
        return fits;
    };
    const auto takeDigits = [&] {
        while (take(u"0123456789")) {
        }
    };
    take(u"+-");
    takeDigits();
    take(u".");
    takeDigits();
    if (take(u"eE")) {
        take(u"+-");
        takeDigits();
    }
    bool isNumber = false;
    const double number = rest_.first(end).toDouble(&isNumber);
    // A lone sign or "1e" fails here, with nothing taken.
    if (!isNumber)
        return std::nullopt;
    rest_ = rest_.sliced(end);
    return number;
}

std::optional<QPointF> NumberScanner::point() {
    // Declared in this order, so x is read first. It stays consumed when y is missing.
    const auto x = next(), y = next();
    return x && y ? std::optional(QPointF(*x, *y)) : std::nullopt;
}

std::optional<QChar> NumberScanner::command() {
    // An "e" belongs to an exponent and is no command.
    if (atEnd() || !rest_.front().isLetter() || rest_.front().toLower() == 'e')
        return std::nullopt;
    return std::exchange(rest_, rest_.sliced(1)).front();
}

std::optional<bool> NumberScanner::flag() {
    // Takes one digit only, since flags may touch what follows: "0110" can be two flags and a 10.
    if (atEnd() || (rest_.front() != '0' && rest_.front() != '1'))
        return std::nullopt;
    return std::exchange(rest_, rest_.sliced(1)).front() == '1';
}

QList<double> NumberScanner::numbers() {
    QList<double> all;
    while (const auto number = next())
        all += *number;
    return all;
}

} // namespace vebo
