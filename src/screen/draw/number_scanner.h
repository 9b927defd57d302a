#pragma once

#include <optional>

#include <QList>
#include <QPointF>

namespace vebo {

/// Reads SVG's lists of numbers and its path data, where "1.5.5-2" is three numbers. What doesn't
/// fit is left where it is. The text must outlive the scanner.
class NumberScanner {
public:
    explicit NumberScanner(QStringView text)
        : rest_(text) {}

    bool atEnd();
    std::optional<double> next();
    std::optional<QPointF> point();
    std::optional<QChar> command();
    std::optional<bool> flag();

    /// All numbers up to whatever is none.
    QList<double> numbers();

private:
    QStringView rest_;
};

} // namespace vebo
