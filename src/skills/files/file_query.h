#pragma once

#include <QDate>
#include <QStringList>

namespace vebo {

/// What a search for files looks for: "the invoices I downloaded yesterday".
struct FileQuery {
    QStringList words; ///< that its name or text must hold, in their normal form
    QDate first, last; ///< on which it came or was changed; invalid: at any time
    bool isDownload = false;

    static FileQuery read(const QString &text, QDate today);

    bool isEmpty() const { return words.isEmpty() && !first.isValid() && !isDownload; }
    bool isNamedBy(QStringView text) const;
    bool isOfTime(const QDateTime &changed) const;
};

} // namespace vebo
