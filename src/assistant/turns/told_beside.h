#pragma once

#include <QString>

/// Which of a brain's words the user hears: Vebo tells of deeds itself, and nobody is to claim one
/// that wasn't done.
namespace vebo {

struct UserWish;

/// "OK.", "Sure, done!": never the words that somebody wanted
bool isBareOkay(const QString &answer);
/// "I'll tell you at six", "ti avviso alle sei": Vebo does that, or nobody
bool isPromise(const QString &sentence);
/// Whether it may be a text that was wanted: it says something, and nothing of the deed.
bool mayBeText(const QString &answer, const UserWish &wish);

/// Whether a text that was written for this request is for somebody else, also where that comes
/// last: "I'm running late tell Anna".
bool isTextForOthers(const QString &said);

/// What an answer tells beyond the orders themselves: of those Vebo says what came of them. No
/// words do for a deed, unless they ask or refuse, or are more than any announcement: "plan a day
/// in Rome". `isConfirmed`: the brain has said in its second answer that nothing is to be done.
QString toldBeside(const QString &answer, const UserWish &wish, bool isConfirmed);

} // namespace vebo
