#pragma once

#include "language/vocabulary/phrase.h"
#include "language/when.h"
#include "language/words.h"

namespace vebo {

/// A thing that is there, as people call it.
struct KnownThing {
    QString name;
    std::optional<When> when = {};

    /// By its name, its hour or its length
    bool isCalled(const QString &said, const QDateTime &now) const;
};

/// Which of several, from 1: "the second one", "l'ultima sveglia", and not "the last train". The
/// last is -1. Null where none is meant so.
const V::Meaning<int> *ordinalIn(const QString &words);
const V::Meaning<int> *ordinalIn(const Words &said);

} // namespace vebo
