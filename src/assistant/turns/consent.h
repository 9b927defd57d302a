#pragma once

#include "model/deeds/deed.h"

namespace vebo {

/// What a brain wants may not be the user's wish: it knows what others have written, or nobody has
/// chosen that brain.
namespace Consent {

/// Words that a brain may add to the user's in a search.
constexpr int mostOthers = 3;

/// What is known of a brain's wish.
struct Wish {
    bool mayBeMisled = true;
    QString said;              ///< by the user, for this request and the one that it completes
    QString pasted = {};       ///< with it, which orders nothing
    QString agreedTo = {};     ///< a question that they have just said yes to
    QStringList agreed = {};   ///< addresses as they were offered, such as "example.org/plato"
    QString told = {};         ///< to the brain, which may pass it on
    QStringList facts = {};    ///< which the user has had Vebo remember
    QString playing = {};      ///< "more of this"
    QStringList justDone = {}; ///< what Vebo has just made, opened or changed for them, by name
    QStringList deeds = {};    ///< as it was told, the newest first
    QStringList earlier = {};  ///< requests, in the same order
    QString before = {};       ///< their last request, of which this one may speak
    QString heard = {};        ///< the last that Vebo has told them
    /// The brain, what others have written. Else nobody can want what the user doesn't.
    bool hasRead = true;
    QString read = {}; ///< that; when it isn't known, it may be anything
    QDateTime now = QDateTime::currentDateTime();

    /// All that the user has said or been told. Long numbers that this request doesn't say are
    /// nobody else's matter.
    QString known() const;
    /// What else the brain could give away: all lines that it was told, but for those of which the
    /// user knows the most, such as the town of a street that they name. A code stays one.
    QString secrets() const;
    /// Whether whoever gets the text learns nothing else from it.
    bool covers(const QString &text, int others = mostOthers) const;

    bool hasJustDone(const QString &name) const;
    bool hasLastDone(const QString &name) const; ///< which "it" is
};

/// "Do it for me" and agents would take what a brain has added for the user's wish: they get the
/// user's own words instead.
void keepToOwnWords(Deed &deed, const Wish &wish);

/// What to ask before the deed, or nothing when it can be done at once.
std::optional<QString> question(const Deed &deed, const Wish &wish);

/// Whether a second opinion counts more than how these words look: where they don't tell that this
/// is wanted, and where the question shows more or something else than they order.
bool needsOpinion(const Deed &deed, const Wish &wish, bool isDoubtful);

/// What to ask before a brain reads what is on the screen, copied or kept in files; nothing when
/// the user speaks of it.
std::optional<QString> readingQuestion(const Deed &deed, const Wish &wish);

/// What the user is told while that is read, or nothing for other deeds.
std::optional<QString> reading(const Deed &deed);

} // namespace Consent
} // namespace vebo
