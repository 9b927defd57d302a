/*
 * Collects runs of digits from a text after joining those that are only spaced or punctuated
 * apart.
 */
#include "language/whole_numbers.h"

#include <QRegularExpression>

namespace vebo::WholeNumbers {

/// The text with its numbers in one piece each
static QString joined(QString text) {
    text = text.normalized(QString::NormalizationForm_KC); // "１９" and "⑲", too
    for (QChar &sign : text)
        if (sign.isDigit())
            sign = QChar(u'0' + sign.digitValue());
    // Removes one sign between two digits, so "0039 333-12" becomes "003933312".
    static const QRegularExpression gap(R"((?<=\d)[ ./-](?=\d))");
    return text.remove(gap);
}

QStringList codesIn(const QString &text, const QString &known) {
    static const QRegularExpression others("\\D+");
    constexpr qsizetype shortest = 3;
    QStringList codes = joined(text).split(others, Qt::SkipEmptyParts);
    codes.removeIf([known = joined(known)](const QString &number) {
        // A piece of a known number counts as known: "12345" covers "234".
        return number.size() < shortest || known.contains(number);
    });
    return codes;
}

} // namespace vebo::WholeNumbers
