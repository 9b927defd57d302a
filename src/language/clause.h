#pragma once

#include <QStringList>

namespace vebo {

/// A part of a request that wants something done, or says how things stand: "cancel the dinner",
/// "the dentist is ill". Questions, and orders to tell or read something out, are none.
struct Clause {
    QString text; ///< without the courtesy around it
    QStringList words;

    explicit Clause(const QString &said);
    static QList<Clause> of(const QString &request);

    /// By its verb
    bool orders() const;
    /// Whether it begins with one of these phrases, but for the verbs, whatever else is done with
    /// things, and small words: "could you move the dinner" does with "dinner", and "write Anna
    /// about the dinner" doesn't.
    bool isAbout(const QStringList &phrases, const QStringList &verbs) const;
    /// The two words with which it tells what it is about.
    QString thing(const QStringList &verbs) const;

private:
    qsizetype placeOfThing(const QStringList &verbs) const;
};

/// "opening" and "opens" are one word, and so are "owl" and "owls"; "account" and "accordion"
/// aren't, nor are "4711" and "47112".
bool areAlike(const QString &one, const QString &other);

/// Whether a phrase stands at this place, in any form.
bool standsAt(const QStringList &phrase, const QStringList &words, qsizetype place);

/// Whether somebody who says this wants to hear or read something.
bool asksForWords(const QString &part);

/// Changes little in what is meant.
bool isSmall(const QString &word);

} // namespace vebo
