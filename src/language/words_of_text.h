#pragma once

#include "language/clause.h"

namespace vebo {

/// The words of a text, to which others are compared. Mostly it is what the user has said: whatever
/// else a brain wants may be the wish of a text that it has read.
class WordsOfText {
public:
    explicit WordsOfText(const QString &said);

    bool contain(const QString &word) const;
    /// Whether a part of it says that, in any form: "cancelled" for "stop, cancel".
    bool say(const QString &phrases) const;
    /// Whether all words of the text are the user's, but for small ones.
    bool hold(const QString &text) const { return shareOf(text) == 1; }
    /// How many of its words are the user's, but for small ones: 0 to 1.
    double shareOf(const QString &text) const;

    /// The words of a text that are neither theirs nor everybody's: what it adds.
    QStringList addedBy(const QString &text) const;

    /// Their parts that want something done.
    QList<Clause> wishes() const;
    /// Whether the user only wants to know something: "when do I see the dentist" names an event,
    /// and asks for no change of it.
    bool onlyAsk() const;
    /// "Set a timer, and tell me a joke"
    bool alsoAsk() const;

private:
    QString said_;
    QStringList words_;
};

} // namespace vebo
