/*
 * Matches the beginning against one pattern, whatever the case: "I" with a past form, or "ho"
 * after at most one word.
 */
#include "language/claimed_deed.h"

#include <QRegularExpression>

namespace vebo {

bool tellsOwnDeed(const QString &summary) {
    static const QRegularExpression beginning(
        R"(^(I['’]ve|I have|I (\w+ed|sent|wrote|put|made|set|did)|)"
        R"((\w+ |\w['’])?ho)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return summary.contains(beginning);
}

} // namespace vebo
