#pragma once

#include <QStringList>

namespace vebo {

struct WordRange {
    qsizetype begin = 0, end = 0;
    bool isEmpty() const { return begin == end; }
};
/// The first place of one of the phrases of "stop, call off", in any form.
WordRange placeOf(const char *phrases, const QStringList &words);

/// What users want done with a thing, and how they may say it.
struct Doing {
    const char *verbs = ""; ///< "stop, call off"; none: any word may say it
    bool orNot = false;     ///< "I'm not going there" says it as well
};

/// A part of a request: "cancel the dinner", "the dentist is ill", "who is coming".
struct Clause {
    QString text; ///< without the courtesy around it
    QStringList words;
    bool asks = false; ///< for something to hear or to read, and not to do

    static QList<Clause> of(const QString &request);

    /// By its verb
    bool orders() const;
    /// Whether a word stands behind a "not".
    bool denies(qsizetype place) const;
    /// Whether one of these phrases is there, in any form, and isn't denied.
    bool says(const char *phrases) const;
    /// What it wants that done with: "dinner with Anna" for "could you call off the dinner with
    /// Anna" and for "the dinner with Anna is off". No words where it names nothing ("call it
    /// off"), and nothing at all where it doesn't want that. Where any word may be the verb, there
    /// are two ways to read it.
    QList<QStringList> objects(const Doing &doing) const;

    /// All words that say what it is about.
    QStringList telling() const;

private:
    WordRange thingAt(qsizetype place) const;
};

/// "opening" and "opens" are one word, and so are "owl" and "owls"; "account" and "accordion"
/// aren't, nor are "4711" and "47112".
bool areAlike(const QString &one, const QString &other);

/// Changes little in what is meant.
bool isSmall(const QString &word);

} // namespace vebo
