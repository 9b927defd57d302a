#pragma once

#include <QList>

#include "language/vocabulary/phrase.h"
#include "language/when.h"

namespace vebo {

/// Another one was meant: "no, the one at eight", "no, the other one".
struct Which {
    struct Other {
        QString name;
        std::optional<When> when = {};

        static Other of(const QString &name) { return {name}; }

        /// By its name, its hour or its length
        bool isCalled(const QString &said, const QDateTime &now) const;
        bool operator==(const Other &) const = default;
    };
    QList<Other> others; ///< that there are, the likeliest first
    qsizetype meant = 0;
    bool operator==(const Which &) const = default;
};

/// Which of several, from 1: "the second one", "l'ultima sveglia", and not "the last train". The
/// last is -1. Null where none is meant so.
const V::Meaning<int> *ordinalIn(const QString &words);

} // namespace vebo
