#pragma once

#include <QStringList>

#include "language/vocabulary/wishes.h"

namespace vebo {

class WordsOfText;
class Words;
using V::Aim;

/// A part of a request: "cancel the dinner", "the dentist is ill", "who is coming".
struct Clause {
    QString text; ///< without the courtesy around it
    QStringList words;
    bool asks = false; ///< for something to hear or to read, and not to do

    static QList<Clause> of(const QString &request);
    /// The same parts as they stand in the request: between them are "and", "then" and commas.
    static QList<QStringView> cut(QStringView request);
    /// "Tell Anna that I'm late", "scrivi a Ugo che va bene"
    bool isForOthers() const;

    /// By its verb
    bool orders() const;
    /// Whether a word stands behind a "not".
    bool denies(qsizetype place) const;
    /// Whether one of these phrases is there, in any form, and isn't denied.
    bool says(const QString &phrases) const;
    /// Whether one of its words tells that this is wanted: "turn the sound off", "the pasta is
    /// done".
    bool tells(Aim aim) const;
    /// Whether its verb, if it says one, is for that: "open the letter" ends none.
    bool mayBeFor(Aim aim, const WordsOfText &thing) const;
    /// Whether one of its telling words is of that name.
    bool names(const WordsOfText &thing) const;
    /// It says more of what stands before it: "… and put that down".
    bool pointsBack() const;
    /// Words that say more than that something is to be done: none but the verb in "hush for a
    /// moment".
    QStringList telling() const;
};

/// "opening" and "opens" are one word, and so are "owl" and "owls", "gufo" and "gufi"; "account"
/// and "accordion" aren't, nor are "4711" and "47112".
bool areAlike(const QString &one, const QString &other);
bool isFormOfOne(const QString &word, V::Phrases known);

/// "Tomorrow", "for ten minutes", "at eight"
bool namesTime(const Words &words);
/// "Segnalo", "mettila", "ricordamelo"
bool endsInPronoun(const QString &verb);

/// Changes little in what is meant.
bool isSmall(const QString &word);

} // namespace vebo
