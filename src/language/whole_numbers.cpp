#include "language/whole_numbers.h"

#include <QRegularExpression>

namespace vebo::WholeNumbers {

QString joined(QString text) {
    text = text.normalized(QString::NormalizationForm_KC); // "１９" and "⑲", too
    for (QChar &sign : text)
        if (sign.isDigit())
            sign = QChar(u'0' + sign.digitValue());
    static const QRegularExpression gap(R"((?<=\d)[ ./-](?=\d))");
    return text.remove(gap);
}

QStringList in(const QString &text) {
    static const QRegularExpression others("\\D+");
    return joined(text).split(others, Qt::SkipEmptyParts);
}

} // namespace vebo::WholeNumbers
