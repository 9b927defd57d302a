#pragma once

#include <QStringList>

#include "base/error.h"

namespace vebo {

/// A library with a model for one language.
struct SpeechModel {
    QStringList arguments; ///< of vebo-recognizer
    QString folder;

    /// The best one first.
    static QList<SpeechModel> forLanguage(const QString &localeID);

    /// Tells the user what to get, and where to put it.
    static Error missing(const QString &localeID);
    Error damaged(const QString &localeID) const;
};

} // namespace vebo
